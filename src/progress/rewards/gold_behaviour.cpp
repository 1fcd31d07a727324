/*
 * Credits an award and plays the piggy bank's scene for it. ShowGoldPig settles the amount and the
 * ledger first, then starts Show, which runs the animations in turn and hands over to Reward if
 * there are coins. The text on the panel lags behind the real balance until the coins reach it.
 */
#include "progress/rewards/gold_behaviour.h"

#include "account/membership.h"
#include "base/preference_keys.h"
#include "engine/io/preferences.h"
#include "engine/motion/tween.h"
#include "engine/skeleton/armature_view.h"
#include "shell/audio_helper.h"
#include "shell/services.h"

SC_CLASS(GoldBehaviour, Component, goldPig, panelMask, balance, goldNum, AddEffect, textGold, textNum, audioEffect, audioDub,
         AddType, LevelId, AutoHideGold, ShowMask, CanRewardGold, actionComplete, ShowGoldPig)

namespace {

constexpr int kUsualCoins = 5, kCoinsOfExam = 20;
constexpr float kFlight = 0.5f, kSplash = 0.4f;

Waiting EndOf(ArmatureView& figure, const char* animation) {
    // Playback starts with the call itself; awaiting the result only waits out its length.
    figure.Play(animation, 1);
    return Seconds(figure.Duration(animation));
}

}  // namespace

int GoldBehaviour::CoinsFor(AddGoldType type) {
    int coins = type == AddGoldType::Game   ? LevelSession::Gold
                : type == AddGoldType::Exam ? Preferences::GetInt(UserDefaultKey::Credit_Achievement, kCoinsOfExam)
                                            : kUsualCoins;
    // An amount below 1 falls back to the usual one: a stored exam value of 0 gives 5, while no
    // stored value gives 20.
    return coins < 1 ? kUsualCoins : coins;
}

void GoldBehaviour::ShowGoldPig() {
    if (std::exchange(isShown, true)) return;
    // Must precede Earn, which raises the balance. With 110 coins of which 10 were credited
    // earlier, this shows 100, and the later call shows 110.
    ShowBalance(Earned);
    coins = Earned;
    // Coins passed in through Earned skip this, or they would be credited twice.
    if (CanRewardGold && coins == 0) {
        coins = CoinsFor(AddType);
        GoldService::getInstance().Earn(AddType, coins, LevelId);
    }
    Start(Show());
}

void GoldBehaviour::ShowBalance(int without) { textGold->text = std::to_string(Membership::Instance().Gold() - without); }

Task<> GoldBehaviour::Show() {
    panelMask->SetActive(ShowMask);
    co_await Seconds(0.3f);
    goldPig->object->SetActive(true);
    AudioHelper::PlayAudio(audioEffect, "gold/gold_1");
    co_await EndOf(*goldPig, "1");
    goldPig->Play("55", 0);
    if (coins > 0) co_await Reward();

    co_await Seconds(1);
    if (AutoHideGold) co_await EndOf(*goldPig, "14");
    else goldPig->Play("55", 0);
    panelMask->SetActive(false);
    // The action is taken out before it runs, so the field is already empty if the action comes
    // back to this panel.
    if (auto next = std::exchange(actionComplete, {})) next();
}

Task<> GoldBehaviour::Reward() {
    textNum->text = "+" + std::to_string(coins);
    AudioHelper::PlayAudio(audioEffect, "gold/gold_2");
    co_await EndOf(*goldPig, "2");

    goldPig->Play("5", 0);
    goldNum->SetActive(true);
    Tween::ScaleFrom(goldNum, Vec3(0.3f, 0.3f, 1), 0.3f);
    co_await AudioHelper::PlayAndWait(audioDub, "gold/gold_reward");

    Tween::MoveTo(goldNum, balance->Position(), kFlight);
    // The tween doesn't hold up the task; this equal wait keeps the award visible until it
    // arrives.
    co_await Seconds(kFlight);
    goldNum->SetActive(false);
    AddEffect->SetActive(true);
    AudioHelper::PlayAudio(audioEffect, "gold/gold_3");
    ShowBalance();
    GoldService::TellBalance();
    co_await Seconds(kSplash);
    AddEffect->SetActive(false);
}
