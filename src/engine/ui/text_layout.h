#pragma once
#include "engine/ui/font.h"

namespace engine {

enum class TextAlign { UpperLeft, UpperCenter, UpperRight, MiddleLeft, MiddleCenter, MiddleRight, LowerLeft, LowerCenter, LowerRight };
}  // namespace engine
SC_ENUM(engine::TextAlign, UpperLeft, UpperCenter, UpperRight, MiddleLeft, MiddleCenter, MiddleRight, LowerLeft, LowerCenter, LowerRight)
namespace engine {

// The share of the free room that lies to the left, and above.
constexpr float AcrossPart(TextAlign align) { return float(int(align) % 3) / 2; }
constexpr float DownPart(TextAlign align) { return float(int(align) / 3) / 2; }

struct TextStyle {
    Shared<Font> font;  // null: the standard one
    bool bold = false;
    float size = 32;
    float lineHeight = 1.25f;  // in font sizes
    TextAlign align = TextAlign::MiddleCenter;
    bool operator==(const TextStyle&) const = default;
    Font& UsedFont() const { return font ? *font : Font::Standard(bold); }

    static constexpr float kLargest = 2000;  // larger sizes in a file are drawn in this one
};

// The place of each character of a text. Colour tags (`<color=#FF7A59>`, `<color=red>`, `</color>`) are characters too,
// without width, so that indices are the same as in the text. Lengths are in the units of the font size; y runs downwards.
class TextLayout {
public:
    struct Glyph {
        char32_t character;
        float x = 0, advance = 0;
        int line = 0;
        std::optional<Color> color;  // from a tag
        bool hidden = false;
    };

    TextLayout() = default;
    // Lines are broken at `width`; 0 never breaks them. Chinese may break anywhere but before 。 and after 《.
    TextLayout(std::string_view text, const TextStyle& style, float width);

    const std::vector<Glyph>& Glyphs() const { return glyphs; }
    int LineCount() const { return lineCount; }
    float FontSize() const { return size; }
    float LineHeight() const { return lineHeight; }
    float Baseline(int line) const { return (float(line) + 0.5f) * lineHeight + 0.38f * size; }
    Vec2 Size() const { return {width, float(lineCount) * lineHeight}; }  // of the written part
    bool HasColors() const { return hasColors; }

    // One rectangle for each line that the range touches.
    std::vector<Rect> RangeAreas(size_t from, size_t to) const;
    // The caret's place before this character, or at the end of the text.
    Vec2 CaretPlace(size_t index) const;
    size_t NearestCaret(Vec2 point) const;

private:
    void ReadTags(std::u32string_view text);
    void BreakLines(Font& font, float available);
    void Align(TextAlign align, float available);
    void StartLine(size_t first);

    std::vector<Glyph> glyphs;
    std::vector<size_t> lineStarts;
    float size = 0, lineHeight = 0, width = 0;
    int lineCount = 0;
    bool hasColors = false;
};

}  // namespace engine
