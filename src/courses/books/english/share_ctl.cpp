/*
 * Runs the page that follows a reading: it decides whether the new recordings replace the kept
 * ones, and leads on to listening, reading again, leaving or sharing. Open sets the state isSave,
 * and ShowKept keeps the picture and the back buttons in step with it. Ways out that could lose a
 * new reading pass through AskToKeep, which goes straight on when isSave is set. Share is a
 * separate coroutine that uploads the kept recordings and then hands a poster to BookShare.
 */
#include "courses/books/english/share_ctl.h"

#include "base/app_const.h"
#include "content/async_image.h"
#include "courses/books/english/book_recordings.h"
#include "courses/books/english/book_scene_helper.h"
#include "courses/books/english/english_book_dal.h"
#include "courses/books/english/english_books.h"
#include "engine/audio/audio_source.h"
#include "engine/io/hashes.h"
#include "engine/net/http.h"
#include "engine/scene/template.h"
#include "hotfix/bundle_cache.h"
#include "shell/game_manager.h"
#include "shell/services.h"
#include "share/share.h"

SC_CLASS(ShareCtl, Component, isSaveBtn, goback, isSaveImg, hbIcon, hasSave, noSave, shareBtnClick, againReadBtnClick, playBtnClick, SaveBtnBtnClick,
         GobackClcik)

namespace {

constexpr char kTemplate[] = "EnglishPrefabs/EnglishBookList/shareCanvas", kUploadFailed[] = "网络不好，\r\n 上传失败，请联系家长";
constexpr float kKeeping = 0.5f;  // seconds that the message stays readable

// The background of the book's poster, from its pack.
Shared<Texture> Background(int book) {
    // The zeros are a fixed part of the name, not padding: book 12 gives
    // "book12/Prefabs/sharehb00012.png".
    auto number = std::to_string(book);
    return ResourcesUtil::Load<Texture>("book" + number + "/Prefabs/sharehb000" + number + ".png");
}

}  // namespace

ShareCtl* ShareCtl::Show(SceneObject* parent, int totalPage, Action again) {
    auto* page = Spawn(kTemplate, parent)->Need<ShareCtl>();
    // Open reads these fields, so they are filled in first.
    page->level = BookSceneHelper::LevelId;
    page->totalPage = totalPage;
    page->again = std::move(again);
    page->Open();
    return page;
}

void ShareCtl::Open() {
    ShowBook();
    BookRecordings recordings(level);
    // A reading counts as new only when `again` was given and every page has a new recording: 7 of
    // 8 pages are not enough.
    bool isNew = again && recordings.CountNew(totalPage) == totalPage, hasOld = recordings.CountKept(totalPage) == totalPage;
    isSaveBtn->SetActive(isNew);
    // Three cases: with no new reading the page shows the kept state and writes nothing; a new one
    // without a complete older one is kept at once, and counts as unkept if that fails; with both,
    // the child has to choose.
    ShowKept(!isNew || (!hasOld && Keep()));
}

// Shows the last picture of the book, or the one from the list if the pack has none.
void ShareCtl::ShowBook() {
    // The last picture bears the page count as its number: book 12 with 8 pages loads
    // "book12/picture8".
    hbIcon->sprite = ResourcesUtil::Load<Sprite>("book" + std::to_string(level) + "/picture" + std::to_string(totalPage));
    if (hbIcon->sprite) return;
    if (auto book = EnglishBookListService::getInstance().GetInfo(level)) AsyncImageBehaviour::Instance()->SetImage(book->Thumb, hbIcon);
}

// Exactly one way back is offered: the general back button when the reading is kept, or `goback`,
// which passes through AskToKeep.
void ShareCtl::ShowKept(bool isKept) {
    isSave = isKept;
    isSaveImg->sprite = isKept ? hasSave : noSave;
    goback->SetActive(!isKept);  // asks first whether to keep the reading
    if (isKept) GameManager::Instance()->ShowBtnBack(true);
    else GameManager::Instance()->HideBtnBack();
}

bool ShareCtl::Keep() {
    auto kept = BookRecordings(level).Keep(totalPage);
    if (!kept) GameManager::Instance()->ShowMsg(kept.Error().message);
    return bool(kept);
}

// `next` runs at once if the reading is already kept, or after KeepInstead has stored it;
// `otherwise` runs when the child declines.
void ShareCtl::AskToKeep(Action next, Action otherwise) {
    if (isSave) return next();
    PlayOnce(Load<AudioClip>("Audios/EnglishBook/keep"), 1, "KeepVoice");
    GameManager::Instance()->AskChild("是否覆盖", "ui/check", WhileHere([this, next] { Start(KeepInstead(next)); }), WhileHere(std::move(otherwise)),
                                      "ui/close");
}
Task<> ShareCtl::KeepInstead(Action next) {
    GameManager::Instance()->ShowLoading("正在保存音频...");
    co_await Seconds(kKeeping);
    GameManager::Instance()->HideLoading();
    // After a failure `next` isn't called and isSave stays false, so the child remains on this
    // page and can be asked again.
    if (!Keep()) co_return;
    ShowKept(true);
    next();
}

void ShareCtl::SaveBtnBtnClick() { AskToKeep([] {}, [] {}); }
void ShareCtl::GobackClcik() { AskToKeep(&BookSceneHelper::Complete, &BookSceneHelper::Complete); }
// Either answer leads to the same scene. MyWord plays the kept files there, so a child who
// declines hears the older reading. The back button is brought back first because ShowKept(false)
// has hidden it.
void ShareCtl::playBtnClick() {
    auto listen = [] {
        GameManager::Instance()->ShowBtnBack(true);
        BookSceneHelper::SwitchTo("EnglishMyWordScene");
    };
    AskToKeep(listen, listen);
}

void ShareCtl::againReadBtnClick() {
    if (StudyTime::Of(currentAppType).IsTimeUp()) return GobackClcik();
    GameManager::Instance()->ShowBtnBack(true);
    // The new recordings are dropped without a question here; if they were kept before, the kept
    // copy is what remains.
    BookRecordings(level).DeleteNewReading();
    if (!again) return BookSceneHelper::SwitchTo("EnglishToReadScene");
    Destroy(object);
    again();
}

// ---------- For others

void ShareCtl::shareBtnClick() {
    // A second tap during an upload would start another task on the same upLoadCount.
    if (sharing.IsRunning()) return;
    if (Network::Reachability() == Reach::None) return GameManager::Instance()->ShowNetworkAlert(EnglishAppConst::NoNetworkAlertMsg);
    sharing = Start(Share());
}

Task<> ShareCtl::Share() {
    auto* host = GameManager::Instance();
    // Stopping from here leaves upLoadCount as it is, just as a failed upload does.
    host->ShowLoading("正在上传音频...", WhileHere([this] { sharing.Stop(); }));
    auto leave = co_await EnglishBookDal::GetToken(level, totalPage);
    if (!leave) {
        host->HideLoading();
        co_return host->ShowMsg(leave.Error().message);
    }
    BookRecordings recordings(level);
    // If page 3 of 8 fails, the next attempt fetches new tokens and begins with tokens[3]; pages 0
    // to 2 aren't sent again.
    for (; upLoadCount < totalPage; ++upLoadCount) {
        auto stored = co_await EnglishBookDal::UploadAudio(recordings.KeptPath(upLoadCount), leave->tokens[size_t(upLoadCount)]);
        if (stored) continue;
        host->HideLoading();
        co_return host->ShowNetworkAlert(kUploadFailed, {}, {}, "Common/network2");
    }
    // A later share of the same page starts from the first recording again.
    upLoadCount = 0;
    host->HideLoading();
    // An unreadable code doesn't stop the sharing: the poster then gets a null code.
    auto code = Texture::Decode(FromBase64(leave->buffer).value_or(""));
    GetOrAdd<BookShare>()->SharePoster(object, {.kind = PosterKind::EnglishReading, .number = level, .background = Background(level), .code = code ? *code : nullptr});
}
