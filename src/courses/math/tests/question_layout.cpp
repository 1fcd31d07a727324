/*
 * Builds the answer areas of the question kinds and turns touches into an answer. Show clears the
 * old question, sizes the answer and calls Fill, which each layout defines: Cards marks options,
 * Lines joins them to partners, Sorting puts them on two sides. Handle passes a finger's movements
 * on as Follow and Release, and each change of the answer goes through Set, which informs the game
 * manager. Options are mixed only in where they stand; cards and answers stay indexed by the
 * option's number, which IsRight depends on.
 */
#include "courses/math/tests/question_layout.h"

#include "engine/input/pointer.h"
#include "engine/motion/tween.h"
#include "engine/scene/resources.h"
#include "engine/scene/template.h"
#include "engine/system/random.h"
#include "engine/ui/button.h"
#include "engine/ui/rounded_box.h"

SC_CLASS(MathTest::QuestionLayout, MathTest::AnswerArea)
SC_CLASS(MathTest::Cards, MathTest::QuestionLayout, Touch)
SC_CLASS(MathTest::Lines, MathTest::QuestionLayout)
SC_CLASS(MathTest::Sorting, MathTest::QuestionLayout)
SC_CLASS(MathTest::Handle, Component)

namespace MathTest {
namespace {

constexpr Color kLine = Color::Hex(0x8E63E6);

std::vector<size_t> Mixed(size_t count) {
    std::vector<size_t> order(count);
    for (size_t i = 0; i < count; ++i) order[i] = i;
    // Shuffles from the back: each round settles one place by a swap with a place up to and
    // including itself. The draw must stay below i, which in the first round is already past the
    // end.
    for (size_t i = count; i > 1; --i) std::swap(order[i - 1], order[size_t(Random::Int(0, int(i)))]);
    return order;
}

// The centre of a place in a row of `count` places.
float InRow(size_t place, size_t count, float step) { return (float(place) - float(count - 1) / 2) * step; }

}  // namespace

// Fills an area with equal pictures, sized for `most` of them although only things.count are
// drawn. Cards that share the same `most` therefore show pictures of one size, and the child can
// compare amounts.
void ShowThings(SceneObject* area, const Things& things, int most) {
    for (auto* old : area->Children()) DestroyNow(old);
    auto sprite = Load<Sprite>("pictures/" + things.picture);
    Vec2 size = area->Size();
    most = std::max(most, things.count);
    // For 6 pictures in an area of 300 by 150, the root of 6 * 2 is 3.46, so there is room for 4
    // in a row. That takes 2 rows, and a cell is the smaller of 300 / 4 and 150 / 2, here 75 both
    // ways.
    int room = std::min(most, std::max(1, int(std::ceil(std::sqrt(float(most) * size.x / size.y)))));
    float cell = std::min(size.x / float(room), size.y / float((most + room - 1) / room));
    int columns = std::min(room, things.count), rows = (things.count + columns - 1) / columns;
    for (int i = 0; i < things.count; ++i) {
        // The last row may be shorter and is centred by its own length: 5 pictures in 4 columns
        // leave one in the middle below.
        int row = i / columns, inRow = std::min(columns, things.count - row * columns);
        auto* image = area->NewChild(things.picture)->Add<Image>();
        image->sprite = sprite;
        // Lets a tap on the picture reach the card that holds it.
        image->catchesTaps = false;
        image->object->SetSize({cell * 0.94f, cell * 0.94f});
        image->object->SetAnchoredPosition({InRow(size_t(i % columns), size_t(inRow), cell), -InRow(size_t(row), size_t(rows), cell)});
    }
}

// `row` picks the member to measure, things or partner, so the two rows of a line question are
// scaled separately.
int MostThings(const DataInfo& question, Things SpriteField::*row) {
    int most = 0;
    for (auto& option : question.options) most = std::max(most, (option.*row).count);
    return most;
}

// ---------- Shared by all layouts

void QuestionLayout::Show(const DataInfo& asked) {
    for (auto* old : object->Children()) DestroyNow(old);
    question = asked;
    // Sized before Fill, with nothing done for any option. Set isn't used here, so no change is
    // reported.
    answer.assign(question.options.size(), kNothing);
    cards.clear();
    Fill();
}

SceneObject* QuestionLayout::NewCard(const std::string& name, size_t option, Things SpriteField::*row, Vec2 place, Vec2 size) {
    auto* card = Spawn("MathPrefabs/Test/Option", object);
    card->name = name;
    card->SetSize(size);
    card->SetAnchoredPosition(place);
    // Measures the whole row rather than this card, to keep the scale the same on all its cards.
    ShowThings(card->Need("Things"), question.options[option].*row, MostThings(question, row));
    return card;
}

// ---------- Cards

void Cards::Fill() {
    size_t count = question.options.size();
    auto order = Mixed(count);
    bool isColumn = question.kind == QuestionKind::UpAndDown, isGrid = question.kind == QuestionKind::MultiSelect;
    Vec2 size = isColumn ? Vec2{560, 190} : isGrid ? Vec2{196, 186} : count == 2 ? Vec2{320, 320} : Vec2{272, 300};
    bool hasTwoRows = isGrid && count > 4;
    // Rounded up, so 7 options take 4 columns: places 0 to 3 on top and 4 to 6 below, beginning at
    // the left.
    size_t columns = hasTwoRows ? (count + 1) / 2 : count;
    for (size_t i = 0; i < count; ++i) {
        // Up and down keep the order of the data, with the first option on top; the other kinds
        // are mixed.
        size_t place = isColumn ? i : order[i];
        Vec2 at{0, -InRow(place, count, size.y + 20)};
        if (!isColumn) at = {InRow(place % columns, columns, size.x + 24), 0};
        if (hasTwoRows) at.y = place < columns ? 103 : -103;
        auto* card = NewCard("object_" + std::to_string(i + 1), i, &SpriteField::things, at, size);
        auto* button = card->Add<Button>();
        button->hearsDoubleTapOnce = true;
        button->onClick.Add(this, [this, i] { Touch(int(i)); });
        cards.push_back(card);
    }
}

void Cards::Touch(int option) {
    // A closed area ignores taps, which covers both the reading aloud and the time after
    // submission.
    if (!isOpen || option < 0 || size_t(option) >= answer.size()) return;
    bool mayMarkSeveral = question.kind == QuestionKind::MultiSelect;
    // Only in multi-select does a second tap take the mark away. Elsewhere the old choice is wiped
    // first and the tapped card is marked, so tapping it again changes nothing.
    int given = mayMarkSeveral && answer[size_t(option)] != kNothing ? kNothing : 1;
    if (!mayMarkSeveral) std::ranges::fill(answer, kNothing);
    Set(size_t(option), given);
    for (size_t i = 0; i < cards.size(); ++i) cards[i]->Need("Chosen")->SetActive(answer[i] != kNothing);
}

// Answers by itself through Touch, so the area must be open. For a wrong choice among three, both
// wrong cards are touched in turn and the last stays marked. Multi-select must start without
// marks, since touching a marked card clears it.
void Cards::Play(bool rightly) {
    for (size_t i = 0; i < question.options.size(); ++i)
        if (question.options[i].right == rightly) Touch(int(i));
}

// ---------- Lines

void Lines::Fill() {
    lines.clear();
    targets.clear();
    size_t count = question.options.size();
    // Up to 4 pairs stand 200 apart; 5 have to share the width, at 880 / 5 = 176, with cards 148
    // wide.
    float step = std::min(200.f, 880 / float(count)), side = step - 28;
    auto order = Mixed(count);
    // Made before the cards, so that the lines come earlier among the siblings and the cards cover
    // their ends.
    for (size_t i = 0; i < count; ++i) {
        auto* line = object->NewChild("line_" + std::to_string(i + 1));
        // With the pivot in the middle of its left end, the line grows and turns around its
        // starting point.
        line->SetPivot({0, 0.5f});
        auto* stroke = line->Add<RoundedBox>();
        stroke->color = kLine;
        stroke->lineWidth = 0;
        stroke->radius = -1;
        stroke->catchesTaps = false;
        line->SetActive(false);
        lines.push_back(line);
    }
    for (size_t i = 0; i < count; ++i) {
        auto* start = NewCard("object_" + std::to_string(i + 1), i, &SpriteField::things, {InRow(i, count, step), 120}, {side, 170});
        auto* handle = start->Add<Handle>();
        handle->onFollow = WhileHere([this, i](Vec2 world) { Follow(int(i), world); });
        handle->onRelease = WhileHere([this, i](Vec2 world) { Release(int(i), world); });
        cards.push_back(start);
        // Only the place is mixed: targets[i] is still the partner of option i.
        targets.push_back(NewCard("object-" + std::to_string(i + 1), i, &SpriteField::partner, {InRow(order[i], count, step), -120}, {side, 170}));
    }
}

int Lines::TargetAt(Vec2 world) const {
    for (size_t i = 0; i < targets.size(); ++i)
        if (targets[i]->LocalRect().Contains(targets[i]->ToLocal(world))) return int(i);
    return kNothing;
}

// Stretches the line from the lower edge of its start to a point in the world.
void Lines::Stretch(int option, Vec2 end) {
    constexpr float kThickness = 14;
    auto& line = lines[size_t(option)];
    auto& start = *cards[size_t(option)];
    // Both points are in the layout's coordinates. For a card 170 high the line starts 85 - 8 = 77
    // below its centre, a little inside the edge.
    Vec2 from = start.AnchoredPosition() - Vec2{0, start.Size().y / 2 - 8}, way = object->ToLocal(end) - from;
    line->SetActive(true);
    line->SetAnchoredPosition(from);
    line->SetSize({std::max(kThickness, way.Length()), kThickness});
    // A way straight down, such as (0, -200), gives -90 degrees.
    line->SetLocalAngles({0, 0, Degrees(std::atan2(way.y, way.x))});
}

void Lines::Follow(int option, Vec2 world) {
    if (!isOpen) return;
    int target = TargetAt(world);  // the line snaps to it
    auto* drawn = target == kNothing ? nullptr : targets[size_t(target)].Get();
    Stretch(option, drawn ? drawn->ToWorld({0, drawn->Size().y / 2 - 8}) : world);
    // Taking up a line again withdraws its answer, so it can't be submitted half drawn. The check
    // avoids reporting a change on every movement.
    if (answer[size_t(option)] != kNothing) Set(size_t(option), kNothing);
}
void Lines::Release(int option, Vec2 world) {
    if (!isOpen) return;
    Follow(option, world);  // the finger may have moved here while nothing could be drawn
    int target = TargetAt(world);
    lines[size_t(option)]->SetActive(target != kNothing);
    // Over empty space the target is kNothing, so the line vanishes and the answer stays open.
    // Several lines may end at one partner; at most one of them is right.
    Set(size_t(option), target);
}

void Lines::Play(bool rightly) {
    for (int i = 0, count = int(cards.size()); i < count; ++i) {
        // A wrong run shifts each line by one partner: with 3 pairs, 0 goes to 1, 1 to 2 and 2 to
        // 0. This needs at least two pairs, as IsGood demands.
        auto& target = targets[size_t(rightly ? i : (i + 1) % count)];
        Follow(i, target->Position());
        Release(i, target->Position());
    }
}

// ---------- Sorting

void Sorting::Fill() {
    constexpr float kThing = 128;
    homes.clear();
    // A slot holds the number of the option lying in it, or kNothing while it is free.
    for (auto& side : slots) side.fill(kNothing);
    // Both signs must be present, which IsGood ensures for this kind. Their order, left then
    // right, gives the side numbers used in the answer.
    const Things* signs[] = {&*question.left, &*question.right};
    for (size_t side = 0; side < sides.size(); ++side) {
        sides[side] = Spawn("MathPrefabs/Test/Side", object);
        sides[side]->name = side ? "right" : "left";
        sides[side]->SetAnchoredPosition({side ? 232.f : -232.f, -68});
        ShowThings(sides[side]->Need("Sign"), *signs[side]);
    }
    auto order = Mixed(question.options.size());
    for (size_t i = 0; i < question.options.size(); ++i) {
        // The home of option i, wherever the mixing put it. Six options stand 146 apart, from x =
        // -365 to 365.
        homes.push_back({InRow(order[i], order.size(), kThing + 18), 148});
        auto* thing = NewCard("object_" + std::to_string(i + 1), i, &SpriteField::things, homes.back(), {kThing, kThing});
        auto* handle = thing->Add<Handle>();
        handle->onFollow = WhileHere([this, i](Vec2 world) { Follow(int(i), world); });
        handle->onRelease = WhileHere([this, i](Vec2 world) { Release(int(i), world); });
        cards.push_back(thing);
    }
}

Vec2 Sorting::PlaceOf(int side, int slot) const {
    constexpr float kStep = 138;
    // In the layout's coordinates, like the homes, so that Release can move a piece to either kind
    // of goal.
    return sides[size_t(side)]->AnchoredPosition() + Vec2{InRow(size_t(slot), kSlots, kStep), -36};
}

void Sorting::Follow(int option, Vec2 world) {
    if (!isOpen) return;
    // Frees the old slot as soon as the piece is lifted; otherwise one put back on its own side
    // would take a second slot.
    for (auto& side : slots) std::ranges::replace(side, option, kNothing);
    auto& thing = cards[size_t(option)];
    // Keeps the moving piece in front of the others.
    thing->SetAsLastSibling();
    thing->SetAnchoredPosition(object->ToLocal(world));
    if (answer[size_t(option)] != kNothing) Set(size_t(option), kNothing);
}

// Puts the option into the first free slot of its side, or sends it home if the side is full.
void Sorting::Release(int option, Vec2 world) {
    constexpr float kSeconds = 0.25f;
    if (!isOpen) return;
    Follow(option, world);  // the finger may have come down while nothing could be moved
    auto& thing = cards[size_t(option)];
    // Home unless a side takes the piece. Follow has already cleared its answer, so a piece sent
    // home counts as not placed.
    Vec2 goal = homes[size_t(option)];
    for (int side = 0; side < kSides; ++side) {
        auto& places = slots[size_t(side)];
        // Slots freed in the middle are filled first: with the first taken and the second empty,
        // the piece goes into the second.
        auto free = std::ranges::find(places, kNothing);
        if (free == places.end() || !sides[size_t(side)]->LocalRect().Contains(sides[size_t(side)]->ToLocal(world))) continue;
        *free = option;
        goal = PlaceOf(side, int(free - places.begin()));
        Set(size_t(option), side);
    }
    // The answer is already set; only the picture still has to travel.
    Tween::MoveLocalTo(thing, goal, kSeconds).Ease(Ease::QuadOut);
}

void Sorting::Play(bool rightly) {
    for (size_t i = 0; i < cards.size(); ++i) {
        // The comparison gives the side: for a right run, an option marked right goes to side 1
        // and the others to 0; for a wrong run the two are exchanged.
        auto goal = sides[size_t(question.options[i].right == rightly)]->Position();
        Follow(int(i), goal);
        Release(int(i), goal);
    }
}

// ---------- A finger

void Handle::OnPointerDown(const PointerEvent& event) {
    // Touching counts as a first movement, so a piece or line reacts before the finger is dragged.
    if (onFollow) onFollow(WorldPoint(event));
}
void Handle::OnDrag(const PointerEvent& event) {
    if (onFollow) onFollow(WorldPoint(event));
}
void Handle::OnPointerUp(const PointerEvent& event) {
    if (onRelease) onRelease(WorldPoint(event));
}

}  // namespace MathTest
