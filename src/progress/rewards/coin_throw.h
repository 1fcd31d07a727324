#pragma once
#include "engine/prelude.h"
#include "engine/scene/template.h"

// Throws coins from one place of the screen to another, one after another, each in an arc:
//
//   pool->BindEndEvent([=] { … });
//   pool->AddCoin(10);
class ObliqueThrowPool : public Component {
public:
    Ref<SceneObject> from, to;
    Shared<Template> coin;    // has a `PhysicsObliqueThrow`
    int most = 4;             // coins in the air per call, however many were earned
    float interval = 0.22f;   // seconds between them
    float height = 220;       // of the arc, in UI units, over the higher end

    Event<int> landed;        // how many have landed, from 1

    void AddCoin(int count);
    void BindEndEvent(Action sender) { end = std::move(sender); }  // a moment after the last one has landed

private:
    SC_PRIVATE;
    Task<> Throw(int count);
    void CollectItem();

    Action end;
    int flying = 0, collected = 0;
};

// A coin in the air. It is destroyed when it lands.
class PhysicsObliqueThrow : public Component {
public:
    float seconds = 1;

    void Fly(std::vector<Vec3> way, Action collect);
    void OnFrame() override;
};
