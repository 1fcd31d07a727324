#pragma once
#include "engine/io/json.h"
#include "engine/prelude.h"

namespace MathTest {

enum class QuestionKind { Choice, MultiSelect, UpAndDown, DrawLine, Drag };

// A picture, shown `count` times.
struct Things {
    std::string picture;
    int count = 1;
    void JsonMap(const Json& data);
};

struct SpriteField {
    Things things;
    bool right = false;  // a right answer; in sorting questions, whether it belongs on the right-hand side
    Things partner;      // the other end of its line
};

// A question of a maths test, as described by its pack.
struct DataInfo {
    std::string text;  // also read aloud
    QuestionKind kind = QuestionKind::Choice;
    std::vector<SpriteField> options;
    std::optional<Things> left, right;  // in sorting questions, the two places for the options

    void JsonMap(const Json& data);
    bool IsGood() const;  // it can be answered both rightly and wrongly
};

// Leaves out questions that make no sense, and logs them.
std::vector<DataInfo> ReadQuestions(const std::string& json);

// What the child has done with each option: kNothing, or 1 if it is chosen, the index of the partner at the end of its line, or
// the side on which it was put (0 left, 1 right).
using Answer = std::vector<int>;
constexpr int kNothing = -1;

bool IsRight(const DataInfo& question, const Answer& answer);
bool IsRight(const DataInfo& question, const Answer& answer, size_t option);  // checks a single option

}  // namespace MathTest
SC_ENUM(MathTest::QuestionKind, Choice, MultiSelect, UpAndDown, DrawLine, Drag)
