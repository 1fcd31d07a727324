/*
 * Turns the coins and mistakes of a level into stars, stores and pays them once, and shows them on
 * a stage. `Record` can run several times during a level: the first call writes the result down in
 * `written`, later ones only pay the difference in coins. `OnStart` takes that result and plays
 * the first animation; from then on, the end of each animation leads to the next through
 * `kFollowers`.
 */
#include "courses/math/level/math_level_over_behaviour.h"

#include "courses/level/level_scene_helper.h"
#include "courses/level/written_level.h"
#include "engine/run/folders.h"
#include "progress/limits/study_limiter.h"
#include "progress/rewards/gold_service.h"
#include "progress/stores/math_study_progress_service.h"
#include "share/share.h"
#include "shell/audio_helper.h"
#include "shell/services.h"

SC_CLASS(MathLevelOverBehaviour, Component, armatureAnim, coins, audioEffects, audioStar, newStar, levelId, Record, IsRecorded,
         ClickReturn, ClickRePlay, ClickShare)

namespace {

// Which animation follows which. Of the rows for an animation, the last one whose `leastStars` has been reached applies.
struct Follower {
    const char* after;
    int leastStars;
    const char* next;
    bool isStar;  // a star drops once, with a sound; the others loop
};
// Rows with the same `after` must be sorted by rising `leastStars`, as the last match applies.
// With 2 new stars, "2" matches both of its rows and goes on to "4", then to "5". The looping
// animations have no row of their own, which ends the chain.
constexpr Follower kFollowers[] = {
    {"1", 1, "2", true}, {"2", 1, "3", false}, {"2", 2, "4", true}, {"4", 2, "5", false}, {"4", 3, "6", true}, {"6", 3, "7", false}, {"8", 0, "9", false},
};

struct Worth {
    int newStar = 0;
    bool isNew = false;  // the child has finished the level for the first time
    int coins = 0;       // paid so far
};
WrittenLevel<Worth> written;

void WriteDown() {
    int levelId = LevelSceneHelper::LevelId, stars = LevelSceneHelper::Star;
    auto& progress = MathStudyProgressService::getInstance();
    auto before = progress.GetProgress(levelId);
    // Compares with the stored progress, so this must come before the update below. `newStar` is
    // the full number of stars, not the difference: 3 after an earlier 2 gives 3, while 2 after 2
    // gives 0.
    auto& worth = written.Keep(levelId, {!before || before->Star < stars ? stars : 0, !progress.CompleteGame(levelId), LevelSceneHelper::Gold});
    if (worth.isNew) MathStudyTimeService::getInstance().SetLastCompleteTime();
    GoldService::getInstance().Earn(AddGoldType::Game, LevelSceneHelper::Gold, levelId);
    progress.UpdateProgressForLevel(levelId, StudyType::Game, 1, worth.newStar);
}

// Pays for skipped scenes that the child went back to while the last answer was praised.
void PayMoreCoins() {
    int levelId = LevelSceneHelper::LevelId;
    auto worth = *written.Find(levelId);
    // Stores the new total as paid and gets the former one: if 10 coins were paid and the total is
    // now 13, 3 more are due.
    int more = LevelSceneHelper::Gold - std::exchange(worth.coins, LevelSceneHelper::Gold);
    written.Keep(levelId, worth);
    if (more > 0) GoldService::getInstance().Earn(AddGoldType::Game, more, levelId);
}

int Sum(const auto& counts) {
    int sum = 0;
    for (auto& [key, count] : counts) sum += count;
    return sum;
}
// Up to 4 mistakes give 3 stars, 5 to 10 give 2, and more give 1. With `haveSkin`, it is 1
// whatever the mistakes.
int StarsFor(int mistakes) { return LevelSceneHelper::haveSkin || mistakes > 10 ? 1 : mistakes > 4 ? 2 : 3; }

}  // namespace

// ---------- Recording the result

void MathLevelOverBehaviour::Record(int coins) {
    if (LevelSceneHelper::LevelId < 1) return;
    auto& best = LevelSceneHelper::dicGold[ActiveSceneName()];
    // Counts each scene once, with its best result: 5 coins and then 3 in the same scene stay 5,
    // so repeating it can't add up.
    best = std::max(best, coins);
    LevelSceneHelper::Gold = Sum(LevelSceneHelper::dicGold);
    // The total must be up to date here, as both ways read it. The stars stay as they were first
    // recorded.
    if (IsRecorded()) return PayMoreCoins();
    LevelSceneHelper::Star = StarsFor(Sum(LevelSceneHelper::dicWrong));
    WriteDown();
}
bool MathLevelOverBehaviour::IsRecorded() { return written.Find(LevelSceneHelper::LevelId); }
bool MathLevelOverBehaviour::WasNew(int levelId) {
    auto* worth = written.Find(levelId);
    return worth && worth->isNew;
}

// ---------- The stage

void MathLevelOverBehaviour::OnStart() {
    if (LevelSceneHelper::LevelId > 0 && !IsRecorded()) WriteDown();  // happens if a pack opens the stage itself
    // Kept because the shared `LevelId` may be cleared below, while replaying and sharing still
    // need the number.
    levelId = LevelSceneHelper::LevelId;
    auto worth = written.Take();
    newStar = worth.newStar;
    if (worth.isNew) LevelSceneHelper::LevelId = 0;  // so that the map shows the next level
    coins->text = std::to_string(LevelSceneHelper::Gold);
    if (auto* plaque = armatureAnim->Slot("sz")) coins->object->Parent()->SetParent(plaque->object, false);
    // Must be connected before `Play`, since the end of the first animation starts the next one.
    armatureAnim->onComplete.Add(this, &MathLevelOverBehaviour::GoOn);
    AudioHelper::PlayAudio(audioEffects, "Math/levelover_open");
    Play(newStar > 0 ? "1" : "8", 1);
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

// ---------- Buttons

void MathLevelOverBehaviour::ClickReturn() {
    if (!std::exchange(isLeaving, true)) LevelSceneHelper::ActionBack();
}
void MathLevelOverBehaviour::ClickRePlay() {
    // Comes before `isLeaving` is set: `ClickReturn` sets it itself and would do nothing if it
    // were already true.
    if (StudyTime::Of(currentAppType).IsTimeUp()) return ClickReturn();
    if (std::exchange(isLeaving, true)) return;
    LevelSceneHelper::LevelId = levelId;
    LevelSceneHelper::LoadFirstScene();
}

void MathLevelOverBehaviour::ClickShare() {
    GetOrAdd<Share>()->SharePoster(object, {PosterKind::MathLevel, levelId, Folders::Packaged() + "/Res/Game/MathShare/share.png"});
}
