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
#include "engine/scene/template.h"
#include "engine/system/qr.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

namespace {

struct PosterRow {
    PosterKind kind;
    const char* layout;
    AppType course;    // whose child it shows, and whose address its code holds
    AppType root;      // in whose folder it lies
    const char* file;  // "*" is the number
};
constexpr char kPoster[] = "Prefabs/Share/Poster", kReading[] = "Prefabs/Share/ReadingPoster", kReport[] = "Prefabs/Share/ReportPoster";
constexpr PosterRow kRows[] = {
    {PosterKind::EnglishLevel, kPoster, AppType::English, AppType::Chinese, "GameShare/GameShare*.png"},
    {PosterKind::EnglishTalk, kPoster, AppType::English, AppType::Chinese, "GameShare/NatureTalkShare*.png"},
    {PosterKind::EnglishReading, kReading, AppType::English, AppType::Chinese, "BookRecord*/hbshare.png"},
    {PosterKind::EnglishReport, kReport, AppType::English, AppType::Chinese, "StudyProgress/StudyProgress.png"},
    {PosterKind::MathLevel, kPoster, AppType::Math, AppType::Math, "GameShare/GameShare.png"},
};

constexpr double kPatience = 1;  // seconds for a portrait that must be fetched; then the usual one serves
constexpr float kCodeSize = 256;

std::string Today() {
    auto day = fmt::gmtime(std::time_t(Time::Wall()) + Time::ZoneOffset());
    return fmt::format("{}年{}月{}日", day.tm_year + 1900, day.tm_mon + 1, day.tm_mday);
}

std::string AddressFor(const Course& course) {
    auto address = Preferences::GetText(course.Key(UserDefaultKey::ShareAppUrl));
    if (course.type != AppType::Math) return address.empty() ? Deployment("page.share") : address;
    return (address.empty() ? Deployment("page.share") + "?" : address) + "channel_id=" + std::to_string(ApplicationUtil::GetChannelId());
}

// None when it can't be had soon.
Task<Shared<Sprite>> PortraitOf(const CourseMembership& child) {
    Async<Shared<Sprite>> portrait;
    auto* pictures = AsyncImageBehaviour::Instance();
    pictures->Start(pictures->SetImageBlock(child.Avatar(), [portrait](Shared<Sprite> sprite) { portrait.Resolve(sprite); }));
    pictures->After(kPatience, [portrait] { portrait.Resolve(nullptr); });
    co_return co_await portrait;
}

void Show(SceneObject& poster, const char* image, Shared<Sprite> sprite) {
    if (sprite) poster.FindBelow(image)->Need<Image>()->sprite = sprite;
}

Shared<Texture> Draw(const PosterRow& row, const PosterOrder& order, const CourseMembership& child, Shared<Sprite> portrait) {
    Ref<SceneObject> poster = Spawn(row.layout);
    auto texts = order.texts;
    texts.insert({{"nameText", child.Nickname()}, {"desText", child.Nickname() + "  小朋友太棒啦!"}, {"dateText", Today()}});
    for (auto& [name, text] : texts)
        if (auto* object = poster->FindBelow(name)) object->Need<Text>()->text = text;
    Show(*poster, "headimg", portrait);
    if (order.background) Show(*poster, "img", Make<Sprite>(order.background));
    auto code = order.code ? order.code : QrPicture(AddressFor(CourseOf(row.course)), kCodeSize);
    if (code) Show(*poster, "qrCodeimg", Make<Sprite>(code));

    auto* camera = poster->Need<Camera>();
    Vec2 size = poster->FindBelow("img")->Size();
    auto target = Make<RenderTarget>(int(size.x), int(size.y));
    camera->target = target;
    camera->Render();
    auto picture = target->Read();
    DestroyNow(poster);
    return picture;
}

}  // namespace

Task<Result<std::string>> WritePoster(PosterOrder order) {
    auto& row = *std::ranges::find(kRows, order.kind, &PosterRow::kind);
    auto& child = CourseMembership::Of(row.course);
    auto portrait = co_await PortraitOf(child);
    if (!order.picture.empty()) order.background = co_await ReadPicture(order.picture);
    auto picture = Draw(row, order, child, portrait);
    auto file = PathHelper::GetSaveDirectory(CourseOf(row.root)) + Replace(row.file, "*", std::to_string(order.number));
    auto written = co_await InBackground([=] {
        auto made = MakeFolders(file.substr(0, file.rfind('/')));
        return made ? WriteFile(file, picture->EncodePng()) : made;
    });
    if (written) co_return file;
    LogError("the poster isn't written: " + written.Error().details);
    co_return written.Error();
}
