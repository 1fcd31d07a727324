/*
 * Runs the closing stage of a level: OnStart records the result, then Celebrate plays the curtain,
 * throws the coins and brings up the return button. Pool events, a tap and a timer can all arrive
 * in different orders, so the button and the return are each guarded by a flag.
 */
#include "courses/level/level_over_behaviour.h"

#include "base/message_keys.h"
#include "courses/level/learned_level.h"
#include "courses/level/level_scene_helper.h"
#include "progress/characters/chinese_dictionary_service.h"
#include "shell/audio_helper.h"
#include "ui/messenger.h"

SC_CLASS(LevelOverBehaviour, Component, animator, pool, counter, btnGoBack, audioEffects, audioDub, newStar, levelId, PlayStar, Hurry, ClickReturn)

namespace {

constexpr float kSecondsToReturn = 3;

}  // namespace

// ---------- What the level was worth

void LevelOverBehaviour::Record(int coins) {
    int levelId = LevelSceneHelper::LevelId;
    // The first call for a level decides what is recorded; later calls with another number of
    // coins change nothing.
    if (levelId < 1 || written.Find(levelId)) return;
    auto& dictionary = ChineseDictionaryService::getInstance();
    if (auto known = dictionary.GetChineseUserInfo(levelId))
        dictionary.UpdateStatus({ChineseDictionaryUserInfo::AllDone(known->wordId, known->userId)});
    written.Keep(levelId, RecordLearnedLevel(levelId, coins));
}

// ---------- The stage

void LevelOverBehaviour::OnStart() {
    Messenger::Broadcast(MsgConst::ShowingLevelOver, MessengerMode::DONT_REQUIRE_LISTENER);
    levelId = LevelSceneHelper::LevelId;
    coins = LevelSceneHelper::Gold;
    Record(coins);
    // Comes after levelId and coins were copied, because LevelId may be 0 from here on.
    if (written.Take()) LevelSceneHelper::TempLevelSpeed = LevelSceneHelper::LevelId = 0;
    Start(Celebrate());
}

Task<> LevelOverBehaviour::Celebrate() {
    AudioHelper::PlayAudio(audioDub, "Level/levelover_open");
    animator->Play("1");
    co_await Seconds(animator->StateLength());
    // The listeners are added before the coins are thrown, so the first landing is counted too.
    pool->landed.Add(this, &LevelOverBehaviour::Count);
    pool->BindEndEvent(WhileHere([this] { ShowReturnButton(); }));
    pool->AddCoin(coins);
    // With no coins to wait for, the button is shown directly.
    if (coins < 1) ShowReturnButton();
}

void LevelOverBehaviour::PlayStar(const std::string& number) { AudioHelper::PlayAudio(audioEffects, "Level/star_" + number); }

void LevelOverBehaviour::Count(int landed) {
    counter->text = std::to_string(landed);
    AudioHelper::PlayAudio(audioEffects, "HappyTown/coin");
}

void LevelOverBehaviour::Hurry() {
    counter->text = std::to_string(coins);
    ShowReturnButton();
}

void LevelOverBehaviour::ShowReturnButton() {
    // Several paths lead here, and only the first may start the timer.
    if (std::exchange(isShowButton, true)) return;
    btnGoBack->SetActive(true);
    After(kSecondsToReturn, [this] { ClickReturn(); });
}

void LevelOverBehaviour::ClickReturn() {
    // The tap and the timer both end here; whichever comes second is ignored.
    if (std::exchange(isReturning, true)) return;
    LevelSceneHelper::ActionBack();
}
