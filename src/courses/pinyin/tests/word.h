#pragma once
#include "courses/pinyin/tests/test_information.h"
#include "engine/physics/collider.h"
#include "engine/skeleton/armature_view.h"

namespace PaperTest {

// Spreads objects evenly along a line.
struct MyLayout {
    // The line extends from the anchor by `size` to both sides. With `isFromLeft`, the first object is at its left end.
    static void OpenLayout(const SceneObject& anchor, const std::vector<SceneObject*>& things, float size, bool isFromLeft = false);
};

// How a card lies before it is touched.
struct CardPose {
    float scale = 1;
    bool isTilted = false;
};

// A card with letters. It speaks them when touched, and remembers its home.
class Word : public Component {
public:
    void InitInformation(const QuestionWordInformation& information, CardPose pose = {});
    const QuestionWordInformation& Information() const { return information; }
    bool IsPreSet() const { return information.positionType != QuestionWordPositionType::Default; }

    void OnTouchBegan();
    void OnTouchEnded();

    void StayHere();            // makes this place its home
    void MoveBack();            // glides home
    void MoveWord(Vec2 world);  // glides to this point
    // With `isPushed`, the cards that are already there push it aside.
    void PutAt(Vec2 world, bool isPushed = false);
    void SetSolid(bool isSolid) { area->isTrigger = !isSolid; }  // solid cards push others away
    Rect Area() const { return area->WorldBounds(); }

    void OnWake() override { area = Need<BoxCollider>(); }

private:
    void ShowLetters();
    void Play(int step, int times);

    QuestionWordInformation information;
    CardPose pose;
    Vec3 home;
    Ref<BoxCollider> area;
    Ref<ArmatureView> card;
};

}  // namespace PaperTest
