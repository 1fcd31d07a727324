#pragma once
#include "engine/ui/text.h"
#include "progress/child_service.h"

// The bonus for a new English level. It is due once lesson, book and assessment of the previous level are done, and
// claimed from the servers when the English main screen opens. Bonuses that can't be claimed stay due.
class LevelGoldService : public Object, public ChildService<LevelGoldService, AppType::Chinese> {
public:
    void AddReward(int levelId);
    void CheckReward();

private:
    std::string Key() const { return "UserDefault_Reward_" + UserId(); }
    std::vector<int> Due() const;
    void SetDue(const std::vector<int>& levels);
    Task<> Claim();

    TaskHandle claiming;
};

// Announces a bonus to the child. The new balance shows when it closes.
class LevelGoldBehaviour : public Component {
public:
    void ClickClose();
    void OnStart() override;

private:
    SC_PRIVATE;
    Ref<Text> textGold, textLevel;
};
