#include <gtest/gtest.h>

#include "engine/gfx/sprite_view.h"
#include "engine/physics/collider.h"
#include "engine/prelude.h"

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
    Box("a", {0, 0, 0});  // shows nothing
    Box("b", {0, 0, 1})->object->Add<SpriteView>();
    Box("c", {0, 0, 2})->object->NewChild("picture")->Add<SpriteView>()->sortingOrder = 3;
    Box("d", {0, 0, 1})->object->Add<SpriteView>();
    EXPECT_EQ(NamesAt({0.4f, 0.4f}), "cdba");
    EXPECT_EQ(NamesAt({0, 0}, {.byDepthAlone = true}), "adbc");
    Find("d")->SetLayer(5);
    Find("c")->Get<BoxCollider>()->dimension = Dimension::Solid;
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
    EXPECT_EQ(NamesAt({2, 1.9f}), "a");
    EXPECT_EQ(NamesAt({3, 0}), "");
    box->Cover({1, -1, 1, 3});
    EXPECT_EQ(NamesAt({1.1f, 1.9f}), "a");
    EXPECT_EQ(NamesAt({2.1f, 1.9f}), "");

    auto* corner = NewObject("L")->Add<PolygonCollider>();
    corner->points = {{0, 0}, {0, 2}, {1, 2}, {1, 1}, {2, 1}, {2, 0}};
    corner->offset = {10, 0};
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
    EXPECT_NEAR(hits[1].distance, 2.5f, 1e-5);
    EXPECT_EQ(CastRay({0, 0}, {0, 1}, 3).size(), 2u);
    EXPECT_EQ(CastRay({0, 0}, {}).size(), 1u);
}

}  // namespace
