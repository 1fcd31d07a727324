/*
 * Turns the text of a letter into the objects of a writing scene. LayOut scales the strokes to the
 * room, AddStroke fills the game's lists and AddThings sets out what is picked up; AddNumber and
 * AddModel follow where the scene has a place for them. GameController::OnStart leaves the scene
 * if it finds no paths, so all this happens on waking. The sound is loaded separately, from
 * OnStart.
 */
#include "courses/letters/letter_scene.h"

#include "courses/letters/english_writing.h"
#include "courses/letters/small_line_controller.h"
#include "courses/literacy/writing/tracing.h"
#include "engine/audio/speech.h"
#include "engine/motion/curve.h"
#include "engine/scene/resources.h"
#include "engine/scene/template.h"

SC_CLASS(LetterScene, Component, letter, next, sounds)

namespace {

// All in world units. The model stands on the right.
constexpr Rect kRoom{-4, -2.8f, 6.8f, 5.4f};
// Reaches beyond kRoom on all four sides, since a number may stand outside the letter.
constexpr Rect kRoomForNumbers{-4.9f, -3.2f, 8.2f, 6.4f};
constexpr Vec2 kSizeOfModel{1.6f, 1.1f};
constexpr float kLargestX = 2.3f, kLargestXOfModel = 0.7f;  // heights of an x
constexpr float kNodeSpacing = 0.4f, kNodeSpacingOfModel = 0.12f;
constexpr float kBetweenThings = 0.9f, kFirstThing = 0.8f;
constexpr float kNumberFromStart = 0.85f;

// The letter's strokes, centred in `room` and as large as it allows.
std::vector<LetterStroke> LayOut(const std::string& letter, const Rect& room, float largestX, float spacing) {
    Rect bounds = BoundsOf(StrokesOfLetters(letter, 0.1f));
    // For bounds of 4 by 2 in kRoom, the smallest of 2.3, 6.8 / 4 = 1.7 and 5.4 / 2 = 2.7 is 1.7.
    // A letter without width gives infinity there, which loses.
    float x = std::min({largestX, room.width / bounds.width, room.height / bounds.height});
    // Sampling comes before scaling, so the spacing is divided by x: 0.4 / 1.7 = 0.24 grows back
    // to 0.4 in the world.
    auto strokes = StrokesOfLetters(letter, spacing / x);
    for (auto& stroke : strokes)
        for (auto& point : stroke) point = (point - bounds.Center()) * x + room.Center();
    return strokes;
}

TweenPath* Fill(TweenPath* path, const LetterStroke& stroke, const std::string& name = {}) {
    path->SetEnabled(false);  // a path registers its name when it is enabled
    path->pathName = name;
    path->nodes.assign(stroke.begin(), stroke.end());
    path->nodeCount = int(stroke.size());
    path->SetEnabled(true);
    return path;
}

}  // namespace

void LetterScene::OnWake() {
    auto strokes = LayOut(letter, kRoom, kLargestX, kNodeSpacing);
    for (auto& stroke : strokes) {
        AddStroke(stroke);
        AddThings(stroke);
    }
    // Needs the loop above to be done, because AddNumber measures its room against the paths of
    // all strokes.
    if (object->GetBelow<TipsIndex>())
        for (auto& stroke : strokes) AddNumber(stroke);
    if (object->GetBelow<SmallLineController>()) AddModel();
    if (auto* goal = object->GetBelow<WriteGame::GoalMark>()) goal->scene_Name = next;
}

void LetterScene::OnStart() {
    CCWrite::FitView({});
    Start(LoadSound());
}

void LetterScene::AddStroke(const LetterStroke& stroke) {
    auto& game = *Ref(object->GetBelow<GameController>());
    auto* parts = Spawn("Prefabs/Write/LetterStroke", object->Need("Strokes"));
    // The list is still empty at the first stroke, so that one alone gets the name.
    auto* path = Fill(parts->Need<TweenPath>(), stroke, game.m_Paths.empty() ? "guide" : "");
    parts->Need<LineView>("Pattern")->points = path->nodes;
    // Once moved, the pattern is no longer below parts, so its points are set first.
    parts->Need("Pattern")->SetParent(object->Need("Pattern"));
    game.m_Paths.push_back(path);
    game.m_TipsLines.push_back(parts->Need<DrawTipsLine>("Tips"));
    game.m_ReadyLine.push_back(parts->Need<DrawReadyLine>("Ready"));
    game.m_ReadyLine.back()->m_Path = path;
    game.m_TouchLines.push_back(parts->Need<DrawTouchLine>("Touch"));
    game.m_TouchLines.back()->m_TweenPath = path;
}

void LetterScene::AddThings(const LetterStroke& stroke) {
    auto* group = Ref(object->GetBelow<PickupThingsController>())->object->NewChild("Stroke");
    group->Add<ListOfPickupThing>();
    Curve way({stroke.begin(), stroke.end()});
    float from = std::min(kFirstThing, way.Length()), length = way.Length() - from;
    // A way of 4 leaves 3.2 after the first thing: 1 + int(3.55) = 4 things, at 0.8, 1.87, 2.93
    // and 4. Rounding down keeps them at least 0.9 apart.
    int count = 1 + int(length / kBetweenThings);
    for (int i = 0; i < count; ++i) {
        // A single thing goes to the end of the stroke, also when the stroke is shorter than 0.8.
        float place = from + (count > 1 ? length * float(i) / float(count - 1) : length);
        Spawn("Prefabs/Write/Pickup", group)->SetPosition(way.AtLength(place / way.Length()));
    }
}

// Puts the number beside the start of the stroke, where there is most room.
void LetterScene::AddNumber(const LetterStroke& stroke) {
    auto& game = *Ref(object->GetBelow<GameController>());
    auto* numbers = object->GetBelow<TipsIndex>()->object;
    auto roomAt = [&](Vec2 place) {
        float room = INFINITY;
        for (auto& path : game.m_Paths)
            for (auto& node : path->nodes) room = std::min(room, Distance(Vec2(node), place));
        for (auto* other : numbers->Children()) room = std::min(room, Distance(Vec2(other->Position()), place));
        return kRoomForNumbers.Contains(place) ? room : 0;
    };
    std::vector<Vec2> places;
    // Twelve places in a circle around the start, the first to its right. None gets more room than
    // 0.85, its distance from the start itself.
    for (int turn = 0; turn < 360; turn += 30) places.push_back(stroke[0] + Affine::Rotation(float(turn)).ApplyVector({kNumberFromStart, 0}));
    auto* number = numbers->NewChild("Number");
    number->SetPosition(*std::ranges::max_element(places, {}, roomAt));
    // TipsIndex grows it from nothing when its stroke begins.
    number->SetLocalScale(0);
    auto* sprite = number->Add<SpriteView>();
    // The new child is counted already, so the first number is stroke_1.
    sprite->sprite = Load<Sprite>("Prefabs/Write/stroke_" + std::to_string(numbers->ChildCount()));
    sprite->sortingOrder = 5;
}

void LetterScene::AddModel() {
    auto& model = *object->GetBelow<SmallLineController>();
    auto* word = Ref(model.object->Parent())->Need("SmallWord");
    auto room = Rect::Around(word->Position(), kSizeOfModel);
    for (auto& stroke : LayOut(letter, room, kLargestXOfModel, kNodeSpacingOfModel)) {
        auto* line = Spawn("Prefabs/Write/SmallStroke", word);
        model.m_Paths.push_back(Fill(line->Need<TweenPath>(), stroke));
        model.m_SmallLines.push_back(line->Need<DrawSmallLine>());
    }
}

Task<> LetterScene::LoadSound() {
    auto voice = co_await LoadVoice(sounds + letter);
    if (auto* speaker = object->GetBelow<AudioController>()) speaker->m_LetterAudio = voice;
}
