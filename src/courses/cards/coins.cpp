#include "courses/cards/coins.h"

#include "engine/scene/template.h"
#include "progress/rewards/gold_behaviour.h"

void GiveCoins(AddGoldType type, int itemId, Action next) {
    if (!GoldService::getInstance().CanRewardGold(type, itemId)) return next();
    auto* panel = Spawn("Prefabs/Gold/CanvasGold")->Need<GoldBehaviour>();
    panel->AddType = type;
    panel->LevelId = itemId;
    panel->actionComplete = [panel = Ref(panel), next = std::move(next)] {
        Destroy(panel->object);
        next();
    };
    panel->ShowGoldPig();
}
