/*
 * A tap on a book drops the panel in, with a guide on the first occasion; a tap on one of its
 * buttons speaks the choice and then loads the matching scene. The handle moving covers the drop
 * and the guide, chosen covers the choice, so that each can be stopped by a later tap. The dark
 * background doubles as the mark that the panel is in use.
 */
#include "courses/books/english/bounced_ctl.h"

#include "courses/books/english/book_recordings.h"
#include "courses/books/english/book_scene_helper.h"
#include "engine/io/preferences.h"
#include "engine/motion/alpha.h"
#include "engine/motion/tween.h"
#include "progress/stats/stats_service.h"
#include "shell/audio_helper.h"

SC_CLASS(BouncedCtl, Component, BouncedObj, BlackBgObj, playObj, RecordObj, finger, audioDub, ShowBouncedUI, PlayBtnClick, RecordBtnClick, ClooseBtnClick)

namespace {

constexpr char kGuided[] = "isTalkBook1", kHear[] = "EnglishBook/4", kReadAloud[] = "EnglishBook/2";
constexpr float kDrop = 550, kShade = 0.3f, kFading = 0.4f;

}  // namespace

void BouncedCtl::ShowBouncedUI(int id) {
    if (BlackBgObj->IsActive()) return;  // the panel is showing another book; this one stays ready on its card
    itemId = id;
    // Read only while the panel is unused; during a drop this would take a height halfway down for
    // the resting place.
    rest = BouncedObj->LocalPosition().y;
    moving = Start(Drop());
}

Task<> BouncedCtl::Drop() {
    struct Step {
        float below, seconds;
    };
    // Overshoots, springs back and settles: from a rest of 800 the panel goes to 215, 275 and then
    // 250.
    static constexpr Step kBounce[] = {{kDrop + 35, 0.25f}, {kDrop - 25, 0.1f}, {kDrop, 0.05f}};
    BlackBgObj->SetActive(true);
    SetAlpha(BlackBgObj, 0);
    Tween::FadeTo(BlackBgObj, kShade, kFading);
    for (auto& [below, seconds] : kBounce) co_await Tween::MoveLocalY(BouncedObj, rest - below, seconds).Ease(Ease::Linear);
    if (Preferences::GetInt(kGuided) != 2) co_await Guide();
}

Task<> BouncedCtl::Guide() {
    // Stored before the guide plays, so that a guide cut short isn't repeated.
    Preferences::SetInt(kGuided, 2);
    finger->SetPosition(playObj->Position());
    finger->SetActive(true);
    co_await Seconds(1);
    co_await AudioHelper::PlayAndWait(audioDub, kHear);
    co_await Tween::MoveTo(finger, RecordObj->Position(), 0.5f);
    co_await AudioHelper::PlayAndWait(audioDub, kReadAloud);
    co_await Seconds(1);
    finger->SetActive(false);
}

void BouncedCtl::PlayBtnClick() {
    if (!isLeaving && !chosen.IsRunning()) chosen = Start(Choose(false));
}
void BouncedCtl::RecordBtnClick() {
    if (!isLeaving && !chosen.IsRunning()) chosen = Start(Choose(true));
}

Task<> BouncedCtl::Choose(bool aloud) {
    moving.Stop();
    // A guide that was stopped midway can no longer hide its finger itself.
    finger->SetActive(false);
    co_await AudioHelper::PlayAndWait(audioDub, aloud ? kReadAloud : kHear);
    // Must precede LoadScene, which derives the book's paths from it.
    BookSceneHelper::LevelId = itemId;
    if (aloud) BookRecordings(itemId).DeleteNewReading();
    BookSceneHelper::LoadScene(aloud ? "EnglishToReadScene" : "EnglishPictureBookScene");
    using Part = EnglishStatsService::SubModuleType;
    EnglishStatsService::GetInstance().ModuleClick(EnglishStatsService::ModuleType::Book, itemId, aloud ? Part::BookFollowRead : Part::BookRead);
}

void BouncedCtl::ClooseBtnClick() {
    // Further taps do nothing until Leave has finished and cleared the flag.
    if (std::exchange(isLeaving, true)) return;
    chosen.Stop();
    moving.Stop();
    finger->SetActive(false);
    audioDub->Stop();
    Start(Leave());
}

Task<> BouncedCtl::Leave() {
    Tween::FadeTo(BlackBgObj, 0, kFading);
    // The panel leaves downwards, from 250 to -300 if it rests at 800, and is then put back at 800
    // for the next drop.
    co_await Tween::MoveLocalY(BouncedObj, rest - 2 * kDrop, kFading).Ease(Ease::Linear);
    BouncedObj->SetLocalPosition({BouncedObj->LocalPosition().x, rest, 0});
    BlackBgObj->SetActive(false);
    isLeaving = false;
}
