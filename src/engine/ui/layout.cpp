/*
 * Sizes and places children in rows, columns and grids, and fits objects to their text. Items
 * enter a shared list when they are made; the layout phase runs the active ones from the deepest
 * up, so outer groups measure finished children. A group whose state differs from the last one
 * measures through `Arrange`, sets its own size, and calls `Arrange` again to place.
 */
#include "engine/ui/layout.h"

#include "engine/core/world.h"
#include "engine/ui/text.h"

SC_CLASS(engine::LayoutItem, engine::Component)
SC_CLASS(engine::LayoutGroup, engine::LayoutItem, paddingLeft, paddingRight, paddingTop, paddingBottom, align, fitsWidth, fitsHeight, LayoutNow)
SC_CLASS(engine::RowLayout, engine::LayoutGroup, spacing)
SC_CLASS(engine::ColumnLayout, engine::LayoutGroup, spacing)
SC_CLASS(engine::GridLayout, engine::LayoutGroup, cellSize, spacing, columns, rows)
SC_CLASS(engine::FitText, engine::LayoutItem, width, height, maxWidth)

namespace engine {
namespace {

std::vector<SceneObject*> Participants(const SceneObject& object) {
    auto children = object.Children();
    std::erase_if(children, [](auto* child) { return !child->IsActive() || !child->HasRect(); });
    return children;
}

std::vector<LayoutItem*>& Items() {
    // Never freed, so that items destroyed late at exit can still remove themselves.
    static auto* items = new std::vector<LayoutItem*>;
    return *items;
}

void RunItems(const SceneObject* top, bool evenClean) {
    std::vector<std::pair<int, LayoutItem*>> due;
    for (auto* item : Items()) {
        if (!item->object || item->IsGone() || !item->IsActiveAndEnabled() || (top && !item->object->IsBelow(*top))) continue;
        int depth = 0;
        for (auto* o = item->object; o; o = o->Parent()) ++depth;
        // Negated so that sorting upwards puts the deepest first: a depth of 5 gives -5 and comes
        // before -2.
        due.emplace_back(-depth, item);
    }
    std::stable_sort(due.begin(), due.end(), [](auto& a, auto& b) { return a.first < b.first; });
    for (auto& [depth, item] : due) item->Run(evenClean);
}

StepHook layouts(Phase::Layout, [] { RunItems(nullptr, false); });

}  // namespace

LayoutItem::LayoutItem() { Items().push_back(this); }
LayoutItem::~LayoutItem() { std::erase(Items(), this); }

void LayoutNow(SceneObject& top) { RunItems(&top, false); }
// Passes true, so groups run even when unchanged, unlike with the free function.
void LayoutGroup::LayoutNow() { RunItems(object, true); }

void LayoutGroup::Put(SceneObject& child, Vec2 upperLeft) {
    Vec2 size = child.Size();
    child.SetInset(Edge::Left, upperLeft.x, size.x);
    child.SetInset(Edge::Top, upperLeft.y, size.y);
}

LayoutGroup::State LayoutGroup::Now(const std::vector<SceneObject*>& children) const {
    State now;
    for (auto* child : children) {
        now.children.push_back(child->GetHandle());
        now.sizes.push_back(child->Size());
    }
    now.sizes.push_back(object->Size());
    now.settings = Settings();
    for (float f : {paddingLeft, paddingRight, paddingTop, paddingBottom, float(align), float(fitsWidth), float(fitsHeight)})
        now.settings.push_back(f);
    return now;
}

void LayoutGroup::Run(bool evenClean) {
    auto children = Participants(*object);
    if (!evenClean && Now(children) == last) return;
    Vec2 padding{paddingLeft + paddingRight, paddingTop + paddingBottom};
    Vec2 needed = children.empty() ? Vec2() : Arrange(children, {}, true);
    Vec2 size = object->Size();
    object->SetSize({fitsWidth ? needed.x + padding.x : size.x, fitsHeight ? needed.y + padding.y : size.y});
    // What is left over is shared out by alignment: an object 300 wide with padding 20 and
    // children needing 100 leaves 180, and a part of 0.5 moves them by 90.
    Vec2 rest = object->Size() - padding - needed;
    if (!children.empty())
        Arrange(children, {paddingLeft + rest.x * AcrossPart(align), paddingTop + rest.y * DownPart(align)}, false);
    // Taken after placing, since `SetSize` and `Arrange` may have changed sizes; an earlier state
    // would differ in the next frame and trigger the work again.
    last = Now(children);
}

Vec2 RowLayout::Arrange(const std::vector<SceneObject*>& children, Vec2 corner, bool measureOnly) {
    float height = 0, x = corner.x;
    for (auto* child : children) height = std::max(height, child->Size().y);
    for (auto* child : children) {
        Vec2 size = child->Size();
        if (!measureOnly) Put(*child, {x, corner.y + (height - size.y) * DownPart(align)});
        x += size.x + spacing;
    }
    // The loop adds a gap behind the last child too, which is taken off here.
    return {x - spacing - corner.x, height};
}

Vec2 ColumnLayout::Arrange(const std::vector<SceneObject*>& children, Vec2 corner, bool measureOnly) {
    float width = 0, y = corner.y;
    for (auto* child : children) width = std::max(width, child->Size().x);
    for (auto* child : children) {
        Vec2 size = child->Size();
        if (!measureOnly) Put(*child, {corner.x + (width - size.x) * AcrossPart(align), y});
        y += size.y + spacing;
    }
    return {width, y - spacing - corner.y};
}

Vec2 GridLayout::Arrange(const std::vector<SceneObject*>& children, Vec2 corner, bool measureOnly) {
    int count = int(children.size());
    Vec2 pitch = cellSize + spacing;
    // A row of n cells has n - 1 gaps, so one gap is added to the width: 320 with cells of 100 and
    // gaps of 10 gives 330 / 110 = 3. The 0.01 keeps rounding from losing a column.
    int fitting = std::max(1, int((object->Size().x - paddingLeft - paddingRight + spacing.x + 0.01f) / std::max(1.f, pitch.x)));
    // Rounds up: 7 children in 3 rows need 6 / 3 + 1 = 3 columns.
    int across = rows > 0 ? (count - 1) / rows + 1 : columns > 0 ? columns : fitting;
    int down = rows > 0 ? rows : (count - 1) / across + 1;
    if (!measureOnly) {
        for (int i = 0; i < count; ++i) {
            int column = rows > 0 ? i / rows : i % across, row = rows > 0 ? i % rows : i / across;
            children[size_t(i)]->SetSize(cellSize);
            Put(*children[size_t(i)], corner + pitch * Vec2(float(column), float(row)));
        }
    }
    // Unused columns and rows don't count: 2 children with 5 columns need the width of 2.
    return pitch * Vec2(float(std::min(across, count)), float(std::min(down, count))) - spacing;
}

void FitText::Run(bool) {
    auto* text = Get<Text>();
    if (!text) return;
    Vec2 size = object->Size();
    if (width) {
        float wanted = text->PreferredWidth();
        object->SetSize({maxWidth > 0 ? std::min(wanted, maxWidth) : wanted, size.y});
    }
    // Comes after the width, because that decides where the text wraps.
    if (height) object->SetSize({object->Size().x, text->PreferredHeight()});
}

}  // namespace engine
