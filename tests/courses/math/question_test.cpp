/*
 * Checks the questions of the math tests, first as data and then as played. The first tests build
 * small JSON packs and look at which questions ReadQuestions keeps and which answers IsRight
 * accepts, without opening a scene. The others play "tests 7" by story and solve their way to the
 * question they need, so they depend on the order of its questions: several cards to mark in the
 * fourth, lines in the fifth, sorting in the sixth.
 */
#include "courses/math/tests/question.h"

#include "../../engine/double_tap.h"
#include "../with_packs.h"
#include "engine/ui/image.h"

using namespace MathTest;

namespace {

// rest goes in before the closing brace, so it must be empty or begin with a comma. The same holds
// for more in PackOf.
std::string Option(const char* rest) { return std::string(R"({"picture":"duck","count":2)") + rest + "}"; }
std::string PackOf(const std::string& kind, const std::string& options, const std::string& more = {}) {
    return R"({"questions":[{"text":"?","kind":")" + kind + R"(","options":[)" + options + "]" + more + "}]}";
}

TEST(MathQuestions, ThatNobodyCanAnswerAreLeftOut) {
    auto right = Option(R"(,"right":true)"), wrong = Option(""), pair = Option(R"(,"partner":{"picture":"apple","count":2})");
    auto three = [](const std::string& one) { return one + "," + one + "," + one; };
    const std::string sides = R"(,"left":{"picture":"one"},"right":{"picture":"two"})";
    struct Case {
        std::string json;
        size_t good;
    };
    // A choice needs exactly one right option and a wrong one beside it; in multi not all may be
    // right; a line needs partners and a drag its two sides. Malformed input yields an empty list,
    // not an error.
    for (auto& [json, good] : std::vector<Case>{
             {PackOf("choice", right + "," + wrong), 1},      {PackOf("choice", right), 0},
             {PackOf("choice", wrong + "," + wrong), 0},      {PackOf("choice", right + "," + right), 0},
             {PackOf("multi", three(right) + "," + wrong), 1}, {PackOf("multi", three(right)), 0},
             {PackOf("line", three(pair)), 1},                {PackOf("line", pair + "," + wrong), 0},
             {PackOf("drag", three(right) + "," + three(wrong), sides), 1},
             {PackOf("drag", three(right) + "," + three(wrong)), 0},
             {R"({"questions":[7,null,{}]})", 0},           {R"({"questions":3})", 0},
             {"no json", 0},                                {"", 0}})
        EXPECT_EQ(ReadQuestions(json).size(), good) << json;
}

TEST(MathQuestions, AreRightWhenEachPartIs) {
    // at(0) throws if the question was left out, which fails the test instead of reading past the
    // end.
    auto multi = ReadQuestions(PackOf("multi", Option(R"(,"right":true)") + "," + Option("") + "," + Option(R"(,"right":true)"))).at(0);
    EXPECT_TRUE(IsRight(multi, {1, kNothing, 1}));
    // Each option has its entry, and all must fit: here the third is missing, in the next line the
    // second is too much, and an empty answer is wrong as well.
    EXPECT_FALSE(IsRight(multi, {1, kNothing, kNothing}));
    EXPECT_FALSE(IsRight(multi, {1, 1, 1}));
    EXPECT_FALSE(IsRight(multi, {}));
    DataInfo line{.kind = QuestionKind::DrawLine, .options = std::vector<SpriteField>(3)};
    // Entry i holds the partner drawn to option i, and it is right when it equals i. In {0, 2, 1}
    // the last two are crossed.
    EXPECT_TRUE(IsRight(line, {0, 1, 2}));
    EXPECT_FALSE(IsRight(line, {0, 2, 1}));
}

class MathSorting : public WithPacks {};

// A finger that comes down while the voice speaks picks nothing up.
TEST_F(MathSorting, HasRoomForAllAfterOneWasHeldTooEarly) {
    Play("tests 7\nwait Item0\ntap Item0\nwait btnSubmit\npass 5 s");
    for (int question = 1; question <= 5; ++question) Play("solve right\npass 6 s");
    // object_1 is already on the left when it is held during the speech.
    Play("drag object_1 left\npass 1 s\ntap Speaker\npass 0.3 s\nhold object_1 5 s");
    // Three things go to each side, object_1 included. Ready can be expected only if the early
    // hold has not cost it its place.
    Play("drag object_3 left\ndrag object_5 left\ndrag object_2 right\ndrag object_4 right\ndrag object_6 right\nexpect btnSubmit/Ready");
}

class MathLines : public WithPacks {};

TEST_F(MathLines, CanBeginWhileTheVoiceStillSpeaks) {
    using What = InputEvent::What;
    Play("tests 7\nwait Item0\ntap Item0\nwait btnSubmit\npass 5 s");
    for (int question = 1; question <= 4; ++question) Play("solve right\npass 6 s");
    Play("tap Speaker\npass 0.3 s");
    Vec2 from = WhereToTap(*Find("object_1")).value(), to = WhereToTap(*Find("object-1")).value();
    // Fed by hand because the finger has to stay down for 5 s while the voice speaks, and is
    // lifted only at the end.
    Input::Feed({What::PointerDown, from});
    Input::Feed({What::PointerMove, to});
    PlayFor(5);
    Input::Feed({What::PointerUp, to});
    PlayFor(0.1);
    // The width of the line's bounds is its horizontal reach, whatever its slope. From x = 300 to
    // x = 900 it must lie between 580 and 620.
    EXPECT_NEAR(Bounds(Find("line_1")->WorldCorners()).width, std::abs(to.x - from.x), 20);
}

class MathReview : public WithPacks {};

TEST_F(MathReview, MarksWhatTheChildChose) {
    Play("tests 7\nwait Item0\ntap Item0\nwait btnSubmit\npass 5 s\nsolve wrong\npass 6 s");
    for (int question = 2; question <= 6; ++question) {
        if (question == 4) {  // any number of cards may be marked
            // Two quick taps must leave the card chosen. The single tap after them clears it, so
            // "solve right" starts with no card marked.
            TapTwice(*Find("object_1"));
            Play("expect object_1/Chosen\ntap object_1\nexpect gone object_1/Chosen");
        }
        Play("solve right\npass 6 s");
    }
    Play("wait Over\ntap btnWrong\npass 0.5 s");
    int marks = 0;
    // Adds 1 for each mark on a chip. Only the first question was answered wrongly, so exactly one
    // is expected.
    for (auto* image : FindAll<Image>()) marks += image->object->Path().ends_with("chip(Clone)/Mark");
    EXPECT_EQ(marks, 1);
}

}  // namespace
