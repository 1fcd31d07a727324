/*
 * Runs the shake, fade, flight and sprite-mesh effects on an object named "box" and checks what
 * they leave behind. A test adds the effect, lets simulated time pass with PlayFor, and looks at
 * the object midway as well as at the end, so that a motion that never starts fails just as one
 * that never stops. GoogleTest builds a new fixture for each test, so the box is new too, and
 * TearDown shuts the world down after it.
 */
#include <fmt/format.h>
#include <gtest/gtest.h>

#include "../engine/play.h"
#include "anim/fade_event.h"
#include "anim/link_sprite_to_materials.h"
#include "anim/physics_move.h"
#include "anim/shake.h"
#include "engine/audio/audio_source.h"
#include "engine/motion/alpha.h"
#include "engine/gfx/sprite_view.h"

namespace {

class Effects : public testing::Test {
protected:
    void TearDown() override { World::Shutdown(); }
    SceneObject* object = NewObject("box");
};

TEST_F(Effects, AShakeEndsWhereItBeganAndCallsOnce) {
    object->SetPosition({3, 2, 0});
    auto* shake = object->Add<ComponentShake>();
    int ended = 0;
    shake->action = [&] { ++ended; };
    PlayFor(0.05);
    // The shake starts here, not when the component was added, so the 0.1 s look falls within it
    // and the 0.4 s look after its end.
    shake->isEnable = true;
    PlayFor(0.1);
    EXPECT_NE(object->Position(), (Vec3{3, 2, 0}));
    EXPECT_LT(Distance(object->Position(), {3, 2, 0}), 0.05f);
    PlayFor(0.3);
    EXPECT_EQ(ended, 1);
    EXPECT_EQ(object->Position(), (Vec3{3, 2, 0}));
}

TEST_F(Effects, ShakesDoNotCarryAThingAway) {
    auto* shake = object->Add<ShakeEffect>();
    shake->shake();
    PlayFor(0.15);
    // If the first shake still displaces the object now, a second one that took this place as its
    // origin would leave it off zero.
    shake->shake();
    PlayFor(0.7);
    EXPECT_EQ(object->Position(), Vec3());
}

TEST_F(Effects, FadeEventsPlayTheirStepsOnceAndGo) {
    auto* cloud = NewObject("cloud")->Add<SpriteView>();
    auto* fades = object->Add<FadeEvent>();
    fades->objs = {cloud->object, NewObject("gone")};
    // 44100 samples at 44100 per second make one second of sound. It holds back the second step,
    // which is still pending at 1.1 s and has run by 1.3 s.
    fades->clips = {Make<AudioClip>(44100, 1, 44100)};
    fades->player = object->Add<AudioSource>();
    fades->fadevalue = FadeEvent::FadeValue::zero;
    std::string heard;
    fades->events.resize(2);
    fades->events[0].Add([&] {
        fades->FadeObject(0);
        fades->FadeObject(1);
        fades->PlayClip(0);
        heard += "1";
    });
    fades->events[1].Add([&] { heard += "2"; });
    // Destroyed before the run, so FadeObject(1) meets a dead entry. The step must still get past
    // it to PlayClip and the "1".
    Destroy(fades->objs[1]);
    EXPECT_THROW(FadeEventManager::Run("nobody"), std::runtime_error);
    // The event is found by the name of the object that carries it, and an unknown name throws.
    FadeEventManager::Run("box");
    PlayFor(1.1);
    EXPECT_EQ(heard, "1") << "the sound is still heard";
    EXPECT_NEAR(AlphaOf(*cloud), 0, 0.01f);
    PlayFor(0.2);
    EXPECT_EQ(heard, "12");
    // By now the component has removed itself, and its name is unknown to Run again.
    PlayFor(11.5);
    EXPECT_FALSE(object->Get<FadeEvent>());
    EXPECT_THROW(FadeEventManager::Run("box"), std::runtime_error);
}

TEST_F(Effects, AFlightTellsBothOfItsArrivals) {
    std::string heard;
    object->Add<PhysicsMove>()->SetPointAndStart({[&] { heard += "first "; }, {1, 0, 0}}, {[&] { heard += "last "; }, {-2, -1, 0}});
    PlayFor(0.3);
    EXPECT_EQ(heard, "first ");
    PlayFor(0.4);
    EXPECT_GT(object->Position().y, 0.5f) << "it climbs";
    PlayFor(3);
    EXPECT_EQ(heard, "first last ");
    EXPECT_EQ(object->Position(), (Vec3{-2, -1, 0}));
    EXPECT_NEAR(PhysicsMove::CalculateAngle({-1, 1, 0}, {}), -135, 0.01);
}

TEST_F(Effects, SpritesShowOnDiscsAndRectangles) {
    auto disc = LinkSpriteToMaterials::CreateMesh(1, 4);
    EXPECT_NEAR(disc->vertices[2].y, -1, 1e-6f);
    // A fan around vertex 0, the centre: four segments use rim vertices 1 to 4, and the last
    // triangle closes the ring from 4 back to 1.
    EXPECT_EQ(disc->triangles, (std::vector{0, 1, 2, 0, 2, 3, 0, 3, 4, 0, 4, 1}));

    auto* link = object->Add<LinkSpriteToMaterials>();
    PlayFor(0.05);
    link->resource = Make<Sprite>(Make<Texture>(512, 20));
    PlayFor(0.05);
    auto* view = object->Get<MeshView>();
    ASSERT_TRUE(view);
    EXPECT_FLOAT_EQ(view->mesh->Bounds().width, 2 * 2.56f);
    EXPECT_FLOAT_EQ(view->mesh->Bounds().height, 2 * 10);
    link->type = LinkSpriteToMaterials::Type::Circle;
    PlayFor(0.05);
    // One centre and 60 rim vertices. The view found earlier is kept and gets the new mesh when
    // the type changes.
    EXPECT_EQ(view->mesh->vertices.size(), 61u);
}

}  // namespace
