#include "courses/math/level/math_level_over_behaviour.h"

#include "courses/level/level_scene_helper.h"
#include "engine/run/folders.h"
#include "progress/limits/study_limiter.h"
#include "progress/rewards/gold_service.h"
#include "progress/stores/math_study_progress_service.h"
#include "share/share.h"
#include "shell/audio_helper.h"
#include "shell/services.h"

SC_CLASS(MathLevelOverBehaviour, Component, armatureAnim, coins, audioEffects, audioStar, newStar, levelId, ClickReturn, ClickRePlay, ClickShare)

namespace {

// What follows an animation, once that many new stars are to fall. The last one of a name whose count is reached goes on.
struct Follower {
    const char* after;
    int leastStars;
    const char* next;
    bool isStar;  // it falls once and rings; others go on for ever
};
constexpr Follower kFollowers[] = {
    {"1", 1, "2", true}, {"2", 1, "3", false}, {"2", 2, "4", true}, {"4", 2, "5", false}, {"4", 3, "6", true}, {"6", 3, "7", false}, {"8", 0, "9", false},
};

}  // namespace

void MathLevelOverBehaviour::OnStart() {
    if (levelId < 1) levelId = LevelSceneHelper::LevelId, newStar = Record(levelId);  // a pack has brought the stage by itself
    coins->text = std::to_string(LevelSceneHelper::Gold);
    if (auto* plaque = armatureAnim->Slot("sz")) coins->object->Parent()->SetParent(plaque->object, false);
    armatureAnim->onComplete.Add(this, &MathLevelOverBehaviour::GoOn);
    AudioHelper::PlayAudio(audioEffects, "Math/levelover_open");
    Play(newStar > 0 ? "1" : "8", 1);
}

int MathLevelOverBehaviour::Record(int levelId) {
    auto& progress = MathStudyProgressService::getInstance();
    if (!progress.CompleteGame(levelId)) {
        LevelSceneHelper::LevelId = 0;  // the map shows the next one
        MathStudyTimeService::getInstance().SetLastCompleteTime();
    }
    auto before = progress.GetProgress(levelId);
    int newStar = !before || before->Star < LevelSceneHelper::Star ? LevelSceneHelper::Star : 0;
    GoldService::getInstance().Earn(AddGoldType::Game, LevelSceneHelper::Gold, levelId);
    progress.UpdateProgressForLevel(levelId, StudyType::Game, 1, newStar);
    return newStar;
}

void MathLevelOverBehaviour::Play(const std::string& animation, int times) { armatureAnim->Play(animation, times); }

void MathLevelOverBehaviour::GoOn(const std::string& ended) {
    const Follower* next = nullptr;
    for (auto& row : kFollowers)
        if (ended == row.after && newStar >= row.leastStars) next = &row;
    if (!next) return;
    if (next->isStar) AudioHelper::PlayAudio(audioStar, "Math/levelover_star");
    Play(next->next, next->isStar ? 1 : 0);
}

// ---------- Ways

void MathLevelOverBehaviour::ClickReturn() {
    if (!std::exchange(isLeaving, true)) LevelSceneHelper::ActionBack();
}
void MathLevelOverBehaviour::ClickRePlay() {
    if (StudyTime::Of(currentAppType).IsTimeUp()) return ClickReturn();
    if (std::exchange(isLeaving, true)) return;
    LevelSceneHelper::LevelId = levelId;
    LevelSceneHelper::LoadFirstScene();
}

void MathLevelOverBehaviour::ClickShare() {
    GetOrAdd<Share>()->SharePoster(object, {PosterKind::MathLevel, levelId, Folders::Packaged() + "/Res/Game/MathShare/share.png"});
}
