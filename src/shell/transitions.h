#pragma once
#include "engine/motion/keyframe_player.h"
#include "engine/skeleton/armature_view.h"
#include "shell/transition.h"

// ---------- Transitions that play the states of a keyframe controller: "1" and "2" cover the screen, "3" leaves

class PlayedTransition : public TransitionBehaviour {
protected:
    SC_PRIVATE;
    struct Manner {
        const char* player;      // the child with the player; null: the screen itself
        bool usesNumber;         // the controller's parameter "animId" says which state comes next
        bool goesOnByItself;     // from "1" to "2" without being told
        float pause;             // seconds between the end of "2" and the change of scenes
        std::string (*sound)(const SceneObject& screen);
    };
    explicit PlayedTransition(const Manner& manner) : manner(manner) {}

    void TransitionInit() override;
    void UpdateTransition() override;
    void Leave() override { Go(3); }
    void Go(int state);

    Ref<KeyframePlayer> animator;

private:
    const Manner& manner;
    static const Manner kLesson, kLevel, kNumbered;
    friend class TransitionLesson;
    friend class TransitionLevel;
    friend class TransitionEnglish;
};
class TransitionLesson : public PlayedTransition {
public:
    TransitionLesson() : PlayedTransition(kLesson) {}
};
class TransitionLevel : public PlayedTransition {
public:
    TransitionLevel() : PlayedTransition(kLevel) {}
};
class TransitionEnglish : public PlayedTransition {
public:
    TransitionEnglish() : PlayedTransition(kNumbered) {}
};
using TransitionCard = TransitionEnglish;

// ---------- Transitions with movements of their own

// A picture slides over the screen, with an animation on it.
class Transition1 : public TransitionBehaviour {
public:
    void TweenOncomplete(const std::string& what);

private:
    SC_PRIVATE;
    void TransitionInit() override;
    void Leave() override;
    Ref<KeyframePlayer> animator;
    Ref<SceneObject> imgTransition;
};

// Two figures fly in, circle while they wait, and fly away.
class TransitionGame : public TransitionBehaviour {
public:
    void TweenOncomplete(const std::string& what);

private:
    SC_PRIVATE;
    void TransitionInit() override;
    void Leave() override;
    void Circle(SceneObject* figure, Vec3 home, float seconds) const;

    Ref<SceneObject> vom, zorp;
    Ref<SceneObject> sky;  // covers the old scene behind them
    Vec3 vomBeginPosition, zorpBeginPosition;
    float offset = 0;
};

// An armature whose animation "1" covers the screen, "2" repeats, and "3" leaves.
class TransitionMath : public TransitionBehaviour {
    SC_PRIVATE;
    void TransitionInit() override;
    void Leave() override { armatureAnim->Play("3"); }
    Ref<ArmatureView> armatureAnim;
};
