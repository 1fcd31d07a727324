/*
 * Checks the scenery templates under "places/" from outside: how their music behaves, how wide
 * they reach and which taps they stop. Each test spawns a place, plays some time where that
 * matters, and reads the sound, corners or hits that result.
 */
#include <gtest/gtest.h>

#include "../engine/ui_fixture.h"
#include "base/preference_keys.h"
#include "engine/audio/audio_source.h"
#include "engine/gfx/camera.h"
#include "engine/input/pointer.h"
#include "engine/io/preferences.h"
#include "engine/physics/collider.h"
#include "engine/scene/template.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"

namespace {

class Places : public OnCanvas {};

TEST_F(Places, ATuneComesInSoftlyRestsAndObeysTheSwitch) {
    auto* tune = Spawn("places/Lane", canvas->object)->Need<AudioSource>("Tune");
    PlayFor(0.2);
    EXPECT_TRUE(tune->IsPlaying());
    EXPECT_LT(tune->volume, 0.2f);
    PlayFor(1);
    EXPECT_FLOAT_EQ(tune->volume, 0.35f);

    Preferences::SetInt(UserDefaultKey::BgAudioIndex, 1);
    PlayFor(1);
    EXPECT_FALSE(tune->IsPlaying());
    Preferences::SetInt(UserDefaultKey::BgAudioIndex, 0);
    PlayFor(1);
    EXPECT_TRUE(tune->IsPlaying());

    // No tap comes for 121 s, and that silences the tune; the single tap below wakes it.
    PlayFor(121);
    EXPECT_FALSE(tune->IsPlaying());
    Tap({5, 5});
    PlayFor(0.1);
    EXPECT_TRUE(tune->IsPlaying());

    // Read before Destroy, because the source goes with its parent. The position must outlive the
    // place for the next one to continue from it.
    float reached = tune->GetTime();
    Destroy(tune->object->Parent());
    auto* next = Spawn("places/Lane", canvas->object)->Need<AudioSource>("Tune");
    PlayFor(0.1);
    EXPECT_GT(next->GetTime(), reached) << "the next screen goes on with it";
}

TEST_F(Places, FillAWindowThatIsWiderThanAnyDevice) {
    auto* place = Spawn("places/Meadow", Element("Window", {1280, 360}, {2560, 720}));
    PlayFor(0.1);
    float right = 0;
    for (auto* part : place->Need("Near/Grass")->GetAllBelow<Image>()) right = std::max(right, Bounds(part->object->WorldCorners()).Max().x);
    EXPECT_GE(right, Bounds(place->WorldCorners()).Max().x);
}

TEST_F(Places, HideWidgetsFromTapsButNotTheWorld) {
    auto* button = Element("Button", {300, 300}, {100, 100})->Add<Button>();
    Spawn("places/Lane", button->object);
    EXPECT_TRUE(WhereToTap(*button->object)) << "a button may have scenery of its own";
    // Added after the button, this place lies in front of it and takes its taps.
    Spawn("places/Lane", canvas->object);
    EXPECT_FALSE(WhereToTap(*button->object));

    auto* camera = NewObject("Camera")->Add<Camera>();
    auto* thing = NewObject("Thing");
    thing->Add<BoxCollider>();
    Vec2 pixel = camera->WorldToScreen({0, 0});
    EXPECT_EQ(HitAt(pixel).object, thing);
    // The first sibling lies behind the place that is still on the canvas. So the tap passes the
    // place, as before, but now ends at the shade.
    Element("Shade", pixel, {100, 100})->SetAsFirstSibling();
    EXPECT_NE(HitAt(pixel).object, thing) << "what stops taps behind a place goes on doing so";
}

}  // namespace
