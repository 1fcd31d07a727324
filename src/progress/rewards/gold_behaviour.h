#pragma once
#include "engine/audio/audio_source.h"
#include "engine/ui/text.h"
#include "progress/rewards/gold_service.h"

namespace engine {
class ArmatureView;
}

// A piggy bank gives the child the coins for something of the English course: a lesson, a song, a painting. They count from
// the start, however early a child leaves.
//
//   auto* panel = Spawn("Prefabs/Gold/CanvasGold")->Need<GoldBehaviour>();
//   panel->AddType = AddGoldType::Song;
//   panel->LevelId = songId;
//   panel->actionComplete = WhileHere([this] { … });
//   panel->ShowGoldPig();
class GoldBehaviour : public Component {
public:
    // What the template says holds for what isn't set.
    AddGoldType AddType = AddGoldType::Exam;
    int LevelId = 0;
    bool AutoHideGold = true;   // the piggy bank runs away before `actionComplete`, else it stays
    bool ShowMask = true;       // darkens what lies behind
    bool CanRewardGold = true;  // false: shows the balance alone
    int Earned = 0;             // coins that the child has got already, and sees now; 0: it gets them here
    Action actionComplete;

    void ShowGoldPig();  // once

    // What the kind of award is worth now.
    static int CoinsFor(AddGoldType type);

private:
    SC_PRIVATE;
    Task<> Show();
    Task<> Reward();
    void ShowBalance(int without = 0);

    Ref<ArmatureView> goldPig;    // "1" comes, "55" waits, "2" gives a coin, "5" is glad, "14" leaves
    Ref<SceneObject> panelMask, balance, goldNum, AddEffect;  // the balance; the award, which flies there; its splash
    Ref<Text> textGold, textNum;
    Ref<AudioSource> audioEffect, audioDub;
    bool isShown = false;
    int coins = 0;  // of this award
};
