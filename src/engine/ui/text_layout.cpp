/*
 * Finds the place of every character of a text. The constructor decodes and shortens the text,
 * then turns it into glyphs with colours from tags, breaks these into lines and finally shifts
 * each line for its alignment; the order matters, as each step reads what the one before it left
 * in `glyphs`. Ranges and carets are answered from the finished glyphs, whose indices match the
 * decoded text because tags stay in as hidden ones.
 */
#include "engine/ui/text_layout.h"

#include "engine/base/text.h"
#include "engine/io/outside_limits.h"

namespace engine {
namespace {

constexpr std::u32string_view kNeverFirst = U"，。！？、；：）》」』】”’…—,.!?;:)%]}";
constexpr std::u32string_view kNeverLast = U"（《「『【“‘([{";

bool Is(std::u32string_view set, char32_t c) { return set.find(c) != set.npos; }
bool IsChinese(char32_t c) {
    return (c >= 0x2E80 && c < 0xA000) || (c >= 0xF900 && c < 0xFB00) || (c >= 0xFF00 && c < 0xFFF0) || c >= 0x20000;
}
bool CanBreakBetween(char32_t before, char32_t after) {
    // A line may begin only after the last of several spaces, so that spaces stay at the end of
    // the line before.
    if (before == ' ') return after != ' ';
    if (after == ' ' || Is(kNeverFirst, after) || Is(kNeverLast, before)) return false;
    return IsChinese(before) || IsChinese(after);
}

struct NamedColor {
    std::string_view name;
    uint32_t rgb;
};
constexpr NamedColor kNamedColors[] = {
    {"black", 0x000000}, {"blue", 0x0000FF}, {"brown", 0xA52A2A}, {"cyan", 0x00FFFF}, {"green", 0x008000}, {"grey", 0x808080},
    {"lime", 0x00FF00}, {"orange", 0xFFA500}, {"purple", 0x800080}, {"red", 0xFF0000}, {"white", 0xFFFFFF}, {"yellow", 0xFFFF00},
};

std::optional<Color> ReadColor(std::string_view text) {
    for (auto& c : kNamedColors)
        if (EqualIgnoreCase(text, c.name)) return Color::Hex(c.rgb);
    Color color;
    return ParseColor(text, color) ? std::optional(color) : std::nullopt;
}

struct Tag {
    size_t length = 0;           // 0: no tag
    std::optional<Color> color;  // none: the closing tag
};
Tag ReadTag(std::u32string_view text) {
    constexpr std::u32string_view kOpen = U"<color=", kClose = U"</color>";
    if (text.starts_with(kClose)) return {kClose.size(), {}};
    if (!text.starts_with(kOpen)) return {};
    auto end = text.find(U'>');
    if (end == text.npos) return {};
    auto value = Encode(text.substr(kOpen.size(), end - kOpen.size()));
    auto color = ReadColor(Trim(Replace(value, "\"", "")));
    // An unknown colour gives length 0, so the tag is written out as ordinary text.
    return color ? Tag{end + 1, color} : Tag{};
}

// A number that isn't one fails the comparison and becomes the least value.
float Within(float number, float least, float most) { return number >= least ? std::min(number, most) : least; }

}  // namespace

// `lineHeight` is computed from the member `size`, which must therefore stay declared before it.
// Size 32 and 1.25 give lines of 40.
TextLayout::TextLayout(std::string_view text, const TextStyle& style, float available)
    : size(Within(style.size, 1, TextStyle::kLargest)), lineHeight(size * Within(style.lineHeight, 0.1f, 4)) {
    // Four bytes are the most that a character takes in UTF-8, so this bounds the decoding.
    // Shorter characters can still exceed the limit, hence the second cut.
    auto characters = Decode(text.substr(0, OutsideLimits::kCharacters * 4));
    if (characters.size() > OutsideLimits::kCharacters) {
        LogWarning("a text is cut: it has over " + std::to_string(OutsideLimits::kCharacters) + " characters");
        characters.resize(OutsideLimits::kCharacters);
    }
    ReadTags(characters);
    BreakLines(style.UsedFont(), available);
    Align(style.align, available);
}

void TextLayout::ReadTags(std::u32string_view text) {
    std::vector<Color> open;
    glyphs.reserve(text.size());
    for (size_t i = 0; i < text.size();) {
        Tag tag = text[i] == '<' ? ReadTag(text.substr(i)) : Tag();
        if (!tag.length) {
            glyphs.push_back({text[i], 0, 0, 0, open.empty() ? std::nullopt : std::optional(open.back()), text[i] == '\r'});
            ++i;
            continue;
        }
        // One hidden glyph per character of the tag keeps the indices aligned with the text.
        for (size_t end = i + tag.length; i < end; ++i) glyphs.push_back({.character = text[i], .hidden = true});
        if (tag.color) {
            open.push_back(*tag.color);
            hasColors = true;
        } else if (!open.empty()) {
            // Goes back to the colour around it: after blue within red, the text is red again. A
            // closing tag without an open one is hidden and changes nothing.
            open.pop_back();
        }
    }
}

void TextLayout::StartLine(size_t first) {
    lineStarts.push_back(first);
    lineCount = int(lineStarts.size());
}

void TextLayout::BreakLines(Font& font, float available) {
    constexpr float kRounding = 0.01f;
    StartLine(0);
    float x = 0;
    size_t breakAt = 0;
    char32_t before = 0;
    for (size_t i = 0; i < glyphs.size(); ++i) {
        auto& glyph = glyphs[i];
        glyph.x = x;
        glyph.line = lineCount - 1;
        // `before` stays as it is, so a tag within a word doesn't allow a break there.
        if (glyph.hidden) continue;
        if (glyph.character == '\n') {
            StartLine(i + 1);
            x = 0;
            before = 0;
            breakAt = i + 1;
            continue;
        }
        if (before && CanBreakBetween(before, glyph.character)) breakAt = i;
        before = glyph.character;
        glyph.advance = font.Advance(glyph.character) * size;
        // A space may hang over the edge, and the first character of a line is placed even if it
        // is too wide, since a new line wouldn't help it.
        bool fits = available <= 0 || x + glyph.advance <= available + kRounding || glyph.character == ' ' || x == 0;
        if (!fits) {
            // Without a possible break since the line began, it breaks right before this
            // character. With 75 available, letters of 30 and spaces of 10, "a bc" fails at c (70
            // + 30); the break is at b, so b moves from 40 to 0 and c from 70 to 30.
            size_t first = breakAt > lineStarts.back() ? breakAt : i;
            StartLine(first);
            float shift = glyphs[first].x;
            for (size_t j = first; j <= i; ++j) {
                glyphs[j].x -= shift;
                glyphs[j].line = lineCount - 1;
            }
        }
        // Taken from the glyph and not from the old x, because a break may just have moved it.
        x = glyph.x + glyph.advance;
    }
}

void TextLayout::Align(TextAlign align, float available) {
    std::vector<float> widths(size_t(lineCount), 0.f);
    for (auto& glyph : glyphs)
        if (!glyph.hidden && glyph.character != ' ' && glyph.character != '\n')
            widths[size_t(glyph.line)] = std::max(widths[size_t(glyph.line)], glyph.x + glyph.advance);
    // Spaces didn't count above, so those at a line's end don't push it off centre. There is at
    // least one line, so the maximum exists.
    width = *std::max_element(widths.begin(), widths.end());
    float room = available > 0 ? available : width, share = AcrossPart(align);
    // A line of 120 in a room of 200 moves by 80 * 0.5 = 40 when centred.
    for (auto& glyph : glyphs) glyph.x += (room - widths[size_t(glyph.line)]) * share;
}

std::vector<Rect> TextLayout::RangeAreas(size_t from, size_t to) const {
    std::vector<Rect> areas;
    int line = -1;
    for (size_t i = from; i < to && i < glyphs.size(); ++i) {
        auto& glyph = glyphs[i];
        if (glyph.hidden || glyph.character == '\n') continue;
        // Lines never decrease from glyph to glyph, so comparing with the last one is enough to
        // get one area per line.
        if (glyph.line == line) areas.back().width = glyph.x + glyph.advance - areas.back().x;
        else areas.push_back({glyph.x, float(glyph.line) * lineHeight, glyph.advance, lineHeight});
        line = glyph.line;
    }
    return areas;
}

Vec2 TextLayout::CaretPlace(size_t index) const {
    if (index < glyphs.size()) return {glyphs[index].x, float(glyphs[index].line) * lineHeight};
    if (glyphs.empty() || glyphs.back().character == '\n') return {0, float(lineCount - 1) * lineHeight};
    return {glyphs.back().x + glyphs.back().advance, float(glyphs.back().line) * lineHeight};
}

size_t TextLayout::NearestCaret(Vec2 point) const {
    int line = std::clamp(int(point.y / lineHeight), 0, lineCount - 1);
    size_t first = lineStarts[size_t(line)];
    // The index after a line's last character already belongs to the next line, so the caret stops
    // before that character.
    size_t end = line + 1 < lineCount ? lineStarts[size_t(line) + 1] - 1 : glyphs.size();
    // The middle of a character decides: for one at 40 with an advance of 20, a point at 49 gives
    // the caret before it, and one at 51 goes on.
    for (size_t i = first; i < end; ++i)
        if (point.x < glyphs[i].x + glyphs[i].advance / 2) return i;
    return end;
}

}  // namespace engine
