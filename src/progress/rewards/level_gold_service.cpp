/*
 * Keeps a list of levels whose bonus is due and claims them one by one. The list lives in the
 * preferences as comma-separated text under the child's key; Due and SetDue convert it. Claim
 * removes a level once the server has answered, passes the balance to GoldService, and for one
 * level opens a panel that takes its values from the preferences.
 */
#include "progress/rewards/level_gold_service.h"

#include "base/preference_keys.h"
#include "engine/io/preferences.h"
#include "engine/scene/template.h"
#include "progress/rewards/gold_service.h"

SC_CLASS(LevelGoldService, Object, getInstance, DestoryInstance, AddReward, CheckReward)
SC_CLASS(LevelGoldBehaviour, Component, textGold, textLevel, ClickClose)

namespace {

constexpr int kAnnouncedLevel = 4;  // all other bonuses are credited silently
constexpr int kUsualBonus = 100;

}  // namespace

std::vector<int> LevelGoldService::Due() const {
    std::vector<int> levels;
    for (auto& part : Split(Preferences::GetText(Key()), ","))
        if (int64_t levelId = 0; ParseNumber(part, levelId) && levelId > 0) levels.push_back(int(levelId));
    return levels;
}
void LevelGoldService::SetDue(const std::vector<int>& levels) {
    std::vector<std::string> parts;
    for (int levelId : levels) parts.push_back(std::to_string(levelId));
    Preferences::SetText(Key(), Join(parts, ","));
    Preferences::Save();
}

void LevelGoldService::AddReward(int levelId) {
    auto due = Due();
    // A level is listed once, however often it is reported before the claim succeeds.
    if (std::find(due.begin(), due.end(), levelId) != due.end()) return;
    due.push_back(levelId);
    SetDue(due);
}

void LevelGoldService::CheckReward() {
    if (!claiming.IsRunning() && !Due().empty()) claiming = StartTask(*this, Claim());
}

Task<> LevelGoldService::Claim() {
    int announced = 0;
    bool isRicher = false;
    // Walks through the list as it was at the start; the stored one changes during the loop.
    for (int levelId : Due()) {
        // The key follows the current child, so going on after a change would edit another child's
        // list.
        if (!BelongsToCurrentChild()) co_return;
        auto reward = co_await GoldDal::AddGold("achievement", levelId);
        if (!reward.ok) continue;
        // Read again because a level may have been added during the wait: if 5 joins 3 and 4 while
        // 3 is claimed, this keeps 4 and 5.
        auto due = Due();
        std::erase(due, levelId);
        SetDue(due);
        // The claim is settled even without a balance, but then there is nothing new to show.
        if (!reward.balance || !BelongsToCurrentChild()) continue;
        GoldService::getInstance().TakeBalance(*reward.balance);
        isRicher = true;
        if (levelId == kAnnouncedLevel) announced = reward.num;
    }
    if (!isRicher) co_return;
    // Without the panel the new balance is told now; otherwise ClickClose tells it.
    if (!announced || currentAppType != AppType::English) co_return GoldService::TellBalance();
    // Both values must be stored before the panel is spawned, as its OnStart reads them.
    Preferences::SetInt(UserDefaultKey::LevelGold_LevelId, kAnnouncedLevel);
    Preferences::SetInt(UserDefaultKey::LevelGold_Gold, announced);
    Spawn("Prefabs/Gold/LevelGold");
}

void LevelGoldBehaviour::OnStart() {
    int coins = Preferences::GetInt(UserDefaultKey::LevelGold_Gold);
    textGold->text = std::to_string(coins ? coins : kUsualBonus);
    textLevel->text = "LV." + std::to_string(Preferences::GetInt(UserDefaultKey::LevelGold_LevelId));
}
void LevelGoldBehaviour::ClickClose() {
    GoldService::TellBalance();
    Destroy(object);
}
