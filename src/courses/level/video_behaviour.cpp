/*
 * Runs the films of the literacy course and decides what follows them. When a lesson's first
 * picture is there, FirstPicture may pause the film and start ShowTips, which spawns a LessonTips.
 * That object watches its own animation and at its end removes itself and resumes the film through
 * actionComplete. IsHeld covers both the wait and the tips. AllSeen clears up what is left of
 * them, records progress and goes on to GoOn, directly or after the gold.
 */
#include "courses/level/video_behaviour.h"

#include "courses/level/level_scene_helper.h"
#include "engine/scene/template.h"
#include "shell/audio_helper.h"
#include "shell/transition.h"

SC_CLASS(VideoBehaviour, LevelFilms)
SC_CLASS(LessonTips, Component, animator, audioDub, audioEffect)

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

// Every lesson with ChineseIndex 1 gets kBegin. Index 2 gets kSecond and index 5 gets kFifth only
// in level 1, so index 2 of level 3 plays without a stop.
void VideoBehaviour::FirstPicture() {
    if (!IsLesson() || LevelSceneHelper::playType != LevelPlayType::Normal) return;
    int index = LevelSceneHelper::ChineseIndex;
    bool isFirstLevel = LevelSceneHelper::LevelId == 1;
    const Tip* tip = index == 1 ? &kBegin : nullptr;
    if (isFirstLevel && index == 2) tip = &kSecond;
    if (isFirstLevel && index == 5) tip = &kFifth;
    if (!tip) return;
    PauseVideo();
    announcing = Start(ShowTips(*tip));
}

// The task keeps only a reference to `tip` across its waits, so the argument must outlive it. The
// static constants do.
Task<> VideoBehaviour::ShowTips(const Tip& tip) {
    co_await Seconds(1);
    co_await TransitionBehaviour::WaitForVoice();
    tips = Spawn(tip.prefab)->Need<LessonTips>();
    tips->actionComplete = WhileHere([this] { ResetVideo(); });
    tips->animator->Play(tip.state);
    AudioHelper::PlayAudio(tips->audioDub, tip.dub);
    // An empty effect path, as in kBegin, means that the tip has a voice only.
    if (*tip.effect) AudioHelper::PlayAudio(tips->audioEffect, tip.effect);
}

void VideoBehaviour::AllSeen() {
    // Stopped before the tips are removed, so that a task still waiting can't spawn new ones
    // afterwards.
    announcing.Stop();
    if (tips) Destroy(tips->object);  // they speak of a film that was skipped
    bool counts = LevelSceneHelper::LevelId > 0 && haveVideoFile;
    // Tested before the lesson branch: a film with "end.mp4" in its name completes the level and
    // gets neither lesson progress nor GoOn.
    if (counts && film.find("end.mp4") != film.npos) return LevelSceneHelper::CompleteLevel();
    if (counts && IsLesson()) {
        LevelSceneHelper::AddLessonProgress();
        if (LevelSceneHelper::playType == LevelPlayType::Normal)
            return LevelSceneHelper::ShowGoldCollector(10, 0, WhileHere([this] { GoOn(); }), false);
    }
    GoOn();
}

// After a lesson comes practice, unless its pack has queued something else.
void VideoBehaviour::GoOn() {
    // The order matters: a dictionary game returns to its caller even if LoadingCtrl has a scene
    // waiting.
    if (LevelSceneHelper::playType == LevelPlayType::Dictionary) return LevelSceneHelper::ActionBack();
    if (LoadingCtrl::getInstance().HaveScene()) return LevelSceneHelper::GoLoading();
    if (IsLesson()) LevelSceneHelper::LoadPractiseScene();
    else LevelSceneHelper::ActionBack();
}

void LessonTips::OnFrame() {
    if (animator->NormalizedTime() < 1) return;
    // Moved out before the object is destroyed, so that the callback survives it and can run only
    // once.
    auto complete = std::exchange(actionComplete, {});
    Destroy(object);
    if (complete) complete();
}
