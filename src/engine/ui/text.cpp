/*
 * Puts text on the screen through a `TextBlock`, which keeps the layout and the pictures. `Text`
 * makes its drawn text anew only after a change, lays it out and finds the corner from the room
 * left in its rectangle; `WorldText` does the same around its object's position, scaled by
 * `kPixelsPerUnit`. Both lay out before drawing, since the block draws what it laid out last.
 */
#include "engine/ui/text.h"

#include "engine/gfx/sprite.h"
#include "engine/ui/canvas.h"

SC_CLASS(engine::Text, engine::Graphic, text, font, bold, fontSize, lineHeight, align, wraps, outline, shadow, outlineWidth, shadowOffset,
         PreferredWidth, PreferredHeight, RangeAreas)
SC_CLASS(engine::WorldText, engine::Drawable, text, font, bold, fontSize, lineHeight, align)

namespace engine {
const std::string& Text::DrawnText() {
    if (isKnown && source == text) return drawn;
    isKnown = true;
    source = text;
    return drawn = ToDrawnText();
}

const TextLayout& Text::Layout() { return block.Layout(DrawnText(), Style(), wraps ? object->Size().x : 0); }
float Text::PreferredWidth() { return std::ceil(TextLayout(DrawnText(), Style(), 0).Size().x); }
float Text::PreferredHeight() { return std::ceil(Layout().Size().y); }

Vec2 Text::Corner() {
    Rect area = object->LocalRect();
    Vec2 size = Layout().Size();
    // A wrapping layout has already shifted each line within the full width, so only unwrapped
    // text is moved sideways as a whole.
    float down = DownPart(align), across = wraps ? 0 : AcrossPart(align);
    return {area.x + (area.width - size.x) * across, area.Top() - (area.height - size.y) * down};
}

std::vector<Rect> Text::RangeAreas(int from, int to) {
    auto areas = Layout().RangeAreas(size_t(std::max(0, from)), size_t(std::max(0, to)));
    Vec2 corner = Corner();
    for (auto& area : areas) {
        area.x += corner.x;
        area.y = corner.y - area.Top();
    }
    return areas;
}

void Text::Draw(Painter& painter) {
    if (Layout().Glyphs().empty()) return;
    block.Draw(painter, object->WorldMatrix(), Corner(), {ShownColor(), outline, shadow, outlineWidth, shadowOffset},
               ToDrawnPixels(*object));
}

Rect WorldText::LocalBounds() const {
    Vec2 size = block.Layout(text, {font, bold, fontSize, lineHeight, align}, 0).Size();
    float across = AcrossPart(align), down = DownPart(align);
    // A centred text of 200 by 40 gives {-100, -20, 200, 40}.
    return {-size.x * across, -size.y * (1 - down), size.x, size.y};
}

Rect WorldText::WorldBounds() const {
    return Bounds(Apply(object->WorldMatrix() * Affine::Scaling({1 / kPixelsPerUnit, 1 / kPixelsPerUnit}), Corners(LocalBounds())));
}

void WorldText::Draw(Painter& painter) {
    // This also lays the text out, which `block.Draw` relies on.
    Rect bounds = LocalBounds();
    if (text.empty()) return;
    block.Draw(painter, object->WorldMatrix() * Affine::Scaling({1 / kPixelsPerUnit, 1 / kPixelsPerUnit}), {bounds.x, bounds.Top()},
               {color}, ToDrawnPixels(*object));
}

}  // namespace engine
