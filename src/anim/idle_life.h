#pragma once
#include "engine/prelude.h"

namespace engine {
class ArmatureView;
class AudioClip;
}

// Figures of the background that do something now and then, while their page of the main screen is the one shown.

// Appears, and then goes on in a loop.
class BgAnimLoop : public Component {
public:
    void OnStart() override;

private:
    Task<> Appear();
};

// Waits for a while, a different one each time, and then begins what its class does.
class IdleActor : public Component {
public:
    Ref<ArmatureView> thisdb;
    bool isplay = false;
    float curtime = 0, randNum = 0;  // seconds waited, and to wait
    int page = 0;                    // where it acts; the preference "maincurrpage" holds the one shown

    void OnStart() override;
    void OnFrame() override;

protected:
    virtual void Act() = 0;
    void Rest();  // until the next time
};

// Plays an animation once.
class DbAutoPlay : public IdleActor {
public:
    bool isloop = false;  // stands in a loop meanwhile
    std::string pnum;     // what it does
    std::string snum;     // how it stands
    bool isone = false;   // stays as it ended

    void machineDbAnimationEventHandler(const std::string& completed);
    void OnStart() override;

private:
    void Act() override;
};

// Walks from one marker to another, and is back at the first.
class DbAutoPlayMove : public IdleActor {
public:
    bool isaplhe = false;  // to be seen only while it walks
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
