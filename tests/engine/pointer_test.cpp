/*
 * Feeds presses, moves and releases to the input and checks which button, element or collider
 * hears of them. A tap goes from the input through a step of the world to the hit test, which
 * looks for the front-most thing, and from there to that thing and its parents. The listeners
 * append to one string that is compared and emptied after each part. Time matters throughout: two
 * taps that follow each other quickly are a double tap and obey rules of their own, so tests that
 * want separate taps first let some steps pass.
 */
#include "engine/gfx/camera.h"
#include "engine/input/event_system.h"
#include "engine/physics/collider.h"
#include "engine/ui/button.h"
#include "engine/ui/range.h"
#include "engine/ui/scroll_view.h"
#include "ui_fixture.h"

namespace {

class Pointer : public OnCanvas {
protected:
    // The button is 100 by 100 around the given place and adds its name to the shared string when
    // clicked. The name is kept as a pointer, so it has to outlive the button, as a literal does.
    Button* NewButton(const char* name, Vec2 at, SceneObject* parent = nullptr) {
        auto* button = Element(name, at, {100, 100}, parent)->Add<Button>();
        button->onClick.Add([this, name] { told += name; });
        return button;
    }
    // Waits until a tap can't be the second half of a double tap any more.
    static void TapAnew(Vec2 at) {
        Step(31);
        Tap(at);
    }
};

TEST_F(Pointer, EveryEdgeIsSeenInExactlyOneStep) {
    std::string seen;
    // All four events wait before the first step. A press and its release may share a step, which
    // then shows both edges but no held pointer; the second press has to wait for the next step.
    for (auto what : {What::PointerDown, What::PointerUp, What::PointerDown, What::PointerUp}) Input::Feed({what, {5, 5}});
    for (int i = 0; i < 3; ++i) {
        Step();
        seen += Input::PointerWentDown() ? "d" : "-";
        seen += Input::PointerIsHeld() ? "h" : "-";
        seen += Input::PointerWentUp() ? "u " : "- ";
    }
    EXPECT_EQ(seen, "d-u d-u --- ") << "two taps that came at once are two taps";
}

TEST_F(Pointer, TheFrontMostElementThatCatchesTapsIsHit) {
    auto* back = NewButton("back ", {300, 300});
    auto* front = NewButton("front ", {340, 300});
    TapAnew({320, 300});
    EXPECT_EQ(Told(), "front ");
    // The two buttons overlap from x = 290 to 350. What doesn't catch taps is looked through, and
    // the one behind gets them.
    front->Get<Image>()->catchesTaps = false;
    TapAnew({320, 300});
    EXPECT_EQ(Told(), "back ");
    front->Get<Image>()->catchesTaps = true;
    front->object->Add<CanvasGroup>()->blocksRays = false;
    TapAnew({320, 300});
    EXPECT_EQ(Told(), "back ");
    Destroy(front->Get<CanvasGroup>());
    back->object->Add<Canvas>()->sortsItself = true;
    back->Get<Canvas>()->sortingOrder = 1;
    TapAnew({320, 300});
    EXPECT_EQ(Told(), "back ") << "an inner canvas has its own place in the order";
    // With its canvas closed to input, the button in front in the order is passed over too.
    back->Get<Canvas>()->takesInput = false;
    TapAnew({320, 300});
    EXPECT_EQ(Told(), "front ");
    EXPECT_TRUE(HitsUiOf(*canvas, {320, 300}));
    EXPECT_FALSE(HitsUiOf(*canvas, {620, 300}));
}

TEST_F(Pointer, WhatIsClippedAwayCatchesNothing) {
    auto* window = Element("Window", {300, 300}, {100, 100});
    window->Add<ClipArea>();
    auto* button = NewButton("b", {380, 300}, window);
    // The button spans 330 to 430 but the window ends at 350. A place to tap must therefore be
    // sought in the strip that can be seen, where 345 hits and 390 doesn't.
    EXPECT_EQ(WhereToTap(*button->object)->y, 300);
    Tap({345, 300});
    Tap({390, 300});
    EXPECT_EQ(Told(), "b");
    window->SetLocalAngles({0, 0, 45});
    button->object->SetPosition({300, 300});
    button->object->SetAngles({});
    // The sides of the turned area lie 50 from its middle along the diagonal, while this point
    // lies about 64 away, though still inside the button.
    Tap({345, 345});
    EXPECT_EQ(Told(), "") << "the corner of the upright button lies outside of the turned area";

    auto* camera = NewObject("Camera")->Add<Camera>();
    auto* page = NewObject("Page");
    page->SetRect({.size = {2, 2}});
    page->Add<ClipArea>();
    auto* card = NewObject("Card", page);
    card->SetSize({2, 2});
    card->SetLocalPosition({1, 0});
    card->Add<BoxCollider>()->size = {2, 2};
    // The page shows x from -1 to 1 and the card reaches from 0 to 2, so 0.5 hits it and 1.5 is
    // cut off.
    EXPECT_EQ(HitAt(camera->WorldToScreen({0.5f, 0})).object, card);
    EXPECT_FALSE(HitAt(camera->WorldToScreen({1.5f, 0}))) << "things in the world too";
}

TEST_F(Pointer, AClickNeedsTheReleaseOverThePressedThing) {
    auto* button = NewButton("b", {300, 300});
    NewButton("c", {500, 300});
    Do(What::PointerDown, {300, 300});
    EXPECT_FLOAT_EQ(button->object->LocalScale().x, 0.94f);
    Do(What::PointerMove, {500, 300});
    EXPECT_FLOAT_EQ(button->object->LocalScale().x, 1);
    Do(What::PointerUp, {500, 300});
    EXPECT_EQ(Told(), "");
    // This is 49 from the middle on both axes. Pressed, the button reaches only 47, so the hit
    // must be judged by its full size.
    Tap({349, 251});
    EXPECT_EQ(Told(), "b") << "the corner counts, though the button shrinks away from it";
    button->interactable = false;
    Tap({300, 300});
    EXPECT_EQ(Told(), "");
}

// The card reaches from 250 to 350. A slip of 25 along the list or a little way past the edge
// still clicks, a swipe of 80 scrolls instead, and a release outside of the window clicks nothing.
TEST_F(Pointer, ASmallFingerMaySlipWhileItTaps) {
    auto* list = Element("List", {300, 300}, {400, 200});
    auto* row = Element("Row", {500, 300}, {800, 200}, list);
    auto* scroll = list->Add<ScrollView>();
    scroll->content = row;
    scroll->horizontal = true;
    auto* card = NewButton("card", {300, 300}, row)->object;
    NewButton("corner", {50, 50});
    struct {
        const char* what;
        Vec2 from, to;
        const char* told;
        bool isScrolled;
    } cases[] = {{"along the list", {300, 300}, {275, 300}, "card", false},
                 {"off the edge", {345, 300}, {365, 310}, "card", false},
                 {"a swipe", {300, 300}, {220, 300}, "", true},
                 {"at the window's corner", {5, 5}, {15, 5}, "corner", false},
                 {"lifted outside of the window", {5, 5}, {-1, -1}, "", false}};
    for (auto& c : cases) {
        SCOPED_TRACE(c.what);
        scroll->SetHorizontalPosition(0);
        Drag(c.from, c.to, 3);
        // Asked before the release, while the finger is still down.
        EXPECT_EQ(scroll->IsDragged(), c.isScrolled);
        Do(What::PointerUp, c.to);
        EXPECT_EQ(Told(), c.told);
    }
    scroll->SetHorizontalPosition(0);
    for (bool isCovered : {false, true}) {
        card->SetPosition({300, 300});
        Do(What::PointerDown, {300, 300});
        // The card now begins at 370 and no longer lies under the finger at 300. The click still
        // counts, unless something else has come to lie there.
        card->SetPosition({420, 300});
        auto* box = isCovered ? Element("Box", {400, 300}, {800, 600}) : nullptr;
        Do(What::PointerUp, {300, 300});
        EXPECT_EQ(Told(), isCovered ? "" : "card") << "it moved on below the finger";
        if (box) Destroy(box);
    }
}

TEST_F(Pointer, TheSecondTapOfADoubleTapIgnoresWhatTheFirstOneRevealed) {
    NewButton("below ", {300, 300});
    auto* box = NewButton("box ", {300, 300});
    box->onClick.Add([&] { Destroy(box->object); });
    auto* opener = NewButton("opener ", {600, 300});
    opener->onClick.Add([&] { NewButton("box ", {600, 300}); });
    struct {
        const char *first, *second;
        Vec2 place;
    } cases[] = {{"box ", "below ", {300, 300}}, {"opener ", "box ", {600, 300}}};
    for (auto& [first, second, place] : cases) {
        SCOPED_TRACE(first);
        Tap(place);
        // 24 steps still lie within the time of a double tap, while the 31 of a fresh tap lie
        // beyond it.
        Step(24);
        // The first tap has removed the box or opened a new one, so the second, a little beside
        // it, falls on something that wasn't there to be tapped before. It is dropped.
        Tap(place + Vec2(5, 0));
        EXPECT_EQ(Told(), first) << "slow as a small child may be";
        // The change has already happened, so both taps of this pair meet the same button and both
        // count.
        TapAnew(place);
        Tap(place);
        EXPECT_EQ(Told(), std::string(second) + second) << "what is still there hears both";
    }
    auto* group = NewObject("Group", canvas->object);
    group->SetRect({.size = {10, 10}});
    // The group hears the taps through its part. Whether the second one counts must not depend on
    // what is found at the group's own middle.
    group->Add<PointerEvents>()->onClick.Add([&](auto&) { told += "group "; });
    Element("Part", {900, 300}, {50, 50}, group);
    Tap({900, 300});
    Tap({900, 300});
    EXPECT_EQ(Told(), "group group ") << "nothing lies in its own middle";
    auto* checkBox = NewButton("ticked ", {100, 100});
    // Such a button drops the second half of a double tap, but hears a tap again once that time is
    // over.
    checkBox->hearsDoubleTapOnce = true;
    Tap({100, 100});
    Step(24);
    Tap({100, 100});
    EXPECT_EQ(Told(), "ticked ") << "not unticked at once";
    TapAnew({100, 100});
    EXPECT_EQ(Told(), "ticked ");

    auto* film = NewButton("film ", {400, 300});
    film->object->SetSize({800, 600});
    film->hearsDoubleTapOnce = true;
    auto* skip = NewButton("skip ", {700, 100})->object;
    auto* seek = Element("Seek", {400, 100}, {300, 50})->Add<Slider>();
    // The first tap on the film shows two controls above it, so a second tap at the same place
    // would fall on one of them. Neither the control nor the film may react: the click isn't heard
    // and the slider stays at 0.
    film->onClick.Add([&] {
        skip->SetActive(true);
        seek->object->SetActive(true);
    });
    for (Vec2 place : {skip->Position(), seek->object->Position()}) {
        for (auto* shown : {skip, seek->object}) shown->SetActive(false);
        TapAnew(place);
        Tap(place);
        EXPECT_EQ(Told(), "film ") << "not what lies over a part of it now";
        EXPECT_EQ(seek->Value(), 0);
    }
}

TEST_F(Pointer, EventsOfAnElementAlsoReachItsParents) {
    auto* card = Element("Card", {300, 300}, {200, 200});
    auto* inner = Element("Inner", {300, 300}, {50, 50}, card);
    auto* events = card->Add<PointerEvents>();
    // The target is the element that was hit, not the card on which the listener sits.
    events->onDown.Add([&](const PointerEvent& e) { told += "down on " + e.target->name + " "; });
    events->onEnter.Add([&](auto&) { told += "enter "; });
    events->onExit.Add([&](auto&) { told += "exit "; });
    // The click destroys the very element that was hit. The card must nevertheless still hear the
    // exit when the pointer moves away.
    events->onClick.Add([&](auto&) {
        Destroy(inner);
        told += "click ";
    });
    events->onUp.Add([&](auto&) { told += "up "; });
    Tap({300, 300});
    Do(What::PointerMove, {600, 600});
    EXPECT_EQ(Told(), "enter down on Inner up click exit ");
    events->RemoveAll();
    Tap({300, 300});
    EXPECT_EQ(Told(), "");
}

TEST_F(Pointer, CollidersComeAfterElementsUnlessTheCanvasLetsThemWin) {
    auto* camera = NewObject("Camera")->Add<Camera>();
    auto* thing = NewObject("Thing");
    thing->Add<BoxCollider>();
    thing->Add<PointerEvents>()->onClick.Add([&](auto&) { told += "thing "; });
    Vec2 middle = camera->WorldToScreen({0, 0});
    // The collider is found through the camera, at the place on the screen where the camera shows
    // the world's origin.
    TapAnew(middle);
    EXPECT_EQ(Told(), "thing ");
    NewButton("button ", middle);
    TapAnew(middle);
    EXPECT_EQ(Told(), "button ");
    // Both still lie under the same point; the canvas alone decides that the collider now goes
    // before its button.
    canvas->collidersFirst = true;
    TapAnew(middle);
    EXPECT_EQ(Told(), "thing ");
}

TEST_F(Pointer, PressingSelectsAWidgetAndPressingBesideItClears) {
    auto* button = NewButton("b", {300, 300});
    Tap({300, 300});
    EXPECT_EQ(EventSystem::Current()->Selected(), button->object);
    Tap({900, 300});
    EXPECT_EQ(EventSystem::Current()->Selected(), nullptr);
    Find("EventSystem")->SetActive(false);
    Told();
    // The same tap selected and clicked the button above, so silence here comes from the event
    // system alone.
    Tap({300, 300});
    EXPECT_EQ(Told(), "") << "while the event system is off, nobody hears of the pointer";
}

TEST_F(Pointer, OfTwoEventSystemsTheOlderWorksOn) {
    NewButton("b", {300, 300});
    Step();
    auto* kept = Find("EventSystem");
    auto* brought = NewObject("EventSystem")->Add<EventSystem>();
    // The second one is gone as soon as it is added, before a step, so a tap is handled once and
    // not twice.
    EXPECT_TRUE(brought->IsGone());
    EXPECT_EQ(Find("EventSystem"), kept);
    Tap({300, 300});
    EXPECT_EQ(Told(), "b");
}

TEST_F(Pointer, ACameraCanvasIsHitOnlyThroughItsCamera) {
    auto* camera = NewObject("Camera")->Add<Camera>();
    auto* poster = NewObject("Poster")->Add<Canvas>();
    poster->kind = CanvasKind::Camera;
    poster->camera = camera;
    // Sets the canvas up for its camera before the size of its elements in the world is read.
    poster->Place();
    auto* button = NewButton("poster", {}, poster->object);
    EXPECT_NEAR(button->object->WorldMatrix().a, 0.01f, 1e-5f) << "100 UI units are one world unit";
    Tap({640, 360});
    EXPECT_EQ(Told(), "poster");
    // Without a working camera there is no way from the screen to the canvas, so the same tap
    // finds nothing.
    camera->SetEnabled(false);
    Tap({640, 360});
    EXPECT_EQ(Told(), "");
}

}  // namespace
