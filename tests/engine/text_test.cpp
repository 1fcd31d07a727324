/*
 * Checks where text is broken into lines and where its glyphs, ranges and carets lie. At size 10 a
 * Chinese character is 10 wide, so four fill the width of 40 used throughout.
 */
#include <gtest/gtest.h>

#include "engine/prelude.h"
#include "engine/ui/text_layout.h"

namespace {

// Joins the visible characters and puts a bar where the line number changes. A line break belongs
// to the line it ends, so an empty line still has a glyph and "一\n\n二" gives two bars.
std::string Lines(const TextLayout& layout) {
    std::string text;
    int line = 0;
    for (auto& glyph : layout.Glyphs()) {
        if (glyph.line != line) text += "|";
        line = glyph.line;
        if (!glyph.hidden && glyph.character != '\n') text += Encode(glyph.character);
    }
    return text;
}

TEST(TextLayout, BreaksLinesAsChineseAndEnglishDo) {
    struct {
        const char *text, *lines;
    } cases[] = {
        {"一二三四五六", "一二三四|五六"},
        {"一二三四。五", "一二三|四。五"},           // no line begins with 。
        {"一二三《四》", "一二三|《四》"},           // none ends with 《
        {"ab cd efg hmmm", "ab cd |efg |hmmm"},    // words stay whole
        {"abcdefghijklmnop", "abcdefg|hijklmn|op"},  // unless they are longer than a line
        {"一\n\n二", "一||二"},
        {"一<color=red>二三</color>四五", "一二三四|五"},
        {"1<2 <color=no>", "1<2 |<color=|no>"},  // what isn't a tag is text
    };
    for (auto& c : cases) EXPECT_EQ(Lines(TextLayout(c.text, {.size = 10}, 40)), c.lines) << c.text;
}

TEST(TextLayout, ARangeHasOneRectangleALineAndCountsTags) {
    std::string text = "一二<color=#FF0000>三四五六</color>";
    TextLayout layout(text, {.size = 10, .lineHeight = 2, .align = TextAlign::UpperLeft}, 40);
    // Positions count the tag's 15 characters: 三 is at 17 and the end, 21, is excluded. 三四 end the
    // first line, 五六 fill the second, each 20 high from size 10 times line height 2.
    auto areas = layout.RangeAreas(17, 21);
    ASSERT_EQ(areas.size(), 2u);
    EXPECT_EQ(areas[0], (Rect{20, 0, 20, 20}));
    EXPECT_EQ(areas[1], (Rect{0, 20, 20, 20}));
    EXPECT_EQ(layout.Glyphs()[17].color, Color(1, 0, 0, 1));
    TextLayout right("一二", {.size = 10, .align = TextAlign::LowerRight}, 40);
    EXPECT_FLOAT_EQ(right.Glyphs()[0].x, 20);
    // Aligned right, the two characters start at 20 and 30; 31 is nearest to the caret at 30,
    // before the second.
    EXPECT_EQ(right.NearestCaret({31, 0}), 1u);
}

}  // namespace
