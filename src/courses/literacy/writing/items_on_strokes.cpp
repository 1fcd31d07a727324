/*
 * Spreads a picture evenly along the strokes of a character. Where there is an ItemManager, the
 * places become objects with colliders; where there is a LineStep with a figure, they become the
 * beads of a skeleton that is written as JSON text and parsed at once. Both take their places from
 * PlacesOn(). The number of strokes is the number of voice slots, so those must have been added
 * before this component starts.
 */
#include "courses/literacy/writing/items_on_strokes.h"

#include <fmt/format.h>

#include "courses/literacy/writing/paint_controller.h"
#include "courses/literacy/writing/write_controller.h"

SC_CLASS(CCWrite::ItemsOnStrokes, Component, thing, spacing)

namespace CCWrite {
namespace {

constexpr float kItemSize = 0.7f;
constexpr double kBead = 0.18;  // seconds between two beads

std::string Bead(int stroke, size_t number) { return fmt::format("{}_{}", stroke, number); }

}  // namespace

void ItemsOnStrokes::OnStart() {
    if (!FaultOfStrokes().empty()) return;
    strokes = int(InScene<AudioCache>().audioClips.size());
    if (auto* manager = FindComponent<ItemManager>()) LayOut(*manager);
    auto* line = FindComponent<LineStep>();
    if (!line || !line->skeletonObject) return;
    StringBeads(*line);
    // Before each stroke, the child watches its beads appear.
    auto& writing = InScene<WriteController>();
    // The stroke number is read when a stroke is about to begin, not here, and it matches the
    // animation names given in StringBeads().
    writing.beforeStroke = [line = Ref(line), writing = Ref(&writing)](Action go) {
        line->PlayStepAnimation(std::to_string(writing->CurrentStroke()), std::move(go));
    };
}

// Evenly spaced; the last item is at the end of the stroke.
std::vector<Vec2> ItemsOnStrokes::PlacesOn(int stroke) const {
    auto nodes = NodesOf(std::to_string(stroke));
    float length = 0;
    for (size_t i = 1; i < nodes.size(); ++i) length += Distance(nodes[i - 1], nodes[i]);
    // A length of 3 with a spacing of 0.7 gives 4.29, hence 4 items, 0.75 apart. The lower limit
    // of 0.1 prevents a division by zero, and even a tiny stroke gets one item.
    int count = std::max(1, int(std::lround(length / std::max(spacing, 0.1f))));
    std::vector<Vec2> places;
    float walked = 0;
    for (size_t i = 1; i < nodes.size(); ++i) {
        float piece = Distance(nodes[i - 1], nodes[i]);
        for (; int(places.size()) < count - 1; ) {
            float next = length * float(places.size() + 1) / float(count);
            // `next` is measured from the start of the stroke, `walked` to the start of this
            // piece. With pieces of 1 and 2 and four items, the second belongs at 1.5, so it waits
            // for the second piece and lies (1.5 - 1) / 2 = 0.25 along it.
            if (next > walked + piece) break;
            places.push_back(Lerp(nodes[i - 1], nodes[i], (next - walked) / piece));
        }
        walked += piece;
    }
    // The end is added as it stands, free of rounding. This needs at least one node, as back() on
    // an empty list is undefined.
    places.push_back(nodes.back());
    return places;
}

void ItemsOnStrokes::LayOut(ItemManager& manager) {
    for (int stroke = 1; stroke <= strokes; ++stroke) {
        auto* group = manager.object->NewChild(std::to_string(stroke));
        for (auto place : PlacesOn(stroke)) {
            auto* object = group->NewChild("Item");
            object->SetPosition(place);
            auto* view = object->Add<SpriteView>();
            view->sprite = thing;
            view->sortingOrder = 2;
            auto* box = object->Add<BoxCollider>();
            box->size = Vec2(kItemSize, kItemSize) * 2;  // items are drawn at half size while they rest
            box->isTrigger = true;
            auto* item = object->Add<Item>();
            item->controller = &InScene<PaintController>();
            manager.items.push_back({item, stroke});
        }
    }
    // Runs only after the list of items is complete.
    manager.ResetStatus();
}

// Creates a figure whose parts are the beads along the strokes; its animations "1", "2" … string the beads of one stroke each.
void ItemsOnStrokes::StringBeads(LineStep& line) {
    std::string bones, slots, animations;
    auto& set = *line.itemReplace->GetCurrent();
    size_t most = 0;
    for (int stroke = 1; stroke <= strokes; ++stroke) {
        auto places = PlacesOn(stroke);
        most = std::max(most, places.size());
        std::string moves;
        // Entries are added in stroke order because Replace() walks through them by index. Their
        // names must equal the slot names below, or it throws.
        auto& contents = set.names.emplace_back().contents;
        for (size_t i = 0; i < places.size(); ++i) {
            auto name = Bead(stroke, i + 1);
            contents.push_back({name, thing});
            // The skeleton uses hundredths of a unit with y pointing down: (1.5, 2) becomes [150,
            // -200].
            bones += fmt::format(R"({}{{"name": "{}", "at": [{:.0f}, {:.0f}]}})", bones.empty() ? "" : ", ", name, places[i].x * 100, -places[i].y * 100);
            slots += fmt::format(R"({}{{"name": "{}", "display": ["bead"], "show": -1}})", slots.empty() ? "" : ", ", name);
            // Each bead is hidden (-1) at first and shows its only picture (0) at its own time,
            // the third one after 0.36 seconds.
            moves += fmt::format(R"({}"{}": {{"show": [[0, -1], [{:.2f}, 0]]}})", i ? ", " : "", name, kBead * double(i));
        }
        // Five beads give 5 * 0.18 + 0.3 = 1.2 seconds, though the last appears at 0.72. LineStep
        // waits for this whole length before it replaces the beads, so the full string stays in
        // view for a moment.
        animations += fmt::format(R"({}{{"name": "{}", "length": {:.2f}, "slot": {{{}}}}})", stroke > 1 ? ", " : "", stroke,
                                  kBead * double(places.size()) + 0.3, moves);
    }
    auto data = SkeletonData::Parse(fmt::format(
        R"({{"name": "beads", "armature": [{{"name": "beads", "origin": [0, 0], "bone": [{}], "slot": [{}], "animation": [{}]}}]}})", bones, slots, animations));
    Vec2 size = thing->PixelSize();
    auto atlas = Atlas::FromJson(fmt::format(R"({{"name": "beads", "scale": 2, "SubTexture": [{{"name": "bead", "x": 0, "y": 0, "width": {}, "height": {}}}]}})",
                                             size.x, size.y), thing->texture);
    line.skeletonObject->Build(data, atlas);
    // Item numbers restart with each stroke, so strokes share these ways and the one with the most
    // beads sets their number: strokes of 5 and 8 beads need eight.
    for (size_t i = 1; i <= most; ++i) {
        auto* way = object->NewChild("Way")->Add<TweenPath>();
        // Disabled while it is being filled in, because enabling registers the name.
        way->SetEnabled(false);
        way->pathName = "line_" + std::to_string(i);
        way->nodes.resize(3);
        way->nodeCount = 3;
        way->SetEnabled(true);
    }
}

}  // namespace CCWrite
