/*
 * Moves bodies about in a small scene, by hand or by a finger, and compares what they cause with
 * an expected text. Thing builds the bodies, the callbacks append to the inherited told, and
 * Told() is read once the steps have run in which the events should arrive. Reading it also
 * empties it, so each expectation covers just the time since the last one. In the dragging test
 * the passages build on each other: the fruit has to be home again before the next drag can pick
 * it up at (0, 0).
 */
#include <gtest/gtest.h>

#include "../engine/ui_fixture.h"
#include "engine/gfx/camera.h"
#include "engine/physics/body.h"
#include "ui/contacts/contact_events.h"
#include "ui/contacts/move_target.h"

namespace {

class ContactEvents : public OnCanvas {
protected:
    Camera* camera = nullptr;

    void SetUp() override {
        OnCanvas::SetUp();
        camera = NewObject("Camera")->Add<Camera>();
    }
    SceneObject* Thing(const char* name, Vec2 at, bool isTrigger = false, Dimension dimension = Dimension::Flat) {
        auto* thing = NewObject(name);
        thing->SetPosition(at);
        auto* collider = thing->Add<BoxCollider>();
        collider->isTrigger = isTrigger;
        collider->dimension = dimension;
        thing->Add<Body>();
        return thing;
    }
    // Drag leaves the finger down, so the release is sent here. A test that needs the finger to
    // stay down calls Drag itself.
    void DragWorld(Vec2 from, Vec2 to) {
        Drag(camera->WorldToScreen(from), camera->WorldToScreen(to));
        Do(What::PointerUp, camera->WorldToScreen(to));
    }
    // The text is kept as a pointer and must outlive the subscription, as a literal does. With
    // "2D+" and A meeting B, the callback adds "2D+ A-B;".
    auto Hear(const char* what) {
        return [this, what](SceneObject* sender, const UniversalEventArgs& args) {
            told += std::string(what) + " " + sender->name + "-" + args.target->name + ";";
        };
    }
};

TEST_F(ContactEvents, ReachEverySubscriber) {
    // An empty expectation means that no callback was added for that event: the loop listens to
    // the 2D collision's start but not its end, and to the 3D collision's end but not its start.
    struct {
        bool isTrigger;
        Dimension dimension;
        const char *in, *out;
    } cases[] = {{true, Dimension::Flat, "2D+ A-B;", "2D- A-B;"},
                 {true, Dimension::Solid, "3D+ A-B;", "3D- A-B;"},
                 {false, Dimension::Flat, "hit2D A-B;", ""},
                 {false, Dimension::Solid, "", "left A-B;"}};
    for (auto& c : cases) {
        auto* a = Thing("A", {0, 0}, c.isTrigger, c.dimension);
        auto* b = Thing("B", {3, 0}, false, c.dimension);
        // Only A gets the listeners, so A is the sender and B the target in each expected text.
        a->Add<UniversalTriggerListener>();
        a->Add<UniversalCollisionListener>();
        TriggerEventSystem::OnTriggerEnter2D.Add(Hear("2D+"));
        TriggerEventSystem::OnTriggerExit2D.Add(Hear("2D-"));
        TriggerEventSystem::OnTriggerEnter.Add(Hear("3D+"));
        TriggerEventSystem::OnTriggerExit.Add(Hear("3D-"));
        CollisionEventSystem::OnCollisionEnter2D.Add(Hear("hit2D"));
        CollisionEventSystem::OnCollisionExit.Add(Hear("left"));
        // One step with the two still apart, so that the contact begins with the move that
        // follows.
        Step();
        b->SetPosition({0.5f, 0});
        Step(2);
        EXPECT_EQ(Told(), c.in);
        b->SetPosition({3, 0});
        Step(2);
        EXPECT_EQ(Told(), c.out);
        DestroyNow(a);
        DestroyNow(b);
        // The next pass subscribes again. Callbacks left over from this one would then tell the
        // same event twice.
        EXPECT_TRUE(TriggerEventSystem::OnTriggerEnter2D.IsEmpty() && CollisionEventSystem::OnCollisionExit.IsEmpty());
    }
}

TEST_F(ContactEvents, WhatIsDraggedGoesToItsPlaceOrHome) {
    auto* place = Thing("Place", {3, 0}, true);
    auto* area = place->Add<MoveTargetObject>();
    area->triggerName = "Fruit";
    auto* fruit = Thing("FruitPear", {0, 0});
    auto* game = NewObject("Game")->Add<MoveTargetTouch>();
    game->MoveSpeed = game->MoveOriginSpeed = 0.1f;
    DragWorld({0, 0}, {1, 0});
    EXPECT_EQ(Vec2(fruit->Position()), Vec2()) << "nobody said that it may be dragged";
    EXPECT_EQ(area->messengerName, "CollisionTarget") << "others can listen too";
    bool isRight = true;
    game->Condition = [](SceneObject*) { return true; };
    game->MoveOriginCompleteCallback = [this](SceneObject* o) { told += o->name + " home;"; };
    game->MoveTargetCompleteCallback = [this](SceneObject* o, SceneObject* at) {
        told += o->name + " in " + at->name + ";";
    };

    // (2, 2) is too far from the place at (3, 0), so the fruit returns. The later drops at (2.6,
    // 0.1) do touch the place, and there the answer of CheckCorrect decides.
    DragWorld({0, 0}, {2, 2});
    Step(10);
    EXPECT_EQ(Told(), "FruitPear home;");
    EXPECT_EQ(Vec2(fruit->Position()), Vec2());
    DragWorld({0, 0}, {2.6f, 0.1f});
    Step(10);
    EXPECT_EQ(Told(), "FruitPear home;") << "nobody said that it is right";
    // Holds isRight by reference, so the passages below change the answer by setting the variable.
    game->CheckCorrect = [&](SceneObject*, SceneObject*) { return isRight; };
    // With IsCopy a clone goes to the place while the fruit itself stays at (0, 0).
    game->IsCopy = true;
    DragWorld({0, 0}, {2.6f, 0.1f});
    Step(10);
    EXPECT_EQ(Told(), "FruitPear(Clone) in Place;");
    EXPECT_EQ(Vec2(fruit->Position()), Vec2());
    EXPECT_EQ(Vec2(Find("FruitPear(Clone)")->Position()), Vec2(3, 0));

    isRight = game->IsCopy = false;
    game->AutoMoveToTarget = true;
    // No release yet: with AutoMoveToTarget the touch alone is judged, and a wrong one sends the
    // fruit home.
    Drag(camera->WorldToScreen({0, 0}), camera->WorldToScreen({2.6f, 0}));
    Step(10);
    EXPECT_EQ(Told(), "FruitPear home;") << "while the finger still holds it";
    Do(What::PointerUp, camera->WorldToScreen({2.6f, 0}));

    isRight = game->AutoMoveToTarget = false;
    DragWorld({0, 0}, {2.6f, 0.1f});
    Step(10);
    isRight = true;
    // The fruit touched the place in the drag before, and the answer is now yes. That old contact
    // must not count for a drop in empty space.
    DragWorld({0, 0}, {-2, -2});
    Step(10);
    EXPECT_EQ(Told(), "FruitPear home;FruitPear home;") << "it is right there, not anywhere";

    game->RotationTargetVector = [](SceneObject*, SceneObject*) { return Vec3(0, 0, 90); };
    // Turning takes far less time than moving, so after four steps the fruit has turned but is
    // still under way when the tap comes.
    game->RotateSpeed = 0.02f;
    game->MoveSpeed = 0.3f;
    DragWorld({0, 0}, {2.6f, 0.1f});
    Step(4);
    Tap(camera->WorldToScreen({-2, -2}));
    EXPECT_GT(fruit->Position().x, 2.5f) << "it follows no finger on its way, also when it has turned already";
    Step(20);
    EXPECT_EQ(Told(), "FruitPear in Place;");
    EXPECT_EQ(Vec2(fruit->Position()), Vec2(3, 0));
}

}  // namespace
