/*
 * Turns taps, drawn lines and carried items into the numbers of an answer and judges a given
 * answer against its question. Begin has to run before each question, since it sizes and empties
 * the answer that input then fills through Set. Options are tapped by calls with the touched
 * object, while lines and items follow the pointer frame by frame and get their contacts from
 * TriggerListener. Options, starts, targets and sides are recognised by the names of their
 * objects, so scenes have to keep to these names.
 */
#include "courses/math/tests/scene_answers.h"

#include "engine/gfx/camera.h"
#include "engine/input/input.h"
#include "engine/motion/tween.h"
#include "engine/physics/body.h"
#include "ui/buttons/trigger_button.h"
#include "ui/contacts/contact_events.h"

SC_RECORD(MathTest::OptionField, right, type, sprite)
SC_RECORD(MathTest::QuestionField, sprites)
SC_CLASS(MathTest::SceneAnswer, MathTest::AnswerArea)
SC_CLASS(MathTest::TextureManager, MathTest::SceneAnswer, sprites, Touch, MultiTouch)
SC_CLASS(MathTest::SelectionIron, Component, irons, selection)
SC_CLASS(MathTest::MultiSelect, Component, source)
SC_CLASS(MathTest::LinePools, MathTest::SceneAnswer, line_obj, maxCount)
SC_CLASS(MathTest::DrawLine, Component, line, id)
SC_CLASS(MathTest::DragListener, MathTest::SceneAnswer, indexDeep)
SC_CLASS(MathTest::TriggerListener, Component)
SC_ALIAS("SelectionIron", MathTest::SelectionIron)
SC_ALIAS("MultiSelect", MathTest::MultiSelect)
SC_ALIAS("LinePools", MathTest::LinePools)
SC_ALIAS("DrawLine", MathTest::DrawLine)
SC_ALIAS("DragListener", MathTest::DragListener)
SC_ALIAS("TriggerListener", MathTest::TriggerListener)

namespace MathTest {
namespace {

Vec2 Finger() { return Ref(Camera::Main())->ScreenToWorld(Input::PointerPosition()); }
bool IsZone(const SceneObject& object) { return object.name == "left" || object.name == "right"; }

}  // namespace

// "object-3" gives 0 unless the prefix is "object-", which keeps starts and targets apart. Callers
// subtract 1 to get an index.
int NumberOf(const SceneObject& object, std::string_view prefix) {
    int64_t number = 0;
    return object.name.starts_with(prefix) && ParseNumber(object.name.substr(prefix.size()), number) ? int(number) : 0;
}

// ---------- Tapping options

void TextureManager::Begin(const QuestionField& question) {
    // Has to come before the base call, which fills the answer and so hides whether there was an
    // earlier question.
    if (!answer.empty()) Shrink();  // the layout was used by an earlier question
    SceneAnswer::Begin(question);
    kind = question.Kind();
    if (auto* marks = Get<MultiSelect>()) marks->CleanSelect();
}

void TextureManager::UpdateSprite(const QuestionField& question) {
    for (size_t i = 0; i < sprites.size() && i < question.sprites.size(); ++i) {
        if (!question.sprites[i].sprite) continue;
        auto& view = sprites[i];
        view->sprite = question.sprites[i].sprite;
        auto* collider = view->Get<Collider>();
        if (collider && collider->dimension == Dimension::Flat) continue;
        auto* box = view->GetOrAdd<BoxCollider>();
        box->dimension = Dimension::Solid;
        box->Cover(view->WorldBounds());
    }
}

// With two options, "object_2" gives 1, but "object_3" gives kNothing because the answer has no
// entry for it. While the area is closed, the result is kNothing too.
int TextureManager::OptionOf(const SceneObject* touched) const {
    int option = touched ? NumberOf(*touched) - 1 : kNothing;
    return isOpen && option < int(answer.size()) ? option : kNothing;
}

void TextureManager::Shrink() const {
    for (auto* option : object->GetAllBelow<TriggerButtonComponent>()) option->object->SetLocalScale({0.9f, 0.9f, 1});
}

void TextureManager::Touch(SceneObject* touched) {
    int option = OptionOf(touched);
    if (option == kNothing) return;
    Shrink();
    touched->SetLocalScale(1);
    InScene<SelectionIron>().Mark(*touched, kind);
    // Clearing first leaves one entry at most: a tap on the second of three options gives
    // {kNothing, 1, kNothing}. The others are cleared without Set, which is called once, for the
    // complete answer.
    std::ranges::fill(answer, kNothing);
    Set(size_t(option), 1);
}

void TextureManager::MultiTouch(SceneObject* touched) {
    int option = OptionOf(touched);
    if (option == kNothing) return;
    bool isChosen = answer[size_t(option)] == kNothing;
    Need<MultiSelect>()->Mark(*touched, isChosen);
    Set(size_t(option), isChosen ? 1 : kNothing);
}

// One wrong choice spoils the answer, and so does choosing nothing. If options 0 and 2 are right,
// choosing only 0 is enough for a single choice, but kMultiSelect needs both. The answer indexes
// the question's options and so must not be longer.
bool TextureManager::IsRight(const QuestionField& question, const Answer& given) const {
    bool isAnyChosen = false;
    for (size_t i = 0; i < given.size(); ++i) {
        bool isChosen = given[i] != kNothing, isRight = question.sprites[i].right;
        if (isChosen && !isRight) return false;
        if (isRight && !isChosen && question.Kind() == kMultiSelect) return false;
        isAnyChosen |= isChosen;
    }
    return isAnyChosen;
}

void SelectionIron::Mark(const SceneObject& option, OptionKind kind) {
    // kUpAndDown borrows the frame of kSpecialChoice, at index 3. A kind without a frame clears
    // the picture instead of keeping an old one.
    auto slot = size_t(kind == kUpAndDown ? kSpecialChoice : kind);
    selection->sprite = slot < irons.size() ? irons[slot] : nullptr;
    selection->object->SetPosition(option.Position());
}

void MultiSelect::CleanSelect() {
    for (auto& [option, mark] : marks) mark->sortingOrder = kBehind;
}
void MultiSelect::Mark(const SceneObject& option, bool isChosen) {
    // The lookup adds an empty entry for a new name, which the copy then fills. Later taps, also
    // in later questions, only change the sorting order, so the mark stays where the option was at
    // its first tap.
    auto& mark = marks[option.name];
    if (!mark) {
        auto* copy = Clone(source, object);
        copy->name = source->name + "_" + option.name;
        copy->SetPosition(option.Position());
        copy->SetActive(true);
        mark = copy->Need<SpriteView>();
    }
    mark->sortingOrder = isChosen ? kInFront : kBehind;
}

// ---------- Lines

void LinePools::Begin(const QuestionField& question) {
    SceneAnswer::Begin(question);
    for (auto& [option, line] : pools) Destroy(line->object);
    pools.clear();
}

void LinePools::OnFrame() {
    if (!isOpen || !Input::PointerWentDown()) return;
    constexpr int kMostStarts = 20;
    for (auto* hit : CollidersAt(Finger(), {.dimension = Dimension::Solid})) {
        int option = NumberOf(*hit->object) - 1;
        if (option < 0 || option >= kMostStarts) continue;
        if (option >= int(answer.size())) answer.resize(size_t(option) + 1, kNothing);  // scenes may list only the first start
        return Touch(*hit->object, size_t(option));
    }
}

void LinePools::Touch(const SceneObject& start, size_t option) {
    constexpr float kBelow = 0.52f;
    auto& line = pools[option];
    if (!line) {
        auto* copy = Clone(line_obj, object);
        copy->name = "line_" + std::to_string(option + 1);
        line = copy->Need<DrawLine>();
        line->option = option;
        for (auto* tip : copy->GetAllBelow<Collider>()) tip->object->GetOrAdd<Body>();  // contacts need a body, and scenes provide none
    }
    line->object->SetActive(true);
    line->object->SetLocalScale(1);
    line->object->SetPosition({start.Position().x, start.Position().y - kBelow, line->object->Position().z});
    line->isDrawn = true;
    Set(option, kNothing);
}

void LinePools::End(size_t start, int target) { Set(start, target); }
bool LinePools::IsWhole() const { return std::ranges::count_if(answer, [](int target) { return target != kNothing; }) == maxCount; }

// A line is right if both ends have the same number, such as "object_2" and "object-2". Starts
// without a line are passed over, so completeness is left to IsWhole.
bool LinePools::IsRight(const QuestionField&, const Answer& given) const {
    for (size_t i = 0; i < given.size(); ++i)
        if (given[i] != kNothing && given[i] != int(i)) return false;
    return true;
}

void DrawLine::OnFrame() {
    if (!isDrawn) return;
    // A line that is still being drawn has met no target, so it vanishes when the finger leaves or
    // the area closes.
    if (Input::PointerWentUp() || !Ref(object->GetInParents<LinePools>())->isOpen) {
        isDrawn = false;
        line->SetActive(false);
        return;
    }
    Vec2 way = Finger() - Vec2(line->Position());
    // The unturned line points up, hence the 90 degrees. With the finger 2 units straight below
    // the start, the angle is -90 - 90 = -180 and the scale 10 * 2 = 20.
    line->SetLocalAngles({0, 0, Degrees(std::atan2(way.y, way.x)) - 90});
    line->SetLocalScale({1, 10 * way.Length(), 1});
}

void DrawLine::Meet(const SceneObject& target) {
    int number = NumberOf(target, "object-");
    if (!isDrawn || number < 1) return;
    // Stops OnFrame from following the finger or hiding the line on release, and makes later
    // contacts count for nothing.
    isDrawn = false;
    Ref(object->GetInParents<LinePools>())->End(option, number - 1);
}

// ---------- Carrying items

// Items may also report their contacts through the shared trigger events.
void DragListener::OnStart() {
    TriggerEventSystem::OnTriggerEnter2D.Add(this, [this](SceneObject* thing, const UniversalEventArgs& met) {
        if (met.target) Enter(thing, *met.target);
    });
    TriggerEventSystem::OnTriggerExit2D.Add(this, [this](SceneObject* thing, const UniversalEventArgs& met) {
        if (met.target && IsZone(*met.target)) Leave(thing);
    });
}

void DragListener::Begin(const QuestionField&) {
    answer.assign(kPlaces, kNothing);
    things.fill(nullptr);
    homes.clear();
    for (auto* area : FindAll<Collider>())
        if (IsZone(*area->object)) area->object->GetOrAdd<Body>();  // scenes don't provide one
}

void DragListener::OnFrame() {
    if (isOpen && homes.empty())  // by now, they have slid into their places
        for (int i = 0; i < indexDeep && i < object->ChildCount(); ++i) homes[object->Child(i)] = object->Child(i)->Position();
    if (held && (!isOpen || Input::PointerWentUp())) Release();
    if (!isOpen) return;
    if (Input::PointerWentDown()) {
        constexpr float kReach = 0.5f;
        for (auto& hit : CastRay(Finger(), {0, 1}, kReach)) {
            if (!homes.contains(hit.collider->object)) continue;
            held = hit.collider->object;
            // An item still gliding back would otherwise be pulled away from the finger.
            Tween::StopAll(held);
            break;
        }
    }
    if (held && Input::PointerIsHeld()) held->SetPosition(Finger());
}

// Places 0 to 2 are on the left and 3 to 5 on the right. The thing must not be null, as it would
// match an empty place.
int DragListener::PlaceOf(const SceneObject* thing) const {
    auto found = std::ranges::find_if(things, [&](auto& there) { return there.Get() == thing; });
    return found == things.end() ? kNothing : int(found - things.begin());
}

// Returns the held item to its current place.
void DragListener::Release() {
    constexpr float kSeconds = 0.6f;
    int place = PlaceOf(held);
    Tween::MoveTo(held, place == kNothing ? homes[held] : places[size_t(place)], kSeconds);
    held = nullptr;
}

void DragListener::Enter(SceneObject* thing, const SceneObject& zone) {
    if (thing != held.Get() || !IsZone(zone)) return;
    int first = zone.name == "left" ? 0 : kPerSide, before = PlaceOf(thing);
    if (before != kNothing && before / kPerSide == first / kPerSide) return;
    // Takes the first free place. If the side is full, the item stays in the hand and keeps any
    // earlier place.
    for (int place = first; place < first + kPerSide; ++place) {
        if (things[size_t(place)]) continue;
        // Frees the earlier place, so that no item has two. This has to come before Release,
        // because Leave ignores items that aren't held.
        Leave(thing);
        things[size_t(place)] = thing;
        // The three places lie at -1, 0 and 1 from the middle: place 4 has first 3, so its offset
        // is 0.
        places[size_t(place)] = zone.Position() + Vec3(float(place - first - 1), 0);
        Release();
        return Set(size_t(place), thing->name.ends_with("1") ? 1 : 2);
    }
}

// Only a held item can lose its place. One that glides after Release may cross the edge of a side
// without any effect.
void DragListener::Leave(SceneObject* thing) {
    int place = PlaceOf(thing);
    if (thing != held.Get() || place == kNothing) return;
    things[size_t(place)] = nullptr;
    Set(size_t(place), kNothing);
}

bool DragListener::IsWhole() const { return std::ranges::count_if(things, [](auto& thing) { return bool(thing); }) == indexDeep; }

// Places 0 to 2 need a 1 and the others a 2. Empty places are passed over.
bool DragListener::IsRight(const QuestionField&, const Answer& given) const {
    for (int place = 0; place < kPlaces; ++place)
        if (int thing = given[size_t(place)]; thing != kNothing && thing != place / kPerSide + 1) return false;
    return true;
}

void TriggerListener::OnContactEnter(const Contact& contact) {
    auto* parent = object->Parent();
    if (!parent || !contact.otherObject) return;
    if (auto* line = parent->Get<DrawLine>()) line->Meet(*contact.otherObject);
    if (auto* area = parent->Get<DragListener>()) area->Enter(object, *contact.otherObject);
}
void TriggerListener::OnContactExit(const Contact& contact) {
    auto* area = object->Parent() ? object->Parent()->Get<DragListener>() : nullptr;
    if (area && contact.otherObject && IsZone(*contact.otherObject)) area->Leave(object);
}

}  // namespace MathTest
