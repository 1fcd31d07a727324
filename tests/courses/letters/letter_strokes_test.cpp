/*
 * Compares letter strokes with a table of stroke counts and boxes, then covers text that has no
 * strokes.
 */
#include "courses/letters/letter_strokes.h"

#include <gtest/gtest.h>

#include "../../engine/play.h"
#include "courses/letters/letter_pack.h"

TEST(LetterStrokes, LettersStandSideBySide) {
    struct Case {
        const char* text;
        size_t strokes;
        Rect bounds;
    };
    const Case cases[] = {
        {"l", 1, {0, 0, 0, 2}},
        {"x", 2, {0, 0, 0.8f, 1}},
        {"zh", 3, {0, 0, 2.05f, 2}},
        {"īn", 4, {0, 0, 1.45f, 1.5f}},  // the mark takes the place of the dot
        {"lí", 3, {0, 0, 0.95f, 2}},     // the mark is wider than its letter
        {"ǐh", 4, {0, 0, 1.8f, 2}},
        {"ǜ", 5, {0, 0, 0.8f, 1.45f}},
    };
    for (auto& [text, strokes, bounds] : cases) {
        auto found = StrokesOfLetters(text, 0.2f);
        EXPECT_EQ(found.size(), strokes) << text;
        auto all = BoundsOf(found);
        // The width may differ by 0.12 either way, while the top only has a lower limit. The left
        // edge and the bottom are not compared.
        EXPECT_NEAR(all.width, bounds.width, 0.12f) << text;
        EXPECT_GE(all.Top(), bounds.Top() - 0.01f) << text;
    }
    // One character without strokes is enough to refuse the whole text.
    EXPECT_FALSE(HasLetterStrokes("a1"));
    EXPECT_THROW(StrokesOfLetters("字", 0.2f), std::exception);
}
