/*
 * Checks which colliders a point or a ray meets and in which order, and when two of them tell each
 * other that they touch. The query tests place shapes and ask at once, without a step. The contact
 * tests move cards, step the world and compare one string, to which the listeners of both sides
 * append what they hear. That string is shared by the file, so it is taken and emptied between the
 * parts of a test.
 */
#include <gtest/gtest.h>

#include "engine/gfx/sprite_view.h"
#include "engine/physics/body.h"
#include "engine/physics/mesh_collider.h"
#include "engine/prelude.h"
#include "play.h"

namespace {

std::string told;
// Hands over what was heard and leaves the string empty, so the next expectation sees only what
// came after this call.
std::string Told() { return std::exchange(told, {}); }
}  // namespace

// Writes a contact as sign, own name, other name and the other's x at the time of the report:
// "+ab@5 " means that a began to touch b, which lies at 5.
class ContactListener : public Component {
public:
    void OnContactEnter(const Contact& c) override { Tell("+", c); }
    void OnContactExit(const Contact& c) override { Tell("-", c); }
    void Tell(const char* what, const Contact& c) {
        told += what + object->name + c.otherObject->name + "@" + NumberText(c.otherObject->Position().x) + " ";
    }
};
SC_CLASS(ContactListener, Component)

namespace {

class Physics : public testing::Test {
protected:
    void TearDown() override { World::Shutdown(); }

    static BoxCollider* Box(const char* name, Vec3 at, Vec2 size = {1, 1}) {
        auto* object = NewObject(name);
        object->SetPosition(at);
        auto* box = object->Add<BoxCollider>();
        box->size = size;
        return box;
    }
    static std::string NamesAt(Vec2 point, const PointQuery& query = {}) {
        std::string names;
        for (auto* c : CollidersAt(point, query)) names += c->object->name;
        return names;
    }
};

TEST_F(Physics, WhatIsDrawnOnTopIsTouchedFirst) {
    Box("a", {0, 0, 0});  // has no picture
    Box("b", {0, 0, 1})->object->Add<SpriteView>();
    Box("c", {0, 0, 2})->object->NewChild("picture")->Add<SpriteView>()->sortingOrder = 3;
    Box("d", {0, 0, 1})->object->Add<SpriteView>();
    // The picture with sorting order 3 wins although it lies on a child and farthest back. Then
    // come d and b at equal depth, the later one first, and last a, which has no picture.
    EXPECT_EQ(NamesAt({0.4f, 0.4f}), "cdba");
    EXPECT_EQ(NamesAt({0, 0}, {.byDepthAlone = true}), "adbc");
    Find("d")->SetLayer(5);
    Find("c")->Get<BoxCollider>()->dimension = Dimension::Solid;
    // The layers are a bit mask, so layer 5 is bit 5.
    EXPECT_EQ(NamesAt({0, 0}, {.layers = 1u << 5}), "d");
    EXPECT_EQ(NamesAt({0, 0}, {.dimension = Dimension::Solid}), "c");
    Find("b")->SetActive(false);
    Find("a")->Get<BoxCollider>()->SetEnabled(false);
    EXPECT_EQ(NamesAt({0, 0}), "cd");
}

TEST_F(Physics, ShapesTurnAndScaleWithTheirObject) {
    auto* box = Box("a", {2, 0}, {2, 0.2f});
    box->object->SetLocalAngles({0, 0, 90});
    box->object->SetLocalScale(2);
    // Turned upright and doubled, the box is 0.4 wide and 4 high around (2, 0), so it ends at y =
    // 2.
    EXPECT_EQ(NamesAt({2, 1.9f}), "a");
    EXPECT_EQ(NamesAt({3, 0}), "");
    // The rectangle is given in world units, x from 1 to 2 and y from -1 to 2, and has to come out
    // so despite the object's turn and scale.
    box->Cover({1, -1, 1, 3});
    EXPECT_EQ(NamesAt({1.1f, 1.9f}), "a");
    EXPECT_EQ(NamesAt({2.1f, 1.9f}), "");

    auto* corner = NewObject("L")->Add<PolygonCollider>();
    corner->points = {{0, 0}, {0, 2}, {1, 2}, {1, 1}, {2, 1}, {2, 0}};
    corner->offset = {10, 0};
    // Without the offset this is (0.5, 1.5), in the upright part of the L. The next point is (1.5,
    // 1.5), in its notch.
    EXPECT_EQ(NamesAt({10.5f, 1.5f}), "L");
    EXPECT_EQ(NamesAt({11.5f, 1.5f}), "");
}

TEST_F(Physics, RaysMeetTheNearestFirst) {
    Box("far", {0, 5});
    Box("near", {0.4f, 3});
    Box("beside", {3, 3});
    Box("around", {0, 0});
    auto hits = CastRay({0, 0}, {0, 2});
    ASSERT_EQ(hits.size(), 3u);
    EXPECT_EQ(hits[0].collider->object->name, "around");
    EXPECT_EQ(hits[0].distance, 0);
    EXPECT_EQ(hits[1].collider->object->name, "near");
    // The lower edge of the box lies at 2.5. The distance is in world units, though the direction
    // given has length 2.
    EXPECT_NEAR(hits[1].distance, 2.5f, 1e-5);
    EXPECT_EQ(CastRay({0, 0}, {0, 1}, 3).size(), 2u);
    // Without a direction only what covers the starting point is met.
    EXPECT_EQ(CastRay({0, 0}, {}).size(), 1u);
}

TEST_F(Physics, AMeshKnowsWhereItsPictureIsTouched) {
    auto* mesh = NewObject("m")->Add<MeshCollider>();
    mesh->vertices = {{-1, -1}, {-1, 1}, {1, 1}, {1, -1}};
    mesh->textureCoordinates = {{0, 0}, {0, 1}, {1, 1}, {1, 0}};
    // The last triangle names a corner that doesn't exist and must be passed over without spoiling
    // the others.
    mesh->triangles = {0, 1, 2, 0, 2, 3, 0, 2, 99};
    mesh->object->SetLocalAngles({0, 60, 0});  // half as wide
    // At 60 degrees the mesh looks half as wide, so x = 0.25 is 0.5 on the mesh itself, and (0.5 +
    // 1) / 2 gives 0.75. Its edges are seen at -0.5 and 0.5.
    auto uv = mesh->TextureCoordinateAt({0.25f, 0.5f});
    ASSERT_TRUE(uv);
    EXPECT_NEAR(uv->x, 0.75f, 1e-4);
    EXPECT_NEAR(uv->y, 0.75f, 1e-4);
    EXPECT_EQ(NamesAt({0.4f, 0}), "m");
    EXPECT_EQ(NamesAt({0.6f, 0}), "");
}

class Contacts : public Physics {
protected:
    void TearDown() override {
        // The world goes first, so that nothing heard while it closes is left for the next test.
        Physics::TearDown();
        told.clear();
    }
    static BoxCollider* Card(const char* name, float x) {
        auto* box = Box(name, {x, 0});
        box->object->Add<ContactListener>();
        return box;
    }
};

TEST_F(Contacts, BeginAndEndOnceForBothSidesExitsFirst) {
    auto* a = Card("a", 0);
    auto* b = Card("b", 5);
    auto* c = Card("c", 10);
    Step();
    a->object->SetPosition({5, 0});
    Step();
    EXPECT_EQ(Told(), "") << "nobody has a body";
    a->object->Add<Body>();
    Step(3);
    EXPECT_EQ(Told(), "+ab@5 +ba@5 ");
    DestroyNow(a->Get<Body>());
    b->isTrigger = true;
    Step(2);
    EXPECT_EQ(Told(), "") << "only the end of the overlap ends it";
    c->object->Add<Body>();
    a->object->SetPosition({10, 0});
    Step();
    // The ends come before the beginnings. b already reads the new place of a, 10, because
    // positions are taken when the report is made.
    EXPECT_EQ(Told(), "-ab@5 -ba@10 +ac@10 +ca@10 ");
}

TEST_F(Contacts, EndInTheFrameInWhichOneSideIsHiddenOrDestroyed) {
    auto* a = Card("a", 0);
    a->object->Add<Body>();
    auto *hidden = Card("h", 0.1f), *destroyed = Card("d", 0.2f), *atOnce = Card("n", 0.3f);
    Step();
    Told();
    hidden->object->SetActive(false);
    Step();
    EXPECT_EQ(Told(), "-ah@0.1 -ha@0 ");
    Destroy(destroyed->object);
    Step();
    EXPECT_EQ(Told(), "-ad@0.2 -da@0 ");
    DestroyNow(atOnce->object);
    Step();
    // An object destroyed at once can't hear any more, but the one that stays still learns its
    // name and place.
    EXPECT_EQ(Told(), "-an@0.3 ");

    Card("kept", 0);
    KeepAcrossScenes(Find("kept"));
    Step();
    Told();
    World::UnloadScene();
    Step();
    // The scene takes a away while the kept card still touches it. This end is not reported to the
    // card that stays.
    EXPECT_EQ(Told(), "");
}

TEST_F(Contacts, AFastPenMeetsWhatItCrosses) {
    auto* pen = Card("p", 0);
    pen->object->Add<Body>()->sweeps = true;
    Card("w", 3);
    Step();
    // The pen overlaps the card neither at 0 nor at 6. Only the sweep between both places finds
    // it, and the contact ends one step later.
    pen->object->SetPosition({6, 0});
    Step();
    EXPECT_EQ(Told(), "+pw@3 +wp@6 ");
    Step();
    EXPECT_EQ(Told(), "-pw@3 -wp@6 ");
    pen->Get<Body>()->velocity = {-30, 0};
    Step(2);
    EXPECT_NEAR(pen->object->Position().x, 5, 1e-4);
}

TEST_F(Contacts, AHeldCardStaysBesideAnotherAndTouchesIt) {
    auto* held = Card("h", 0);
    auto* body = held->object->Add<Body>();
    Card("s", 3);
    body->MoveTo({2.3f, 0.1f});
    // The cards are one unit wide, so the held one stops at 2, edge to edge with the card at 3.
    // This counts as touching.
    EXPECT_NEAR(held->object->Position().x, 2, 1e-4);
    Step(2);
    EXPECT_EQ(Told(), "+hs@3 +sh@2 ");
    body->MoveTo({1.5f, 0});
    Step();
    EXPECT_EQ(Told(), "-hs@3 -sh@1.5 ");
}

}  // namespace
