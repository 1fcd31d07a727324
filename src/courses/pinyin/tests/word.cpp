/*
 * Shows a card with letters, lets it react to touch and moves it about the page. InitInformation
 * builds the picture from a skeleton, fits the paper to the letters and the touch area to the
 * paper. Afterwards the owner of the card reports touches and decides where it goes. Its home is
 * kept in local coordinates, and the pose given at the start is restored when it glides back
 * there.
 */
#include "courses/pinyin/tests/word.h"

#include "courses/pinyin/tests/audio_manager.h"
#include "engine/gfx/sprite.h"
#include "engine/motion/tween.h"
#include "engine/physics/body.h"
#include "engine/scene/resources.h"
#include "engine/skeleton/skeleton_factory.h"
#include "engine/system/random.h"

SC_CLASS(PaperTest::Word, Component)

namespace PaperTest {
namespace {

constexpr int kOrder = 2;         // sorting order of the cards on a page
constexpr float kGlide = 10;      // units per second
constexpr int kWidestTilt = 45;   // in degrees
constexpr float kMargin = 0.1f;   // width beside a card in which touches still count

// Widens a picture with round ends by stretching only its middle. `width` is in the units of the drawing.
void Stretch(SlotView& slot, const Atlas& atlas, float width, float unit) {
    auto* paper = atlas.Find("paper");
    if (!paper) return;
    // Half the size, because the mesh is built around its centre. The picture is never made
    // narrower than it was drawn.
    Vec2 size = Vec2(std::max(width, paper->size.x), paper->size.y) * (unit / 2);
    float end = paper->size.x / 2 * unit, middle = paper->uv.Center().x;
    slot.mesh = Make<MeshData>();
    // Four columns of two points. A paper 100 wide, stretched to 160 at unit 0.01, gets columns at
    // -0.8, -0.3, 0.3 and 0.8. The outer strips show the two halves of the picture undistorted;
    // the middle one repeats its centre column.
    for (auto [x, u] : {std::pair{-size.x, paper->uv.x}, {end - size.x, middle}, {size.x - end, middle}, {size.x, paper->uv.Right()}}) {
        slot.mesh->vertices.insert(slot.mesh->vertices.end(), {{x, -size.y}, {x, size.y}});
        slot.mesh->uv.insert(slot.mesh->uv.end(), {{u, paper->uv.y}, {u, paper->uv.Top()}});
    }
    // Each column adds its lower point, then its upper one, so i = 0, 2, 4 starts the three
    // strips, with two triangles each.
    for (int i = 0; i < 6; i += 2) slot.mesh->triangles.insert(slot.mesh->triangles.end(), {i, i + 1, i + 3, i, i + 3, i + 2});
}

}  // namespace

void MyLayout::OpenLayout(const SceneObject& anchor, const std::vector<SceneObject*>& things, float size, bool isFromLeft) {
    // With size 3 and two things, the step is 6 / 3 = 2 and they lie at -1 and 1 from the anchor.
    // From the left it is 6 / 2 = 3, and they lie at -3 and 0.
    float step = 2 * size / float(things.size() + !isFromLeft);
    Vec2 place = Vec2(anchor.LocalPosition()) - Vec2(size, 0);
    if (!isFromLeft) place.x += step;
    for (auto* thing : things) {
        thing->SetLocalPosition(place);
        place.x += step;
    }
}

void Word::InitInformation(const QuestionWordInformation& word, CardPose cardPose) {
    information = word;
    pose = cardPose;
    // Must come before the tilt: the touch area is taken from the card's bounds, which a turned
    // card would widen.
    if (information.animationIndex >= 0) ShowLetters();
    object->SetLocalScale(pose.scale);
    if (pose.isTilted) object->SetLocalAngles({0, 0, float(Random::Int(-kWidestTilt, kWidestTilt))});
}

void Word::ShowLetters() {
    auto& figures = SkeletonFactory::Main();
    auto& name = ReadTestInformation::getInstance().CurrentTestInformation->wordAmratureName;
    if (!figures.GetSkeleton("WordAnimation")) return;
    card = figures.Build(name, "WordAnimation", object);
    if (!card) return;
    card->sortingOrder = kOrder;
    // When any other animation ends, the card returns to its resting one. The comparison keeps the
    // resting animation from starting itself again.
    card->onComplete.Add(this, [this](const std::string& ended) {
        if (ended != std::to_string(information.animationIndex)) Play(0, -1);
    });
    Play(0, -1);
    auto letters = Load<Sprite>("letters/letter_" + information.answerString);
    if (auto* slot = card->Slot("letters")) slot->Replace(letters);
    if (auto* paper = card->Slot("paper"); paper && letters && card->atlas) Stretch(*paper, *card->atlas, letters->PixelSize().x, card->data->scale);
    Rect bounds = card->WorldBounds();
    area->Cover(Rect::Around(bounds.Center(), bounds.Size() + Vec2(2 * kMargin, 0)));
}

void Word::Play(int step, int times) {
    if (card) card->Play(std::to_string(information.animationIndex + step), times);
}

void Word::OnTouchBegan() {
    Tween::StopAll(object);
    // A held card lies straight. The tweens are stopped first, or a glide would go on pulling it
    // away from the finger.
    object->SetLocalAngles({});
    if (card) card->sortingOrder = kOrder + 1;
    Play(1, 0);
    if (!information.audioName.empty()) AudioManager::_instance->PlayWordAudio(information.audioName);
}
void Word::OnTouchEnded() {
    constexpr int kOddOne = 85;  // in skeletons with this animation, letting go is one step later
    if (card) card->sortingOrder = kOrder;
    // Animations are numbered from animationIndex: 0 at rest, 1 while held, 2 after letting go.
    // For index 85 it is 3, which plays "88".
    Play(information.animationIndex == kOddOne ? 3 : 2, -1);
}

// ---------- Places

void Word::StayHere() { home = object->LocalPosition(); }
// Needs an earlier StayHere. The card stops being solid so that it pushes nothing aside on its
// way, and this method does not make it solid again. Scale and tilt return only on arrival, the
// tilt with a new random angle.
void Word::MoveBack() {
    SetSolid(false);
    Tween::MoveLocalTo(object, home, BySpeed(kGlide)).Ease(Ease::Linear).Then(WhileHere([this] {
        object->SetLocalScale(pose.scale);
        if (pose.isTilted) object->SetLocalAngles({0, 0, float(Random::Int(-kWidestTilt, kWidestTilt))});
    }));
}
// In local coordinates, so that it also works while the page turns.
void Word::MoveWord(Vec2 world) { Tween::MoveLocalTo(object, object->Parent()->ToLocal(world), BySpeed(kGlide)).Ease(Ease::Linear); }
void Word::PutAt(Vec2 world, bool isPushed) {
    if (isPushed) Need<Body>()->MoveTo(world);
    else object->SetPosition(world);
}

}  // namespace PaperTest
