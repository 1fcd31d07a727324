#pragma once
#include "engine/ui/graphic.h"
#include "engine/ui/text_block.h"

namespace engine {

// Words on a canvas, set within the rectangle of their object; what is too long goes on beyond its lower edge.
// `<color=#FF7A59>` and `<color=red>` colour a part of them.
class Text : public Graphic {
public:
    std::string text;
    Shared<Font> font;  // none: the standard one
    bool bold = false;
    float fontSize = 32;
    float lineHeight = 1.25f;  // of the size
    TextAlign align = TextAlign::MiddleCenter;
    bool wraps = true;  // false: only line breaks in the text begin a new line
    Color outline{0, 0, 0, 0}, shadow{0, 0, 0, 0};
    float outlineWidth = 3;
    Vec2 shadowOffset{2, -2};

    // The room that the text asks for: as one line, and with lines broken as they are.
    float PreferredWidth();
    float PreferredHeight();

    // Where a range of the drawn text stands, one rectangle a line, in the object's own coordinates.
    std::vector<Rect> RangeAreas(int from, int to);
    const TextLayout& Layout();
    Vec2 Corner();  // upper left corner of the layout, in the object's own coordinates

    void Draw(Painter&) override;

protected:
    // What is drawn instead of `text`. Called after every change of it, and after `ShowAnew`.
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

// Words in the world, between sprites; the size is in hundredths of a unit.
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
