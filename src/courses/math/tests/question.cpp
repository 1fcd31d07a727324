/*
 * Turns the JSON of a pack into questions and judges answers to them. ReadQuestions parses the
 * file, fills a DataInfo for each entry and keeps those that pass IsGood, so later code can rely
 * on the option counts and on both sides of a sorting question being there. IsRight then compares
 * an answer, one number per option, with the data; its meaning depends on the kind of question.
 */
#include "courses/math/tests/question.h"

#include "base/json_data_converter.h"

namespace MathTest {
namespace {

using In = JsonDataConverter;

constexpr int kMostThings = 12;
constexpr size_t kMostOptions = 8, kMostLines = 5, kMostSorted = 6;

constexpr std::pair<const char*, QuestionKind> kKinds[] = {{"choice", QuestionKind::Choice}, {"multi", QuestionKind::MultiSelect},
                                                           {"updown", QuestionKind::UpAndDown}, {"line", QuestionKind::DrawLine},
                                                           {"drag", QuestionKind::Drag}};

// Anything but an object counts as absent. A partner then keeps its empty picture, which IsGood
// refuses in line questions.
std::optional<Things> ReadThings(const Json& data) {
    if (!data.IsObject()) return {};
    Things things;
    things.JsonMap(data);
    return things;
}

}  // namespace

void Things::JsonMap(const Json& data) {
    picture = In::GetString(data, "picture");
    // A missing count means 1; 0 becomes 1 and 20 becomes 12, so there is always something to
    // draw.
    count = std::clamp(In::GetInt(data, "count", 1), 1, kMostThings);
}

void DataInfo::JsonMap(const Json& data) {
    text = In::GetString(data, "text");
    // An unknown kind matches no row and leaves the default, Choice.
    for (auto& [name, known] : kKinds)
        if (In::GetString(data, "kind") == name) kind = known;
    auto list = data["options"];
    for (size_t i = 0; list.IsList() && i < list.Count(); ++i) {
        SpriteField option{.right = In::GetBool(list[i], "right")};
        option.things.JsonMap(list[i]);
        if (auto partner = ReadThings(list[i]["partner"])) option.partner = *partner;
        options.push_back(std::move(option));
    }
    left = ReadThings(data["left"]);
    right = ReadThings(data["right"]);
}

bool DataInfo::IsGood() const {
    auto rights = size_t(std::ranges::count(options, true, &SpriteField::right));
    // At least one right and one wrong option; otherwise marking everything or nothing would be
    // the answer.
    bool isMixed = rights > 0 && rights < options.size();
    switch (kind) {
        case QuestionKind::Choice: return rights == 1 && options.size() >= 2 && options.size() <= 3;
        case QuestionKind::UpAndDown: return rights == 1 && options.size() == 2;
        case QuestionKind::MultiSelect: return isMixed && options.size() <= kMostOptions;
        case QuestionKind::DrawLine:
            return options.size() >= 2 && options.size() <= kMostLines &&
                   std::ranges::none_of(options, [](auto& option) { return option.partner.picture.empty(); });
        // Half of the six options belong on each side, so three must be marked right.
        case QuestionKind::Drag: return left && right && rights * 2 == options.size() && options.size() == kMostSorted;
    }
    return false;
}

std::vector<DataInfo> ReadQuestions(const std::string& json) {
    std::vector<DataInfo> good;
    auto file = Json::Parse(json);
    auto list = file ? (*file)["questions"] : Json();
    for (size_t i = 0; list.IsList() && i < list.Count(); ++i) {
        DataInfo question;
        question.JsonMap(list[i]);
        // Steps count only the kept questions: if the second of three is dropped, the third
        // becomes step 1.
        if (question.IsGood()) good.push_back(std::move(question));
        else LogWarning("question " + std::to_string(i + 1) + " can't be answered");
    }
    return good;
}

bool IsRight(const DataInfo& question, const Answer& answer, size_t option) {
    // An answer that is too short reads as nothing done for the remaining options.
    int given = option < answer.size() ? answer[option] : kNothing;
    switch (question.kind) {
        case QuestionKind::DrawLine: return given == int(option);
        // The side is 0 or 1, like the flag. An option not yet placed is -1 and matches neither.
        case QuestionKind::Drag: return given == int(question.options[option].right);
        default: return (given != kNothing) == question.options[option].right;
    }
}
bool IsRight(const DataInfo& question, const Answer& answer) {
    // One wrong option spoils the whole answer; there is no partial credit.
    for (size_t option = 0; option < question.options.size(); ++option)
        if (!IsRight(question, answer, option)) return false;
    return true;
}

}  // namespace MathTest
