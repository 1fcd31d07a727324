/*
 * Turns a PosterOrder into a PNG file and returns its path. WritePoster looks up the row for the
 * order's kind, and the row decides how the picture comes about: Draw fills a template and
 * photographs it with the template's own camera, while Stamp downloads a finished picture and puts
 * the code on it. Both give null when there is no picture, which becomes the failure shown to the
 * user. Encoding and writing then run in the background, so callers must wait for the result
 * before they use the file.
 */
#include "share/poster.h"

#include <fmt/chrono.h>

#include "account/membership.h"
#include "base/deployment.h"
#include "base/kept_picture.h"
#include "base/path_helper.h"
#include "base/preference_keys.h"
#include "content/async_image.h"
#include "engine/gfx/camera.h"
#include "engine/gfx/render_target.h"
#include "engine/io/files.h"
#include "engine/io/preferences.h"
#include "engine/scene/resources.h"
#include "engine/scene/template.h"
#include "engine/system/device.h"
#include "engine/system/qr.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "share/watermark.h"

namespace {

struct PosterRow {
    PosterKind kind;
    const char* layout;  // null: the picture comes from the servers, with room for the code
    AppType course;      // whose child and address the poster shows
    AppType root;        // whose folder it is saved in
    const char* file;    // "*" stands for the number
};
constexpr char kPoster[] = "Prefabs/Share/Poster", kReading[] = "Prefabs/Share/ReadingPoster", kReport[] = "Prefabs/Share/ReportPoster";
constexpr PosterRow kRows[] = {
    {PosterKind::LiteracyLevel, kPoster, AppType::Chinese, AppType::Chinese, "GameShare/LiteracyShare*.png"},
    {PosterKind::EnglishLevel, kPoster, AppType::English, AppType::Chinese, "GameShare/GameShare*.png"},
    {PosterKind::EnglishTalk, kPoster, AppType::English, AppType::Chinese, "GameShare/NatureTalkShare*.png"},
    {PosterKind::EnglishReading, kReading, AppType::English, AppType::Chinese, "BookRecord*/hbshare.png"},
    {PosterKind::EnglishReport, kReport, AppType::English, AppType::Chinese, "StudyProgress/StudyProgress.png"},
    {PosterKind::MathLevel, kPoster, AppType::Math, AppType::Math, "GameShare/GameShare.png"},
    {PosterKind::Invitation, nullptr, AppType::Math, AppType::Chinese, "GameShare/gift.png"},
    {PosterKind::EnglishInvitation, nullptr, AppType::English, AppType::Chinese, "GameShare/gift.png"},
};
// The result of the search is dereferenced unchecked, so a new PosterKind needs a row in kRows
// before it is used. The rows are constants, which keeps the returned reference valid across the
// waits of the tasks below.
const PosterRow& RowOf(PosterKind kind) { return *std::ranges::find(kRows, kind, &PosterRow::kind); }

constexpr double kPatience = 1;  // seconds to wait for a portrait from a server; then the usual one is used
constexpr int kCodeSize = 256;

std::string Today() {
    // Adding the zone offset first makes gmtime break the time down into the local date. tm_year
    // counts from 1900 and tm_mon from 0, so 124, 2 and 5 give 2024年3月5日.
    auto day = fmt::gmtime(std::time_t(Time::Wall()) + Time::ZoneOffset());
    return fmt::format("{}年{}月{}日", day.tm_year + 1900, day.tm_mon + 1, day.tm_mday);
}

std::string AddressFor(const Course& course) {
    auto address = Preferences::GetText(course.Key(UserDefaultKey::ShareAppUrl));
    if (course.type != AppType::Math) return address.empty() ? Deployment("page.share") : address;
    // The channel is appended without a separator, so a stored maths address must already end in
    // "?" or "&". Only the deployment's address gets its "?" here.
    return (address.empty() ? Deployment("page.share") + "?" : address) + "channel_id=" + std::to_string(ApplicationUtil::GetChannelId());
}

// ---------- Drawn here

// Null if it can't be fetched in time.
Task<Shared<Sprite>> PortraitOf(const CourseMembership& child) {
    if (!IsWebAddress(child.Avatar())) co_return Load<Sprite>("Sprites/Avatar/avatar_" + std::to_string(child.NewAvatar()));
    // The download and a timer hold the same Async, and the poster goes on with whichever resolves
    // it first. The timer resolves it with null, and Show then leaves the template's own portrait
    // in place.
    Async<Shared<Sprite>> portrait;
    auto* pictures = AsyncImageBehaviour::Instance();
    pictures->Start(pictures->SetImageBlock(child.Avatar(), [portrait](Shared<Sprite> sprite) { portrait.Resolve(sprite); }));
    pictures->After(kPatience, [portrait] { portrait.Resolve(nullptr); });
    co_return co_await portrait;
}

void Show(SceneObject& poster, const char* image, Shared<Sprite> sprite) {
    // A null sprite is skipped before the lookup, but a sprite to be shown needs an object of that
    // name in the template, with an Image on it.
    if (sprite) poster.FindBelow(image)->Need<Image>()->sprite = sprite;
}

// Draws in one frame and reads the picture in the next, since each takes half a frame's time. Null if the scene has gone meanwhile.
Task<Shared<Texture>> Photograph(Ref<SceneObject> poster) {
    co_await NextFrame();
    // The scene may have been closed during the frame's wait; the Ref is null then.
    if (!poster) co_return nullptr;
    // The object "img" sets the size of the finished picture, whatever the size of the screen.
    Vec2 size = poster->FindBelow("img")->Size();
    auto target = Make<RenderTarget>(int(size.x), int(size.y));
    poster->Need<Camera>()->target = target;
    poster->Need<Camera>()->Render();
    // The drawing is already in target, which this task owns, so the template can go before the
    // pixels are read.
    Destroy(poster);
    co_await NextFrame();
    co_return target->Read();
}

Task<Shared<Texture>> Draw(const PosterRow& row, PosterOrder order) {
    auto& child = CourseMembership::Of(row.course);
    // Both waits come before Spawn. Otherwise an unfinished poster would stand in the scene
    // meanwhile, and the plain pointer to it could outlive it.
    auto portrait = co_await PortraitOf(child);
    if (!order.picture.empty()) order.background = co_await ReadPicture(order.picture);

    auto* poster = Spawn(row.layout);
    auto nickname = row.course == AppType::English ? child.EnNickName() : child.Nickname();
    // insert leaves existing keys alone, so the caller's texts win: an order with its own desText
    // keeps it and still receives nameText and dateText.
    order.texts.insert({{"nameText", nickname}, {"desText", nickname + "  小朋友太棒啦!"}, {"dateText", Today()}});
    // Templates needn't have every text; a name that isn't found is passed over.
    for (auto& [name, text] : order.texts)
        if (auto* object = poster->FindBelow(name)) object->Need<Text>()->text = text;
    Show(*poster, "headimg", portrait);
    if (order.background) Show(*poster, "img", Make<Sprite>(order.background));
    auto code = order.code ? order.code : QrPicture(AddressFor(CourseOf(row.course)), kCodeSize);
    if (code) Show(*poster, "qrCodeimg", Make<Sprite>(code));
    co_return co_await Photograph(poster);
}

// ---------- Drawn by the servers

Task<Shared<Texture>> Stamp(const PosterRow& row, PosterOrder order) {
    Async<Shared<Texture>> invitation;
    auto* pictures = AsyncImageBehaviour::Instance();
    pictures->Start(pictures->GetTexture2D(Preferences::GetText(CourseOf(row.course).Key(UserDefaultKey::InviteShareImage)),
                                           [invitation](Shared<Texture> picture) { invitation.Resolve(picture); }));
    auto picture = co_await invitation;
    // Unlike Draw, this has no code of its own to fall back on: an order without one fails.
    if (!picture || !order.code) co_return nullptr;
    constexpr float kFromRight = 80, kFromBottom = 130;
    // The lambda copies the shared pointers, so both textures stay alive while the worker uses
    // them.
    co_return co_await InBackground([=] { return TextureOverlay(picture, order.code, WaterMarkConrner::lowerRight, kFromRight, kFromBottom); });
}

}  // namespace

std::string PosterFile(PosterKind kind, int number) {
    auto& row = RowOf(kind);
    // EnglishLevel with number 12 becomes GameShare/GameShare12.png in the Chinese course's
    // folder. Rows without "*" ignore the number, so each new poster replaces the one before; both
    // kinds of invitation use the same file.
    return PathHelper::GetSaveDirectory(CourseOf(row.root)) + Replace(row.file, "*", std::to_string(number));
}

Task<Result<std::string>> WritePoster(PosterOrder order) {
    auto& row = RowOf(order.kind);
    auto picture = row.layout ? co_await Draw(row, order) : co_await Stamp(row, order);
    if (!picture) co_return Failure{"图片打不开，请检查网络后再试。", "can't draw the poster"};
    auto file = PosterFile(order.kind, order.number);
    auto written = co_await InBackground([=] {
        // The folder has to exist before the file is written. Cutting the path at its last "/"
        // turns GameShare/gift.png into GameShare.
        auto made = MakeFolders(file.substr(0, file.rfind('/')));
        return made ? WriteFile(file, picture->EncodePng(), 0600) : made;
    });
    if (written) co_return file;
    LogError("can't write the poster: " + written.Error().details);
    co_return written.Error();
}
