/*
 * Runs the reading as one coroutine at a time, held in `doing`: `ReadPage` plays the page's voice,
 * `Record` takes the child's, and `PlayBack` lets it be heard. What a tap or a page turn starts
 * goes through `Begin`, which ends the running one and resets the scene; `state` tells which taps
 * count. The page view does the turning: this class asks by "wordCurrentPageChange", and `TurnTo`
 * starts the next page when "currentPageIndex" comes back. New recordings are counted apart from
 * the kept ones, and a full set of new ones ends the reading.
 */
#include "courses/books/english/follow_up_main.h"

#include "courses/books/english/book_recordings.h"
#include "courses/books/english/book_scene_helper.h"
#include "courses/books/english/english_page_view.h"
#include "courses/books/english/share_ctl.h"
#include "courses/cards/coins.h"
#include "engine/io/files.h"
#include "hotfix/bundle_cache.h"
#include "host/voice_recorder.h"
#include "progress/stores/english_study_progress_service.h"
#include "shell/audio_helper.h"
#include "shell/game_manager.h"
#include "ui/messenger.h"

SC_CLASS(FollowUpMain, Component, scrollView, org_beeker, playRecord, loading, againRecord, finish, playRecordObj, yinpinPlayer, Org_beekerBtnClick,
         PlayRecordBtnClick, FinishBtnClick, AgainRecordBtnClick, DetermineRecord)

namespace {

constexpr int kLongest = 5;             // seconds of a recording
constexpr float kShortest = 1;          // seconds before it can be ended
constexpr float kPauseBeforePage = 1.5f, kPauseAfterVoice = 0.5f, kPauseBeforeListening = 1;

BookRecordings Recordings() { return BookRecordings(BookSceneHelper::LevelId); }

}  // namespace

void FollowUpMain::OnStart() {
    ShowRing(0);
    totalPage = scrollView->Fill("recordContent");
    if (totalPage == 0) return GameManager::Instance()->ShowMsg("未获取到场景资源信息", [] { BookSceneHelper::GoBack(); });
    Messenger::AddListener("currentPageIndex", this, &FollowUpMain::TurnTo);
    // Comes after `Fill`: the view computes its stops from the loaded strip, and listens to page
    // requests only from here on.
    Messenger::Broadcast("pageViewStartInit", int(EnglishPageView::ReadAloud));
    canRecord = RecordMic::CanRecord();
    mayGoOn = !canRecord;
    org_beeker->object->Parent()->SetActive(canRecord);
    // Must come before the two checks below: a full new reading would otherwise open the sharing
    // view at once instead of starting over.
    bool isDeclined = Recordings().CountNew(totalPage) == totalPage && Recordings().CountKept(totalPage) == totalPage;
    if (isDeclined) Recordings().DeleteNewReading();  // the child wanted to keep the older reading
    DetermineRecord();
    if (!JudgeIfWorkComplete()) doing = Start(Welcome());  // a complete reading is left over if the child left before it was kept
}

Task<> FollowUpMain::Welcome() {
    co_await AudioHelper::PlayAndWait(yinpinPlayer, "EnglishBook/6");
    co_await ReadPage(kPauseBeforePage);
}

void FollowUpMain::OnDestroy() {
    if (state == State::Recording) RecordMic::StopRecord();
    KeepFirstReading();
}

void FollowUpMain::Rest() {
    if (state == State::Recording) RecordMic::StopRecord();
    yinpinPlayer->Stop();
    ShowRing(0);
    org_beeker->Play("1", 0);
    playRecord->Play("2", 0);
    scrollView->Need<ScrollView>()->SetEnabled(true);
    state = State::Free;
}

void FollowUpMain::Begin(Task<> what) {
    // Stopped first, since the task can break off at a wait with the microphone on and the strip
    // locked; `Rest` then undoes what it left.
    doing.Stop();
    Rest();
    doing = Start(std::move(what));
}

// ---------- Pages

bool FollowUpMain::DetermineRecord() {
    bool isThere = Recordings().HasNew(currentIndex);
    againRecord->SetActive(isThere);
    playRecordObj->SetActive(isThere);
    // On a recorded page the button leads on, except on the last page of a full reading, where the
    // sharing view takes over. With 5 pages, index 4 shows it only while fewer than 5 are
    // recorded.
    finish->SetActive(isThere ? currentIndex + 1 < totalPage || Recordings().CountNew(totalPage) < totalPage : mayGoOn);
    return isThere;
}

void FollowUpMain::FinishBtnClick() {
    if (currentIndex + 1 < totalPage) return Messenger::Broadcast("wordCurrentPageChange", currentIndex + 1);
    // The child has spoken on every page, even if some couldn't be recorded.
    if (canRecord) EnglishStudyProgressService::getInstance().UpdateProgressForLevel(BookSceneHelper::LevelId, EnglishStudyType::Book, 1);
    BookSceneHelper::Complete();
}

void FollowUpMain::TurnTo(const std::string& page) {
    int64_t number = 0;
    if (!ParseNumber(page, number) || number == currentIndex) return;
    currentIndex = int(number);
    mayGoOn = !canRecord;
    DetermineRecord();
    Begin(ReadPage(kPauseBeforePage));
}

// Plays the page's voice and then records the child, unless the page is already recorded.
Task<> FollowUpMain::ReadPage(float pause) {
    co_await Seconds(pause);
    if (Recordings().HasNew(currentIndex)) co_return;
    state = State::Speaking;
    auto voice = ResourcesUtil::Load<AudioClip>("book" + std::to_string(BookSceneHelper::LevelId) + "/Audios/" + std::to_string(currentIndex) + ".mp3");
    if (voice) yinpinPlayer->Play(voice);
    co_await Seconds(LengthOf(voice.Get()) + kPauseAfterVoice);
    // `Record` returns without setting the state if it gets no clip, so the state has to be free
    // before that, or the buttons would stay dead.
    state = State::Free;
    co_await Record();
}

// ---------- The child's voice

void FollowUpMain::Org_beekerBtnClick() {
    // A second tap doesn't stop the microphone itself but moves the clock to its end, so the loop
    // in `Record` leaves and saves as usual. A tap at 0.8 seconds is ignored, one at 2 seconds
    // ends the recording in the next frame.
    if (state == State::Free) Begin(Record());
    else if (state == State::Recording && recordTime > kShortest) recordTime = kLongest;
}

void FollowUpMain::AgainRecordBtnClick() {
    if (state != State::Free) return;
    Recordings().DeleteNew(currentIndex);
    DetermineRecord();
    Begin(ReadPage(0));
}

void FollowUpMain::PlayRecordBtnClick() {
    if (state == State::Free) Begin(PlayBack(playRecord, "1", "2"));
}

void FollowUpMain::ShowRing(float part) {
    loading->object->SetActive(part > 0);
    loading->fillAmount = part;
}

Task<> FollowUpMain::Record() {
    auto clip = canRecord ? RecordMic::StartRecord(kLongest) : nullptr;
    if (!clip) {
        mayGoOn = true;
        DetermineRecord();
        co_return;
    }
    state = State::Recording;
    scrollView->Need<ScrollView>()->SetEnabled(false);
    org_beeker->Play("2", 0);
    for (recordTime = 0; recordTime < kLongest; recordTime += Time::Delta()) {
        ShowRing(recordTime / kLongest);
        co_await NextFrame();
    }
    ShowRing(0);
    state = State::Busy;
    org_beeker->Play("4", 1);
    auto saved = co_await RecordMic::SaveRecord(clip, BookRecordings::NameOf(currentIndex), Recordings().newFolder);
    // Before the playback, since a child may leave during it.
    int coins = WriteDown() ? EarnCoins(AddGoldType::BookFollowRead, BookSceneHelper::LevelId) : 0;
    co_await Seconds(kPauseBeforeListening);
    // Set before the playback, which updates the buttons. Both a failed save and one that gives
    // false let the child go on without a recording.
    mayGoOn = !saved || !*saved;
    if (saved && *saved) co_await PlayBack(org_beeker, "3", "1");
    Rest();
    DetermineRecord();
    if (!saved) GameManager::Instance()->ShowMsg(saved.Error().message);
    if (JudgeIfWorkComplete()) ShowCoins(coins, [] {});
}

Task<> FollowUpMain::PlayBack(ArmatureView* figure, const char* playing, const char* resting) {
    state = State::Busy;
    Ref player = figure;
    auto bytes = ReadFile(Recordings().NewPath(currentIndex));
    if (auto clip = AudioClip::Decode(bytes ? *bytes : "")) {
        player->Play(playing, 0);
        yinpinPlayer->Play(*clip);
        co_await Seconds((*clip)->Length() + kPauseAfterVoice);
        player->Play(resting, 0);
    }
    DetermineRecord();
    state = State::Free;
}

// ---------- The end

// The page that follows a complete reading keeps it. A child who leaves before that, while the last page is played back, mustn't
// lose it either.
void FollowUpMain::KeepFirstReading() const {
    auto recordings = Recordings();
    bool isComplete = totalPage > 0 && recordings.CountNew(totalPage) == totalPage;
    // A full older reading is not overwritten here; with only 3 of 5 pages kept, the new one goes
    // in.
    if (!isComplete || recordings.CountKept(totalPage) == totalPage) return;
    if (recordings.Keep(totalPage)) recordings.SetFinished(true);
}

bool FollowUpMain::WriteDown() {
    if (Recordings().CountNew(totalPage) < totalPage) return false;
    EnglishStudyProgressService::getInstance().UpdateProgressForLevel(BookSceneHelper::LevelId, EnglishStudyType::Book, 1);
    return true;
}

bool FollowUpMain::JudgeIfWorkComplete() {
    if (!WriteDown()) return false;
    // Set before the message, so that `TurnTo` sees no change when page 0 is reported. Otherwise
    // it would call `Begin` and stop the very task that may be running this.
    currentIndex = 0;
    Messenger::Broadcast("wordCurrentPageChange", 0);
    Recordings().SetFinished(true);
    ShareCtl::Show(object, totalPage, WhileHere([this] {
        // If the new recordings are still there, `ReadPage` returns early and the child can listen
        // to page 0; if they are gone, the reading starts over.
        DetermineRecord();
        Begin(ReadPage(kPauseBeforePage));
    }));
    return true;
}
