/*
 * Plays the collecting of won coins, from the large coin to the purse's goodbye. Show finds or
 * creates a collector and StartCounter restarts it; Collect waits for a tap or the timeout and
 * passes the coins to the pool. The pool's landings drive Count, and its end event starts Thank,
 * which destroys the collector and then runs the caller's action.
 */
#include "progress/rewards/gold_collect_animation.h"

#include "engine/gfx/screen.h"
#include "engine/io/preferences.h"
#include "engine/motion/tween.h"
#include "engine/scene/template.h"
#include "engine/skeleton/armature_view.h"
#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "shell/audio_helper.h"
#include "shell/scene_pause.h"

SC_CLASS(GoldCollectAnimation, Component, coin, gold, button, finger, bg, counter, pool, player, effects, disappearTime, coinCount, OnClick)

namespace {

constexpr char kTemplate[] = "Prefabs/HappyTown/GoldCollecter";
constexpr float kPurseBelow = 420;  // where the purse comes from and leaves to, in UI units
constexpr float kNarrow = 1.76f;    // screen ratio, width by height, below which the coin is smaller
constexpr float kScaleWhenNarrow = 0.8f;

Waiting EndOf(ArmatureView& figure, const char* animation) {
    figure.Play(animation, 1);
    return Seconds(figure.Duration(animation));
}

}  // namespace

void GoldCollectAnimation::Show(int coins, Action sender, bool showCanvas) {
    if (coins < 1) {
        if (sender) sender();
        return;
    }
    ScenePause::GoOn();
    auto* shown = FindComponent<GoldCollectAnimation>();
    if (!shown) {
        auto* made = Spawn(kTemplate);
        made->name = "GoldCollecter";
        shown = made->Need<GoldCollectAnimation>();
    }
    shown->bg->SetActive(showCanvas);
    // Must be set before StartCounter, whose task uses it for the pool and the counter.
    shown->coinCount = coins;
    shown->StartCounter(std::move(sender));
}

void GoldCollectAnimation::OnWake() {
    // Taken before any move: each run places the purse relative to this point, so repeated runs
    // don't make it drift.
    purseHome = gold->object->LocalPosition();
    // A 16:9 screen (about 1.78) keeps the full size; a 4:3 screen (about 1.33) gets the smaller
    // coin.
    if (Screen::Aspect() < kNarrow) button->object->SetLocalScale(kScaleWhenNarrow);
}

void GoldCollectAnimation::StartCounter(Action sender) {
    StopAllTasks();  // more coins may arrive while others are still flying
    Tween::StopAll(gold->object);
    // An interrupted run may have hidden the coin and disabled the button already, so both are
    // restored here.
    coin->object->SetActive(true);
    button->SetEnabled(true);
    isTapped = false;
    whenCollected = std::move(sender);
    Start(Collect());
}

Task<> GoldCollectAnimation::Collect() {
    gold->object->SetLocalPosition(purseHome - Vec3(0, kPurseBelow, 0));
    AudioHelper::PlayAudio(effects, "HappyTown/appear");
    co_await EndOf(*coin, "1");

    finger->SetActive(!Preferences::Has(USER_DEFAULT_CLICK));
    coin->Play("11", 0);
    // The flag is polled once a frame. A tap during the appearance is kept, as only StartCounter
    // clears the flag, and then this wait ends at once.
    for (double end = Time::Now() + disappearTime; !isTapped && Time::Now() < end;) co_await NextFrame();
    Preferences::SetInt(USER_DEFAULT_CLICK, 1);
    finger->SetActive(false);
    button->SetEnabled(false);

    Tween::MoveLocalTo(gold->object, purseHome, 0.5);
    co_await EndOf(*coin, "22");
    coin->object->SetActive(false);
    AudioHelper::PlayAudio(effects, "HappyTown/throw");
    // A reused collector would otherwise count each landing once for every earlier run.
    pool->landed.RemoveAll();
    pool->landed.Add(this, &GoldCollectAnimation::Count);
    // Bound before the throw, so that the end of this batch finds its action.
    pool->BindEndEvent(WhileHere([this] { Start(Thank()); }));
    pool->AddCoin(coinCount);
}

// Only a few of many coins are seen to fly: each stands for its share.
void GoldCollectAnimation::Count(int landed) {
    int thrown = std::min(coinCount, pool->most);
    // Multiplying first keeps the shares whole and the last one exact: 10 coins shown as 4 count
    // up 2, 5, 7, 10. Show lets no amount below 1 through, so the divisor is at least 1 with a
    // positive `most`.
    counter->text = std::to_string(coinCount * landed / thrown);
    gold->Play("2", 1);
    AudioHelper::PlayAudio(effects, "HappyTown/coin");
    // The voice follows the number of coins seen to fly, not the number won: 10 coins shown as 4
    // play "coins_4".
    if (landed == 1) AudioHelper::PlayAudio(player, "HappyTown/coins_" + std::to_string(thrown));
}

Task<> GoldCollectAnimation::Thank() {
    co_await EndOf(*gold, "7");
    Tween::MoveLocalTo(gold->object, purseHome - Vec3(0, kPurseBelow, 0), gold->Duration("8"));  // together with the counter
    co_await EndOf(*gold, "8");
    // Moved into a local first, since the action has to outlive the collector that held it.
    auto next = std::exchange(whenCollected, {});
    Destroy(object);
    if (next) next();
}
