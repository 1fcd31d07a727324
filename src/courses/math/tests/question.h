#pragma once
#include "engine/io/json.h"
#include "engine/prelude.h"

namespace MathTest {

enum class QuestionKind { Choice, MultiSelect, UpAndDown, DrawLine, Drag };

// So many of one picture.
struct Things {
    std::string picture;
    int count = 1;
    void JsonMap(const Json& data);
};

struct SpriteField {
    Things things;
    bool right = false;  // one of the answers; of things to be sorted: those that belong on the right
    Things partner;      // where its line leads
};

// A question of a maths test, as its pack tells it.
struct DataInfo {
    std::string text;  // it is spoken too
    QuestionKind kind = QuestionKind::Choice;
    std::vector<SpriteField> options;
    std::optional<Things> left, right;  // the two places into which things are sorted

    void JsonMap(const Json& data);
    bool IsGood() const;  // a child can answer it, rightly and wrongly
};

// All that make sense; what doesn't is logged and left out.
std::vector<DataInfo> ReadQuestions(const std::string& json);

// What a child has done with each option: kNothing, or 1 when it is chosen, the number of the partner to which its line leads,
// or the side on which it lies (0 left, 1 right).
using Answer = std::vector<int>;
constexpr int kNothing = -1;

bool IsRight(const DataInfo& question, const Answer& answer);
bool IsRight(const DataInfo& question, const Answer& answer, size_t option);  // that part of it

}  // namespace MathTest
SC_ENUM(MathTest::QuestionKind, Choice, MultiSelect, UpAndDown, DrawLine, Drag)
