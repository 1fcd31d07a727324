#pragma once
#include "engine/ui/graphic.h"
#include "engine/ui/text_block.h"

namespace engine {

// A text on a canvas, within the rectangle of its object; if it is too long, it goes on beyond the lower edge.
// `<color=#FF7A59>` and `<color=red>` colour a part of it.
class Text : public Graphic {
public:
    std::string text;
    Shared<Font> font;  // null: the standard one
    bool bold = false;
    float fontSize = 32;
    float lineHeight = 1.25f;  // in font sizes
    TextAlign align = TextAlign::MiddleCenter;
    bool wraps = true;  // false: only line breaks in the text begin a new line
    Color outline{0, 0, 0, 0}, shadow{0, 0, 0, 0};
    float outlineWidth = 3;
    Vec2 shadowOffset{2, -2};

    // The room that the text needs: its width without wrapping, and its height with the present line breaks.
    float PreferredWidth();
    float PreferredHeight();

    // The place of a range of the drawn text, one rectangle per line, in the object's own coordinates.
    std::vector<Rect> RangeAreas(int from, int to);
    const TextLayout& Layout();
    Vec2 Corner();  // upper left corner of the layout, in the object's own coordinates

    void Draw(Painter&) override;

protected:
    // The text that is drawn instead of `text`. Called after every change of `text`, and after `ShowAnew`.
    virtual std::string ToDrawnText() { return text; }
    void ShowAnew() { isKnown = false; }

private:
    SC_PRIVATE;
    const std::string& DrawnText();
    TextStyle Style() const { return {font, bold, fontSize, lineHeight, align}; }

    TextBlock block;
    std::string source, drawn;
    bool isKnown = false;
};

// A text in the world, between sprites; the font size is in hundredths of a unit.
class WorldText : public Drawable {
public:
    std::string text;
    Shared<Font> font;
    bool bold = false;
    float fontSize = 32;
    float lineHeight = 1.25f;
    TextAlign align = TextAlign::MiddleCenter;  // the object's position is this point of the text

    void Draw(Painter&) override;
    Rect WorldBounds() const override;

private:
    SC_PRIVATE;
    Rect LocalBounds() const;
    mutable TextBlock block;
};

}  // namespace engine
