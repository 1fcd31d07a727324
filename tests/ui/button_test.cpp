#include <gtest/gtest.h>

#include "../engine/ui_fixture.h"
#include "engine/gfx/camera.h"
#include "engine/gfx/sprite_view.h"
#include "engine/physics/collider.h"
#include "engine/scene/template.h"
#include "ui/boxes/message_box.h"
#include "ui/buttons/ns_button.h"
#include "ui/buttons/rayer_button.h"
#include "ui/buttons/trigger_button.h"
#include "ui/buttons/widgets.h"

namespace {

// Things of the world under a camera; a finger in pixels.
class WorldButtons : public OnCanvas {
protected:
    Camera* camera = nullptr;

    void SetUp() override {
        OnCanvas::SetUp();
        auto* eye = NewObject("Camera");
        eye->tag = "MainCamera";
        camera = eye->Add<Camera>();
    }
    SceneObject* Thing(const char* name, Vec2 at, Dimension dimension = Dimension::Flat) {
        auto* thing = NewObject(name);
        thing->SetPosition(at);
        thing->Add<BoxCollider>()->dimension = dimension;
        return thing;
    }
    void TapWorld(Vec2 at) { Tap(camera->WorldToScreen(at)); }
    Action Tell(const char* text) {
        return [this, text] { told += text; };
    }
};

TEST_F(WorldButtons, IgnoreAClickTooSoonAfterTheLast) {
    auto* thing = Thing("Answer", {1, 1}, Dimension::Solid);
    TriggerButton button("Answer");
    button.AddClickListener(Tell("old;"));
    button.AddStaticClickListener(Tell("click;"));
    Step();
    TapWorld({1, 1});
    Step(6);
    TapWorld({1, 1});
    EXPECT_EQ(Told(), "click;");
    Step(10);
    TapWorld({1, 1});
    EXPECT_EQ(Told(), "click;");
    Step(20);

    button->scaleAnim = true;
    Do(What::PointerDown, camera->WorldToScreen({1, 1}));
    EXPECT_FLOAT_EQ(thing->LocalScale().x, 0.98f);
    button->Interactable = false;
    Do(What::PointerUp, camera->WorldToScreen({1, 1}));
    EXPECT_FLOAT_EQ(thing->LocalScale().x, 1);
    TapWorld({1, 1});
    EXPECT_EQ(Told(), "");

    TriggerButton missing("Nobody");
    missing.AddClickListener(Tell("?"));
    EXPECT_FALSE(missing);
    TriggerButton flat(Thing("Flat", {-1, 1}));
    flat.AddClickListener(Tell("?"));
    Step();
    TapWorld({-1, 1});
    EXPECT_EQ(Told(), "") << "its collider is of the other kind";
}

TEST_F(WorldButtons, MadeByCodeMayBeDisposedOfByTheirOwnListener) {
    auto* first = NSButton::Create("first");
    auto* second = NSButton::Create("second");
    first->Update();  // not linked yet
    first->LinkToSceneObject(NewObject("A"));
    second->LinkToSceneObject(Thing("B", {2, 0}));
    TapWorld({0, 0});  // nobody listens
    first->AddClickDownEvent([=, this] {
        told += "first;";
        first->Dispose();
        second->Dispose();
    });
    first->AddClickDownEvent(Tell("also;"));
    second->AddClickDownEvent(Tell("second;"));
    TapWorld({2, 0});
    EXPECT_EQ(Told(), "second;");
    TapWorld({0, 0});
    EXPECT_EQ(Told(), "first;also;");
    TapWorld({0, 0});
    TapWorld({2, 0});
    EXPECT_EQ(Told(), "");
}

TEST_F(WorldButtons, OfCodeAreAsLargeAsTheirPicture) {
    for (auto type : {Collider2DType::box, Collider2DType::circle, Collider2DType::polygon}) {
        auto* thing = NewObject("Wide");
        thing->Add<SpriteView>()->sprite = Make<Sprite>(Make<Texture>(400, 100));
        auto* button = NSButton::Create("wide");
        button->LinkToSceneObject(thing, type);
        button->AddClickDownEvent(Tell("wide;"));
        TapWorld({1.8f, 0});
        TapWorld({2.2f, 0});
        EXPECT_EQ(Told(), "wide;") << int(type);
        button->Dispose();
        DestroyNow(thing);
    }
}

TEST_F(WorldButtons, ShakeTheirHeadsAtWrongAnswers) {
    auto* wrong = NSButton::Create("wrong", NSButton::Status::False);
    auto* thing = Thing("A", {1, 0});
    wrong->LinkToSceneObject(thing);
    wrong->AddErrorEvent(Tell("no;"));
    wrong->AddClickDownEvent(Tell("yes;"));
    TapWorld({1, 0});
    float least = 1, most = 1;
    for (int i = 0; i < 20; ++i) {
        Step();
        least = std::min(least, thing->Position().x);
        most = std::max(most, thing->Position().x);
    }
    EXPECT_NEAR(least, 0.9f, 0.01f);
    EXPECT_NEAR(most, 1.1f, 0.01f);
    TapWorld({1, 0});
    EXPECT_EQ(Told(), "no;") << "not before it has come to rest";
    Step(10);
    EXPECT_FLOAT_EQ(thing->Position().x, 1);
    TapWorld({1, 0});
    EXPECT_EQ(Told(), "no;");
}

TEST_F(WorldButtons, FoundByARayRestAfterAPress) {
    auto* button = Thing("Card", {0, 1})->Add<RayerButton>();
    button->delay_Invoke = 1;
    button->addOnClickEventListener(Tell("press;"));
    Step();
    TapWorld({0, 1});
    Step(30);
    TapWorld({0, 1});
    EXPECT_EQ(Told(), "press;");
    Step(40);
    TapWorld({0, 1});
    EXPECT_EQ(Told(), "press;");
    TapWorld({3, 3});
    EXPECT_EQ(Told(), "");
}

TEST_F(WorldButtons, BehindABoxAreOutOfReach) {
    auto* button = NSButton::Create("Star");
    button->LinkToSceneObject(Thing("Star", {0, 0}));
    button->AddClickDownEvent(Tell("star;"));
    auto* box = Element("Box", camera->WorldToScreen({0, 0}), {60, 60});
    TapWorld({0, 0});
    EXPECT_EQ(Told(), "");
    DestroyNow(box);
    TapWorld({0, 0});
    EXPECT_EQ(Told(), "star;");

    Find("Star")->Add<SpriteView>();
    auto* meadow = NewObject("Meadow")->Add<Canvas>();
    meadow->kind = CanvasKind::Camera;
    NewObject("Grass", meadow->object)->Add<Image>()->object->SetRect({.size = {600, 600}});
    for (int order : {-1, 1}) {
        meadow->sortingOrder = order;
        Step(30);
        TapWorld({0, 0});
        EXPECT_EQ(Told(), order < 0 ? "star;" : "") << "a canvas may be the background";
    }
}

TEST_F(WorldButtons, OfPicturesKnowTheSideOfThePointer) {
    auto* picture = NewObject("Picture");
    picture->Add<SpriteView>()->sprite = Make<Sprite>(Make<Texture>(200, 100));
    auto* listener = SpriteEventListener::Get(picture);
    listener->onClick.Add([this](SceneObject* o) { told += o->name + ";"; });
    Step();
    struct {
        Vec2 at;
        TouchPointType side, height;
        const char* told;
    } cases[] = {{{0, 0.2f}, TouchPointType::Right, TouchPointType::Up, "Picture;"},
                 {{-0.9f, -0.4f}, TouchPointType::Left, TouchPointType::Down, "Picture;"},
                 {{1.1f, 0}, TouchPointType::None, TouchPointType::None, ""}};
    for (auto& c : cases) {
        TapWorld(c.at);
        EXPECT_EQ(listener->RightOrLeft(), c.side);
        EXPECT_EQ(listener->UpOrDown(), c.height);
        EXPECT_EQ(Told(), c.told);
    }
}

TEST_F(WorldButtons, OnCanvasesLockOrSlide) {
    auto* locked = Element("Locked", {200, 200}, {100, 100})->Add<MButton>();
    locked->onClick.Add(Tell("tap;"));
    Step();
    Tap({200, 200});
    Step(240);
    Tap({200, 200});
    EXPECT_EQ(Told(), "tap;");
    Step(15);
    Tap({200, 200});
    EXPECT_EQ(Told(), "tap;");

    auto* switched = Element("Switch", {600, 200}, {100, 50})->Add<SwitchButton>();
    switched->imageSelect = Element("Knob", {568, 200}, {40, 40}, switched->object);
    switched->ValueChange = [this](bool isOn) { told += isOn ? "on;" : "off;"; };
    switched->OnClickButton();
    EXPECT_EQ(Told(), "off;");
    Step(30);
    EXPECT_FLOAT_EQ(switched->imageSelect->LocalPosition().x, 32);
    switched->AlertMsg = "sure?";
    switched->OnClickButton();
    EXPECT_FALSE(switched->IsOn()) << "nobody could be asked";
    auto* box = Spawn("ui/SpellPanelMessage", canvas->object)->Get<MessageBoxBehaviour>();
    switched->OnClickButton();
    box->OnClickCancel();
    EXPECT_FALSE(switched->IsOn());
    switched->OnClickButton();
    box->OnClickConfirm();
    EXPECT_EQ(Told(), "on;");
}

}  // namespace
