#pragma once
#include "engine/audio/audio_source.h"
#include "engine/ui/text.h"
#include "progress/rewards/gold_service.h"

namespace engine {
class ArmatureView;
}

// A piggy bank gives the child the coins for something in the English course: a lesson, a song, a painting. They are
// credited at the start, however early a child leaves.
//
//   auto* panel = Spawn("Prefabs/Gold/CanvasGold")->Need<GoldBehaviour>();
//   panel->AddType = AddGoldType::Song;
//   panel->LevelId = songId;
//   panel->actionComplete = WhileHere([this] { … });
//   panel->ShowGoldPig();
class GoldBehaviour : public Component {
public:
    // Fields that aren't set keep the template's values.
    AddGoldType AddType = AddGoldType::Exam;
    int LevelId = 0;
    bool AutoHideGold = true;   // the piggy bank runs away before `actionComplete`; false: it stays
    bool ShowMask = true;       // darkens the screen behind
    bool CanRewardGold = true;  // false: only shows the balance
    int Earned = 0;             // coins that were already credited and are only shown here; 0: they are credited here
    Action actionComplete;

    void ShowGoldPig();  // only the first call counts

    // The current value of that kind of award.
    static int CoinsFor(AddGoldType type);

private:
    SC_PRIVATE;
    Task<> Show();
    Task<> Reward();
    void ShowBalance(int without = 0);

    Ref<ArmatureView> goldPig;    // "1" comes, "55" waits, "2" gives a coin, "5" is happy, "14" leaves
    Ref<SceneObject> panelMask, balance, goldNum, AddEffect;  // `goldNum` is the award, which flies to the balance; `AddEffect` its splash
    Ref<Text> textGold, textNum;
    Ref<AudioSource> audioEffect, audioDub;
    bool isShown = false;
    int coins = 0;  // of this award
};
