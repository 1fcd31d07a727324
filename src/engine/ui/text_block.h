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

// A text as a picture, made anew only when something about it changes. It is drawn at the size that it has on the
// screen, so that it is sharp on every canvas; while something makes it grow or shrink, the last picture is stretched.
class TextBlock {
public:
    // Lays the text out, if it isn't the same as before.
    const TextLayout& Layout(const std::string& text, const TextStyle& style, float width);

    // `place` leads from units with the text's upper left corner at `corner` to the world. `pixels`: of one unit on the
    // screen. `toPixels` leads from the world to the screen, for letters that begin on a whole pixel.
    void Draw(Painter&, const Affine& place, Vec2 corner, const TextColors&, const Affine& toPixels);

private:
    // Long texts are cut into several pictures, which are made when they come into view.
    struct Slice {
        int from, to;  // lines
        bool isDrawn = false;
        Shared<Texture> texture = nullptr;  // none where nothing is written
        Vec2 corner;  // pixels from the text's upper left corner, y downwards
    };
    float SharpScale(float scale) const;  // as far as pictures may be that large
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
