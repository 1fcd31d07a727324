/*
 * Counts single frames to check how a panel's rabbit, boat and second fish turn round or start
 * again. A test puts a piece at or just past the end of its way, hands it to the panel, and steps
 * the world to see in which frame and direction it moves.
 */
#include <gtest/gtest.h>

#include "../engine/play.h"
#include "anim/main_anim.h"

namespace {

class Panel : public testing::Test {
protected:
    void TearDown() override { World::Shutdown(); }

    SceneObject* Piece(Vec3 place) {
        auto* piece = panel->object->NewChild("piece");
        piece->SetLocalPosition(place);
        return piece;
    }
    // Sets both categories alike, because a piece moves only while they agree: with curCategory at
    // 2 and animaCategory at 1, the boat stays where it is.
    MainAnim* Show(int category) {
        panel->animaCategory = panel->curCategory = category;
        return panel;
    }

    MainAnim* panel = NewObject("Panel")->Add<MainAnim>();
};

TEST_F(Panel, TheRabbitRestsAtEachEnd) {
    auto* rabbit = Piece({785, 0, 0});
    Show(2)->rabbitTansform = rabbit;
    // The rest lasts 181 frames, and the 182nd is the first to move the rabbit. The same count
    // holds at the other end.
    Step(181);
    EXPECT_EQ(rabbit->LocalPosition().x, 785);
    Step(1);
    EXPECT_GT(rabbit->LocalPosition().x, 785);

    rabbit->SetLocalPosition({1088, 0, 0});
    Step(181);
    EXPECT_EQ(rabbit->LocalPosition().x, 1088);
    Step(1);
    EXPECT_LT(rabbit->LocalPosition().x, 1088);
    EXPECT_EQ(rabbit->LocalAngles().y, 180);
}

TEST_F(Panel, BoatsTurnWithoutRestAndWaitForTheirCategory) {
    auto* boat = Piece({-201, 0, 0});
    Show(1)->boatTransform = boat;
    panel->curCategory = 2;
    Step(10);
    EXPECT_EQ(boat->LocalPosition().x, -201);
    panel->curCategory = 1;
    // Sixty frames carry the boat half a unit, from -201 to -200.5, which leaves no room for a
    // rest like the rabbit's.
    Step(60);
    EXPECT_NEAR(boat->LocalPosition().x, -200.5, 0.02);
    EXPECT_EQ(boat->LocalAngles().y, 180);
}

TEST_F(Panel, TheSecondFishComesUpAgainUpright) {
    auto* fish = Piece({-501, 0, 0});
    fish->SetLocalAngles({0, 0, 40});
    Show(3)->fish1Transform = Piece({});
    panel->fish2Transform = fish;
    // One frame takes the fish from past its left end to the start near (1079.5, -465.2), sets it
    // upright, and already moves it a little left and up.
    Step(1);
    EXPECT_EQ(fish->LocalAngles().z, 0);
    EXPECT_NEAR(fish->LocalPosition().x, 1079.5, 0.1);
    EXPECT_GT(fish->LocalPosition().y, -465.2f);
    EXPECT_LT(fish->LocalPosition().x, 1079.5f);
}

}  // namespace
