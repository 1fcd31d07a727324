/*
 * Plays a queue of films one after another and decides what follows the last. Events from the
 * player drive it: the first frame ends the loading screen, and the end of a film or an error
 * starts the next. LevelFilms keeps the queue, its position and the play button, and calls
 * BeginFilm, FirstPicture and AllSeen, where VideoBehaviour adds the toolbar, spoken tips,
 * progress and the next scene. A tip pauses the film, and LessonTips resumes it when its animation
 * is over.
 */
#include "courses/literacy/level/level_films.h"

#include "base/message_keys.h"
#include "courses/literacy/level/level_scene_helper.h"
#include "engine/io/files.h"
#include "engine/scene/template.h"
#include "shell/audio_helper.h"
#include "shell/game_manager.h"
#include "ui/messenger.h"

SC_CLASS(LevelFilms, Component, videoPlayer, controls, btnPlay, spritePlay, spritePause, ClickPlay, ClickSkin, PauseVideo, ResetVideo)
SC_CLASS(VideoBehaviour, LevelFilms)
SC_CLASS(LessonTips, Component, animator, audioDub, audioEffect)

// ---------- What all courses have in common

void LevelFilms::OnStart() {
    // Registered before PlayNextVideo opens a film, so that its first events aren't missed.
    videoPlayer->events.Add(this, &LevelFilms::Hear);
    // The type is checked before the cast. If the scene was loaded in another way, no films are
    // taken over from it.
    if (auto way = LoadingCtrl::getInstance().GetCurrent(); way && way->Type().Is(TypeOf<LoadVideoSceneCtrl>())) {
        auto& films = static_cast<LoadVideoSceneCtrl&>(*way);
        videoList = films.VideoList, videoNameList = films.VideoNameList;
    }
    Messenger::AddListener(MsgConst::PauseVideo, this, &LevelFilms::PauseVideo);
    Messenger::AddListener(MsgConst::ResetVideo, this, &LevelFilms::ResetVideo);
    PlayNextVideo();
}

void LevelFilms::PlayNextVideo() {
    while (videoIndex < videoList.size()) {
        std::string path = videoList[videoIndex];
        // Name and position advance before the file is looked for, so a missing film is passed
        // over and film ends as the last name tried, which AllSeen examines. Both lists must run
        // in parallel.
        film = videoNameList[videoIndex++];
        BeginFilm();
        if (!FileExists(path)) continue;
        haveVideoFile = true;
        controls->SetActive(!IsLesson());
        btnPlay->sprite = spritePause;
        videoPlayer->Open(path);
        return;
    }
    videoPlayer->Pause();
    // Skipping or a late event can lead here again after the last film; the exchange lets AllSeen
    // run only once.
    if (!std::exchange(hasEnded, true)) AllSeen();
}

void LevelFilms::Hear(MediaPlayer*, MediaEvent event, int) {
    if (event == MediaEvent::FirstFrameReady) {
        GameManager::Instance()->HideLoading();
        Messenger::Broadcast(MsgConst::LoadSceneComplete);
        FirstPicture();
    }
    // An error is treated like an end, so a film that can't be played doesn't hold up the queue.
    if (event == MediaEvent::FinishedPlaying || event == MediaEvent::Error) PlayNextVideo();
}

void LevelFilms::PauseVideo() {
    videoPlayer->Pause();
    btnPlay->sprite = spritePlay;
}
void LevelFilms::ResetVideo() {
    // After the last film neither the play button nor a ResetVideo message may start the player
    // again.
    if (hasEnded) return;
    videoPlayer->Play();
    btnPlay->sprite = spritePause;
}
void LevelFilms::ClickPlay() { videoPlayer->IsPlaying() ? PauseVideo() : ResetVideo(); }
void LevelFilms::ClickSkin() {
    videoPlayer->Pause();
    PlayNextVideo();
}

// ---------- Literacy

struct VideoBehaviour::Tip {
    const char *prefab, *state, *dub, *effect;
};
constexpr VideoBehaviour::Tip VideoBehaviour::kBegin{"Prefabs/Level/LessonBeginTips", "1", "Lesson/lesson_begintips_dub", ""},
    VideoBehaviour::kSecond{"Prefabs/Level/lessonTps", "1", "Lesson/lesson_tips_dub1", "Lesson/lesson_tips1"},
    VideoBehaviour::kFifth{"Prefabs/Level/lessonTps", "2", "Lesson/lesson_tips_dub2", "Lesson/lesson_tips2"};

void VideoBehaviour::OnStart() {
    LevelSceneHelper::AddToolbar();
    LevelFilms::OnStart();
}

void VideoBehaviour::BeginFilm() {
    if (IsLesson()) LevelSceneHelper::SetToolbarStatus(ToolbarStatus::Study);
}

void VideoBehaviour::FirstPicture() {
    if (!IsLesson() || LevelSceneHelper::playType != LevelPlayType::Normal) return;
    int index = LevelSceneHelper::ChineseIndex;
    // The first character gets its tip on whatever level it is met, the second and fifth only on
    // level 1. Index 5 on level 1 picks kFifth; index 2 on level 7 picks nothing.
    auto* tip = index == 1 ? &kBegin : LevelSceneHelper::LevelId != 1 ? nullptr : index == 2 ? &kSecond : index == 5 ? &kFifth : nullptr;
    if (!tip) return;
    PauseVideo();
    Start(ShowTips(*tip));
}

// tip refers to one of the static constants, so it stays valid across the wait.
Task<> VideoBehaviour::ShowTips(const Tip& tip) {
    co_await Seconds(1);
    auto* shown = Spawn(tip.prefab)->Need<LessonTips>();
    shown->actionComplete = WhileHere([this] { ResetVideo(); });
    shown->animator->Play(tip.state);
    AudioHelper::PlayAudio(shown->audioDub, tip.dub);
    // Looks at the first character, so a tip without an effect needs an empty string, not a null
    // pointer.
    if (*tip.effect) AudioHelper::PlayAudio(shown->audioEffect, tip.effect);
}

void VideoBehaviour::AllSeen() {
    // haveVideoFile stays true once a single file was found. If all were missing, nothing is
    // recorded and GoOn merely moves on.
    bool counts = LevelSceneHelper::LevelId > 0 && haveVideoFile;
    if (counts && film.find("end.mp4") != film.npos) return LevelSceneHelper::CompleteLevel();
    if (counts && IsLesson()) {
        LevelSceneHelper::AddLessonProgress();
        // Gold is given in normal play only, and GoOn then waits for the collector to call back.
        if (LevelSceneHelper::playType == LevelPlayType::Normal)
            return LevelSceneHelper::ShowGoldCollector(10, 0, WhileHere([this] { GoOn(); }), false);
    }
    GoOn();
}

// Behind a lesson comes practice, unless its pack has queued something else.
void VideoBehaviour::GoOn() {
    // The order matters: a film opened from the dictionary goes back even when another scene is
    // queued.
    if (LevelSceneHelper::playType == LevelPlayType::Dictionary) return LevelSceneHelper::ActionBack();
    if (LoadingCtrl::getInstance().HaveScene()) return LevelSceneHelper::GoLoading();
    IsLesson() ? LevelSceneHelper::LoadPractiseScene() : LevelSceneHelper::ActionBack();
}

void LessonTips::OnFrame() {
    if (animator->NormalizedTime() < 1) return;
    // Taken out before Destroy, as the callback is a member of the component that is being
    // destroyed.
    auto complete = std::exchange(actionComplete, {});
    Destroy(object);
    if (complete) complete();
}
