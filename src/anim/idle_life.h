#pragma once
#include "engine/prelude.h"

namespace engine {
class ArmatureView;
class AudioClip;
}

// Background figures that do something now and then, while their page of the main screen is shown.

// Plays its first animation, and then loops the second.
class BgAnimLoop : public Component {
public:
    void OnStart() override;

private:
    Task<> Appear();
};

// Waits for a random time, then lets its class act, again and again.
class IdleActor : public Component {
public:
    Ref<ArmatureView> thisdb;
    bool isplay = false;
    float curtime = 0, randNum = 0;  // seconds waited, and to wait
    int page = 0;                    // its own page; the preference "maincurrpage" holds the one shown

    void OnStart() override;
    void OnFrame() override;

protected:
    virtual void Act() = 0;
    void Rest();  // until it acts again
};

// Plays an animation once.
class DbAutoPlay : public IdleActor {
public:
    bool isloop = false;  // `snum` loops between its acts
    std::string pnum;     // animation of the act
    std::string snum;     // animation between acts
    bool isone = false;   // keeps the last pose of the act

    void machineDbAnimationEventHandler(const std::string& completed);
    void OnStart() override;

private:
    void Act() override;
};

// Walks from one marker to another, and jumps back to the first.
class DbAutoPlayMove : public IdleActor {
public:
    bool isaplhe = false;  // visible only while it walks
    bool isrand = false;
    float timeed = 0;      // seconds for a walk
    Ref<SceneObject> startP, endP;

    void TweenOncomplete(const std::string& param);
    void OnStart() override;

private:
    void Act() override;
    void Fade(float alpha);
};

// The voices with which an English game begins.
class EnterClipManager : public Component {
public:
    std::vector<Shared<AudioClip>> clips{nullptr};
    static Ref<EnterClipManager> ProxyFace;  // of the scene, if it has one

    void OnWake() override { ProxyFace = this; }
    void OnDestroy() override;
};
