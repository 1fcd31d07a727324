#pragma once
#include "engine/motion/keyframe_player.h"
#include "engine/prelude.h"

// Animates a panel of a main screen that has one panel for each category: something sails, hops or swims to and fro, and
// the panel's animations start one after another. Rests while another category is shown.
class MainAnim : public Component {
public:
    int animaCategory = 0;  // what moves here: 1 a boat, 2 a rabbit, 3 two fish, 4 two ships
    int curCategory = 0;    // the category that is shown; set by the screen

    std::vector<Ref<KeyframePlayer>> arrAnimator;  // they wait for their parameter "playing"
    Ref<SceneObject> boatTransform, rabbitTansform, fish1Transform, fish2Transform, ship1Transform, ship2Transform;

    void OnFrame() override;

private:
    struct Walker {
        int category;
        Ref<SceneObject> MainAnim::* piece;
        float speed;              // world units a second
        float leftEnd, rightEnd;  // local
        bool looksLeft;           // whether it is drawn looking left
        int pause;                // frames, at each end
    };
    static const Walker kWalkers[5];
    struct Way {
        bool goesRight;
        int wait = 0;
    };

    void StartNext();
    void Walk(const Walker& walker, Way& way);
    void Swim();

    Way ways[5] = {{false}, {false}, {false}, {true}, {true}};
    int animatorIndex = 0, time = 0;  // frames since the last animation began
    bool fish2FinishRotate = false;
};
