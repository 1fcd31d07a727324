/*
 * Replays a child's kept recordings page after page and ends with the share panel. One coroutine,
 * Play, does this; its handle is `playing`, and a restart stops the previous run first, so that
 * two runs don't both move currentIndex. Pages travel through Messenger: Turn asks for one,
 * TakePage receives a page number and ends automatic turning, and Play announces the pages it
 * turns by itself. isAutoClip decides whether Play goes on after a page.
 */
#include "courses/books/english/my_word.h"

#include "courses/books/english/book_recordings.h"
#include "courses/books/english/book_scene_helper.h"
#include "courses/books/english/english_page_view.h"
#include "courses/books/english/share_ctl.h"
#include "engine/io/files.h"
#include "engine/io/preferences.h"
#include "shell/game_manager.h"
#include "ui/messenger.h"

SC_CLASS(MyWord, Component, scrollView, nextBtn, preBtn, playBtn, pauseBtn, autoClip, chooseClip, yinpinPlayer, nextBtnClick, preBtnClick, playBtnClick,
         pauseBtnClick, autoClipClick, chooseClipClick)

namespace {
constexpr float kPauseAtFirst = 1, kPauseBeforeTurn = 1, kPauseAfterTurn = 1;
}

void MyWord::OnStart() {
    totalPage = scrollView->Fill("wordContent");
    // Without pages nothing below may run: Turn would clamp between 0 and -1, which std::clamp
    // doesn't allow.
    if (totalPage == 0) return GameManager::Instance()->ShowMsg("未获取到场景资源信息", [] { BookSceneHelper::GoBack(); });
    SetAutoClip(true);
    Messenger::AddListener("currentPageIndex", this, &MyWord::TakePage);
    Messenger::AddListener("myWordfirstStartPlay", this, [this](const std::string&) {
        playing.Stop();
        playing = Start(Play(kPauseAtFirst));
    });
    Messenger::Broadcast("pageViewStartInit", int(EnglishPageView::Recordings));
    ShowPlaying(false);
    playing = Start(Play(kPauseAtFirst));
}

// ---------- Pages

void MyWord::ShowButtons() {
    preBtn->SetActive(currentIndex > 0);
    nextBtn->SetActive(currentIndex + 1 < totalPage);
}

// With 5 pages, Turn(-1) on page 0 sends 0, and Turn(1) on page 4 sends 4. currentIndex stays as
// it is here; TakePage sets it.
void MyWord::Turn(int pages) { Messenger::Broadcast("wordCurrentPageChange", std::clamp(currentIndex + pages, 0, totalPage - 1)); }

// Called when a finger or a button has turned the page.
void MyWord::TakePage(const std::string& page) {
    int64_t number = 0;
    if (!ParseNumber(page, number)) return;
    currentIndex = int(number);
    pauseBtnClick();
    ShowButtons();
}

void MyWord::SetAutoClip(bool isOn) {
    isAutoClip = isOn;
    Preferences::SetInt("myWordIsAutoClip", isOn);
    autoClip->SetActive(isOn);
    chooseClip->SetActive(!isOn);
    ShowButtons();
}

// ---------- The child's voice

void MyWord::ShowPlaying(bool isOn) {
    playBtn->SetActive(!isOn);
    pauseBtn->SetActive(isOn);
}

void MyWord::playBtnClick() {
    playing.Stop();
    playing = Start(Play(0));
}
void MyWord::pauseBtnClick() {
    // Ending the task keeps it from going on to another page; the sound is stopped separately.
    playing.Stop();
    yinpinPlayer->Stop();
    ShowPlaying(false);
    SetAutoClip(false);
}

// Plays this page, and the following ones while pages turn automatically.
Task<> MyWord::Play(float pause) {
    BookRecordings recordings(BookSceneHelper::LevelId);
    co_await Seconds(pause);
    for (;;) {
        ShowPlaying(true);
        auto bytes = ReadFile(recordings.KeptPath(currentIndex));
        auto clip = AudioClip::Decode(bytes ? *bytes : "");  // a page without a voice is only shown
        if (clip) yinpinPlayer->Play(*clip);
        co_await Seconds(clip ? (*clip)->Length() : kPauseAtFirst);
        ShowPlaying(false);
        // Checked before isAutoClip, so the last page leads to the share panel even when the child
        // turns pages by hand.
        if (currentIndex + 1 == totalPage) break;
        if (!isAutoClip) co_return;
        co_await Seconds(kPauseBeforeTurn);
        // autoClipClick clears the flag without stopping this task, so the flag is read again
        // after the wait.
        if (!isAutoClip) co_return;
        Messenger::Broadcast("autoWordCurrentPageChange", ++currentIndex);
        ShowButtons();
        co_await Seconds(kPauseAfterTurn);
    }
    ShareCtl::Show(object, totalPage);
}
