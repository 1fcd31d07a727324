/*
 * Checks that a spotlight darkens the pictures around its target and goes away with it, and that a
 * pointing finger taps once and then keeps tapping. SetUp spawns the guide prefab into a small
 * scene, and the tests then reach both guides through static pointers. What is lit is judged by
 * the shader name of each picture.
 */
#include <gtest/gtest.h>

#include "../engine/play.h"
#include "anim/course_finger.h"
#include "anim/spotlight_guide.h"
#include "engine/gfx/sprite_view.h"
#include "engine/scene/template.h"
#include "engine/skeleton/armature_view.h"

namespace {

// A guide as in the games: a card to tap, with a picture on it, in front of a wall.
class Guides : public testing::Test {
protected:
    void SetUp() override {
        card->SetLayer(7);
        Spawn("LeadCommon/lead_obj");
    }
    void TearDown() override { World::Shutdown(); }

    // A picture without a material counts as drawn with the default sprite shader.
    static std::string ShaderOf(SceneObject* o) {
        auto material = o->Get<SpriteView>()->Material();
        return material ? material->ShaderName() : "Sprites/Default";
    }
    static SceneObject* Picture(const char* name, SceneObject* parent = nullptr) {
        auto* object = NewObject(name, parent);
        object->Add<SpriteView>();
        return object;
    }
    // These members are initialised in the order they are declared and before SetUp runs; duck
    // needs card as its parent, so it must stay below it.
    SceneObject* wall = Picture("wall");
    SceneObject* card = Picture("card");
    SceneObject* duck = Picture("duck", card);
};

TEST_F(Guides, DarkenAllButTheirTarget) {
    card->SetPosition({2, 1, 0});
    // The wall changes to the diffuse shader and so goes dark, while the card and its child keep
    // the default one. The child must also be on the card's layer.
    auto* light = ShadowBake::_instance->SpotWhat(card, ShadowBake::ShadowBakeLigthType::oval, 60, 10);
    ASSERT_TRUE(light);
    EXPECT_EQ(SpotLight::Current(), light);
    EXPECT_EQ(Vec2(light->object->Position()), Vec2(2, 1));
    EXPECT_EQ(ShaderOf(wall), "Sprites/Diffuse");
    EXPECT_EQ(ShaderOf(card), "Sprites/Default");
    EXPECT_EQ(ShaderOf(duck), "Sprites/Default");
    EXPECT_EQ(duck->GetLayer(), 7);
    PlayFor(1);
    EXPECT_LT(light->rest, 0.6f);
    // Baking again takes the light away and gives the wall its old shader back.
    ShadowBake::_instance->ReBake();
    EXPECT_FALSE(SpotLight::Current());
    EXPECT_EQ(ShaderOf(wall), "Sprites/Default");
}

TEST_F(Guides, EndWithTheirTarget) {
    ShadowBake::_instance->SpotWhat(card, ShadowBake::ShadowBakeLigthType::circle, 60, 10);
    // Nobody calls ReBake here: the light has to notice by itself that its target is gone.
    Destroy(card);
    PlayFor(0.05);
    EXPECT_FALSE(SpotLight::Current());
    EXPECT_FALSE(ShadowBake::_instance->SpotWhat(nullptr, ShadowBake::ShadowBakeLigthType::circle, 60, 10));
}

TEST_F(Guides, TapOnceAndThenAgainAndAgain) {
    CourseFinger* finger = CourseFinger::ProxyFace;
    ASSERT_TRUE(finger);
    EXPECT_FALSE(finger->anim->object->IsActive());
    finger->ShowFinger(1, 2, 0);
    // The finger stands 0.2 to the left of the place asked for, so x 1 becomes 0.8.
    EXPECT_EQ(finger->object->Position(), (Vec3{0.8f, 2, 0}));
    PlayFor(0.1);
    EXPECT_EQ(finger->anim->LastAnimation(), "1");
    PlayFor(3);
    EXPECT_EQ(finger->anim->LastAnimation(), "2");
    EXPECT_TRUE(finger->anim->IsPlaying());
    // Clears the static pointer, so that later callers see null and no dead finger.
    finger->Dispose();
    EXPECT_FALSE(CourseFinger::ProxyFace);
}

}  // namespace
