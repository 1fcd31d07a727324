/*
 * Turns a table of tests into packs, each with a scene and a file of questions. ReadTests puts
 * each question under the latest test line above it, QuestionFrom builds the JSON of one line and
 * tries it on the reader of the maths course, and PackOf wraps a finished test. Packs are made and
 * written only after the whole table has been read.
 */
#include <nlohmann/json.hpp>

#include "courses/math/tests/question.h"
#include "maker.h"
#include "standin/tables.h"

// Makes the packs of the maths tests from content/data/math/tests.txt: their questions, and a scene that names them.

namespace {

using Json = nlohmann::ordered_json;

struct Test {
    std::string id;
    // Starts as an array, so a test without questions is written as [] and not as null.
    Json questions = Json::array();
};

// Reads things of a question: "orange=tangerine 2" means two of that picture.
Json ThingsFrom(const std::string& text) {
    auto words = Split(std::string(Trim(text)), " ");
    int64_t count = 0;
    // Words after the count are ignored, so "duck 2 *" still reads as two ducks.
    if (words.size() < 2 || !ParseNumber(words[1], count)) throw std::runtime_error("write a picture and how many of it, like duck 2, instead of \"" + text + "\"");
    // Without "=", find gives npos, and npos + 1 wraps to 0, which keeps the whole word.
    auto picture = words[0].substr(words[0].find('=') + 1);
    CheckPicture(picture);
    return {{"picture", picture}, {"count", count}};
}

Json QuestionFrom(const std::string& line) {
    auto cells = Split(line, "\t");
    if (cells.size() < 4) throw std::runtime_error("a question needs its kind, its text and at least two options");
    Json question{{"kind", cells[0]}, {"text", cells[1]}, {"options", Json::array()}};
    // A drag question uses cells 2 and 3 for its two sides, so its options begin at cell 4. The
    // size check above covers both reads.
    size_t first = 2;
    if (cells[0] == "drag") {
        question["left"] = ThingsFrom(cells[first++]);
        question["right"] = ThingsFrom(cells[first++]);
    }
    for (size_t i = first; i < cells.size(); ++i) {
        // The spaces matter: " = " parts an option from its partner, while "orange=tangerine"
        // stays one word.
        auto pair = cells[i].find(" = ");
        auto option = ThingsFrom(cells[i].substr(0, pair));
        if (pair != std::string::npos) option["partner"] = ThingsFrom(cells[i].substr(pair + 3));
        option["right"] = cells[i].ends_with("*");
        question["options"].push_back(option);
    }
    auto asked = MathTest::ReadQuestions(Json{{"questions", Json::array({question})}}.dump());
    if (asked.empty()) throw std::runtime_error("these options don't fit the kind of question " + cells[0]);
    // An unknown kind can come back as Choice, so only the name "choice" may give that result.
    if (asked[0].kind == MathTest::QuestionKind::Choice && cells[0] != "choice") throw std::runtime_error("there is no kind of question " + cells[0]);
    return question;
}

std::vector<Test> ReadTests() {
    std::vector<Test> tests;
    for (int number = 0; auto& line : Split(Replace(ReadMade(standin::ContentFolder() + "data/math/tests.txt"), "\r", ""), "\n")) {
        // Counts blank lines and notes too, so that a message names the line as an editor shows
        // it.
        ++number;
        if (line.empty() || line.starts_with("#")) continue;
        auto words = Split(line, " ");
        if (words[0] == "test" && words.size() == 2) tests.push_back({words[1]});
        else if (!tests.empty()) tests.back().questions.push_back(At("math/tests.txt:" + std::to_string(number), [&] { return QuestionFrom(line); }));
    }
    return tests;
}

MadePack PackOf(const Test& test) {
    auto json = Json{{"questions", test.questions}}.dump();
    auto scene = R"(<Scene><Use template="MathPrefabs/Test/Player"><Object name="Canvas"><MathGameManager id=")" + test.id + R"("/></Object></Use></Scene>)";
    // The id must be the same in the scene and in the folder of question.json.
    return {{{"package_id", test.id}, {"item_id", test.id}, {"ver", "1.0"}},
            Bundled({{"resource_android/scene_1.xml", scene}, {"resource_android/levelresources/Json/" + test.id + "/question.json", json}})};
}

void WriteTests(const std::filesystem::path& shelves) {
    std::vector<MadePack> packs;
    for (auto& test : ReadTests()) packs.push_back(PackOf(test));
    WriteShelf(shelves / "tests/from-tables", packs);
}

}  // namespace

static const Maker maker("math_tests", "the packs of the maths tests for the servers", WriteTests);
