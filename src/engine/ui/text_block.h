#pragma once
#include "engine/gfx/painter.h"
#include "engine/ui/text_layout.h"

namespace engine {

struct TextColors {
    Color fill;
    Color outline{0, 0, 0, 0}, shadow{0, 0, 0, 0};
    float outlineWidth = 0;
    Vec2 shadowOffset{2, -2};
    bool operator==(const TextColors&) const = default;
};

// A text as a picture, drawn again only when something about it changes. It is drawn at its size on the screen, so that
// it is sharp on every canvas; while it grows or shrinks, the last picture is stretched.
class TextBlock {
public:
    // Lays the text out, if it isn't the same as before.
    const TextLayout& Layout(const std::string& text, const TextStyle& style, float width);

    // `place` maps the text's units to the world; `corner` is its upper left corner in these units. `toPixels` maps the
    // world to the screen, so that letters can begin on a whole pixel.
    void Draw(Painter&, const Affine& place, Vec2 corner, const TextColors&, const Affine& toPixels);

private:
    // Long texts are cut into several pictures, which are made when they come into view.
    struct Slice {
        int from, to;  // lines
        bool isDrawn = false;
        Shared<Texture> texture = nullptr;  // null if nothing is written there
        Vec2 corner;  // pixels from the text's upper left corner, y downwards
    };
    float SharpScale(float scale) const;  // limited by how large pictures may be
    void Begin(const TextColors& colors, float scale);
    bool IsInView(const Painter&, const Slice&, const Affine& place, Vec2 corner) const;
    void RenderLines(Slice& slice);

    std::string text;
    TextStyle style;
    float width = -1;
    TextLayout layout;

    std::vector<Slice> slices;
    TextColors drawnColors;
    float drawnScale = 0, lastScale = 0;
    bool isStale = true;
};

}  // namespace engine
