#pragma once
#include "courses/pinyin/tests/test_information.h"
#include "engine/physics/collider.h"
#include "engine/skeleton/armature_view.h"

namespace PaperTest {

// Spreads things evenly along a line.
struct MyLayout {
    // Around the anchor, up to `size` on both sides. `isFromLeft`: the first one stands at the left end.
    static void OpenLayout(const SceneObject& anchor, const std::vector<SceneObject*>& things, float size, bool isFromLeft = false);
};

// How a card lies while nobody has touched it.
struct CardPose {
    float scale = 1;
    bool isTilted = false;
};

// A card with letters. It says them when it is touched, and knows its way home.
class Word : public Component {
public:
    void InitInformation(const QuestionWordInformation& information, CardPose pose = {});
    const QuestionWordInformation& Information() const { return information; }
    bool IsPreSet() const { return information.positionType != QuestionWordPositionType::Default; }

    void OnTouchBegan();
    void OnTouchEnded();

    void StayHere();            // this is its home from now on
    void MoveBack();            // glides home
    void MoveWord(Vec2 world);  // glides to that point
    // With `isPushed` the cards that lie there keep their room.
    void PutAt(Vec2 world, bool isPushed = false);
    void SetSolid(bool isSolid) { area->isTrigger = !isSolid; }  // pushes others away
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
