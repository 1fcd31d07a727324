/*
 * Drives one reading of a picture book, from loading its pages to the film after the last one.
 * OnStart starts Open, which sets the state to Reading; from then on taps and the clock in OnFrame
 * lead to Turn, and Turn to Read. Turning past the last page starts End, whose state Over shuts
 * off the page and voice buttons. `index` counts pages from 1, while imgLoad counts them from 0.
 */
#include "courses/books/shelf/pic_book_play_manager.h"

#include "courses/books/shelf/pic_book_item_manager.h"
#include "engine/io/preferences.h"
#include "shell/game_manager.h"
#include "shell/package_scene_helper.h"
#include "shell/scene_pause.h"

SC_CLASS(PicBookPlayManager, Component, imgLoad, player, animator, pageCount, autoPageObj, autoPageImg, temp, left, right, huibei_finger, reading, over, leavePanel,
         btnBack, egg, video, completed_lesson_mp3, index, count, autoPage, OnClickRight, OnClickLeft, OnClickAudio, OnClickAutoPage, OnClickBack, OnClickConfirm,
         OnClickReplay, GetCurrentPlayTime)

namespace {

constexpr const char* kAutoPage = "PicBookAutoPageOn";
constexpr float kPause = 1.5f;         // after a voice, before the next page comes by itself
constexpr float kSilentPage = 3;       // seconds for a page without voice
constexpr float kSpeed = 60;           // of a sliding page, world units a second

bool TurnsByItself() { return Preferences::GetInt(kAutoPage, 1) == 1; }

}  // namespace

// ---------- Opening

void PicBookPlayManager::OnStart() {
    // The button shows the saved choice at once, but `autoPage` stays false until Open has
    // finished, so no page turns by itself before that.
    autoPageObj->sprite = TurnsByItself() ? autoPageImg : temp;
    left->SetActive(false);
    Start(Open());
}

Task<> PicBookPlayManager::Open() {
    constexpr float kBeforeTitle = 0.5f;
    // On failure the state stays Waiting, so page taps do nothing and the message's button leads
    // back to the shelf.
    if (!co_await imgLoad->Load()) {
        GameManager::Instance()->ShowMsg("这本书打不开，请重新下载。", WhileHere([this] { OnClickConfirm(); }));
        co_return;
    }
    count = imgLoad->Count();
    imgLoad->SetImgPage(0);
    pageCount->text = "1/" + std::to_string(count);
    reading->SetActive(true);
    co_await Seconds(kBeforeTitle);
    // Set after the wait, because taps and the clock in OnFrame count for nothing until the state
    // is Reading.
    state = State::Reading;
    autoPage = TurnsByItself();
    Read();
}

// ---------- Turning pages

void PicBookPlayManager::OnClickRight() {
    constexpr float kBetweenTaps = 0.6f;
    if (state != State::Reading) return;
    // Comes before the next check on purpose: even a tap too early to turn the page restarts the
    // wait for the automatic turn.
    clock = 0;
    if (arrival != 0 || delayTime > 0) return;
    delayTime = kBetweenTaps;
    Turn(1);
}

void PicBookPlayManager::OnClickLeft() {
    if (state != State::Reading || index == 1) return;
    Turn(-1);
}

// Turning the last page leads to the end.
void PicBookPlayManager::Turn(int direction) {
    clock = 0;
    if (index + direction > count) {
        Start(End());
        return;
    }
    // From page 3 to page 4 the call is SetImgPage(2, 3). The first picture is the page that
    // leaves, the second the one that comes.
    imgLoad->SetImgPage(index - 1, index + direction - 1);
    // The sign holds the direction: a next page starts at a positive x and slides left, an earlier
    // one starts at a negative x.
    arrival = float(direction) * imgLoad->SecondPagePosition();
    index += direction;
    left->SetActive(index > 1);
    pageCount->text = std::to_string(index) + "/" + std::to_string(count);
    ShowFinger(false);
    Read();
}

void PicBookPlayManager::Slide() {
    // `way` is the full distance with the sign of `arrival`, so both pages move together. With a
    // distance of 20 and 5 still to go, the new page stands at 5 and the old one at -15. A step
    // longer than the rest ends at exactly 0, which OnFrame takes as the end of the slide.
    float way = std::copysign(imgLoad->SecondPagePosition(), arrival), step = kSpeed * Time::Delta();
    arrival = std::abs(arrival) > step ? arrival - std::copysign(step, arrival) : 0;
    if (arrival == 0) imgLoad->SetImgPage(index - 1);
    imgLoad->movie_1->object->SetLocalPosition({arrival == 0 ? 0 : arrival - way, 0, 0});
    imgLoad->movie_2->object->SetLocalPosition({arrival, 0, 0});
}

void PicBookPlayManager::OnFrame() {
    if (arrival != 0) Slide();
    delayTime = std::max(0.f, delayTime - Time::Delta());
    if (state != State::Reading) return;
    // The clock stops at its limit, 5.5 for a voice of 4 seconds. If the child switches automatic
    // turning on after that, the page turns in the next frame.
    clock = std::min(clock + Time::Delta(), current_time + kPause);
    if (autoPage && clock >= current_time + kPause) Turn(1);
}

// ---------- Reading aloud

void PicBookPlayManager::Read() {
    constexpr float kUntilHint = 5;
    auto clip = imgLoad->pages.clips[size_t(index - 1)];
    player->Stop();
    if (clip) player->Play(clip);
    current_time = clip ? clip->Length() : kSilentPage;
    animator->Play(clip ? "idle" : "4", 0);
    // Without this the timer of the previous page would end the figure's speaking in the middle of
    // the new voice. The finger comes 5 seconds after the voice; with automatic turning the page
    // changes after 1.5, and Turn cancels the hint first.
    narration.Stop();
    narration = After(current_time, [this] {
        animator->Play("4", 0);
        hint.Stop();
        hint = After(kUntilHint, [this] { ShowFinger(true); });
    });
}

void PicBookPlayManager::ShowFinger(bool isShown) {
    // Needed for hiding too: a hint still waiting would bring the finger back.
    hint.Stop();
    huibei_finger->SetActive(isShown);
}

void PicBookPlayManager::OnClickAudio() {
    if (state == State::Reading) Read();
}

void PicBookPlayManager::OnClickAutoPage() {
    if (state != State::Reading) return;
    autoPage = !autoPage;
    autoPageObj->sprite = autoPage ? autoPageImg : temp;
    Preferences::SetInt(kAutoPage, autoPage);
}

float PicBookPlayManager::GetCurrentPlayTime() const { return current_time + 2 - player->GetTime(); }

// ---------- The end

Task<> PicBookPlayManager::End() {
    // Set before the first wait, so that neither a tap nor the clock can turn a page or start a
    // second ending.
    state = State::Over;
    player->Stop();
    // Stopped before ShowFinger, since a narration timer that is still running would set up a new
    // hint.
    narration.Stop();
    ShowFinger(false);
    left->SetActive(false);
    right->SetActive(false);
    animator->Play("4", 0);
    co_await egg->ShowEndEgg();
    reading->SetActive(false);
    imgLoad->SetImgPage(-1);
    co_await PlayVideo();
    video->object->SetActive(false);
    btnBack->SetActive(false);
    over->SetActive(true);
    PlayOnce(completed_lesson_mp3);
}

// The clouds open when there is something to see. A film that fails counts as seen.
Task<> PicBookPlayManager::PlayVideo() {
    constexpr float kStill = 1;
    video->object->SetActive(true);
    // Added before the film is opened, so that an early event isn't missed. Either flag ends the
    // first wait, but only `isSeen` ends the second.
    video->events.Add(this, [this](MediaPlayer*, MediaEvent event, int) {
        hasPicture |= event == MediaEvent::FirstFrameReady;
        isSeen |= event == MediaEvent::FinishedPlaying || event == MediaEvent::Error;
    });
    // A film that can't be brought or opened counts as seen at once, and the waiting below ends
    // without any event.
    isSeen = !co_await imgLoad->BringVideo() || !video->Open(imgLoad->video);
    while (!hasPicture && !isSeen) co_await NextFrame();
    imgLoad->DeleteVideo();
    egg->Reveal();
    if (isSeen) co_return;
    // The first picture stands still for a second while the egg reveals it.
    video->Pause();
    co_await Seconds(kStill);
    video->Play();
    while (!isSeen) co_await NextFrame();
}

// ---------- Leaving

void PicBookPlayManager::OnClickBack(bool asks) {
    leavePanel->SetActive(asks);
    if (asks) ScenePause::Begin(nullptr, WhileHere([this] { OnClickBack(false); }));
    else ScenePause::End();
    // There is media only around the film; while pages are read, the panel leaves the player
    // alone.
    if (video->HasMedia()) {
        if (asks) video->Pause();
        else video->Play();
    }
}

void PicBookPlayManager::OnClickConfirm() {
    PicBookStaticCache::PicBook_HelloWorld = true;
    PicBookDataMemoryCache::Disposed();
    PackageSceneHelper::LoadScene("BookList");
}

// Unlike OnClickConfirm, this neither calls Disposed() nor touches the greeting flag.
void PicBookPlayManager::OnClickReplay() { PackageSceneHelper::LoadScene("BookPlayScene"); }
