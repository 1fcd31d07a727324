/*
 * Credits coins through the gold service and shows them on a spawned panel that destroys itself
 * before the caller goes on. `GiveCoins` credits before anything is shown.
 */
#include "courses/cards/coins.h"

#include "engine/scene/template.h"
#include "progress/rewards/gold_behaviour.h"

void GiveCoins(AddGoldType type, int itemId, Action next) { ShowCoins(EarnCoins(type, itemId), std::move(next)); }

int EarnCoins(AddGoldType type, int itemId) {
    auto& purse = GoldService::getInstance();
    // 0 means that no reward is due; `ShowCoins` then skips the panel and calls `next` at once.
    int coins = purse.CanRewardGold(type, itemId) ? GoldBehaviour::CoinsFor(type) : 0;
    if (coins > 0) purse.Earn(type, coins, itemId);
    return coins;
}

void ShowCoins(int coins, Action next) {
    if (coins < 1) return next();
    auto* panel = Spawn("Prefabs/Gold/CanvasGold")->Need<GoldBehaviour>();
    panel->Earned = coins;
    panel->actionComplete = [panel = Ref(panel), next = std::move(next)] {
        Destroy(panel->object);
        next();
    };
    panel->ShowGoldPig();
}
