/*
 * Turns a numbered test resource into the current test. The provider reads the JSON text from the
 * packaged folder, and LoadTestInformation parses it, removes questions that can't be asked and
 * only then replaces the shared state. The paper and the answer sheet therefore start afresh
 * together.
 */
#include "courses/pinyin/tests/test_information.h"

#include "courses/pinyin/tests/grading.h"
#include "engine/io/files.h"
#include "engine/io/json.h"
#include "engine/run/folders.h"
#include "engine/scene/resources.h"

SC_RECORD(PaperTest::SubQuestionInformation, subQuestionIndex, randomIndex, gradeImagePath, imagePath, audioName, animationIndex)
SC_RECORD(PaperTest::QuestionWordInformation, subQuestionIndex, animationIndex, sortIndex, positionType, answerString, audioName)
SC_RECORD(PaperTest::QuestionInformation, questionIndex, questionType, gradeNum, audioPath, questionName, questionNamePath, subQuestionList,
          questionWordList)
SC_RECORD(PaperTest::TestInformation, testIndex, testName, subQuestionAnimationPath, subQuestionAmratureName, wordAnimationPath,
          wordAmratureName, testAudioPath, questionList)

namespace PaperTest {
namespace {

// The build generates the tests and puts them beside the program.
AssetProvider tests(typeid(TextAsset), [](std::string_view path) -> Shared<Asset> {
    if (!ToLower(path).starts_with("config/test/")) return nullptr;
    // For test 3 this ends in "/PinYin/res/config/Test/TestConfiguration3.json". The path keeps
    // its case here, which matters where file names are case-sensitive.
    auto text = ReadFile(Folders::Packaged() + "/PinYin/res/" + std::string(path) + ".json");
    if (!text) return nullptr;
    auto asset = Make<TextAsset>();
    asset->text = std::move(*text);
    return asset;
});

}  // namespace

ReadTestInformation& ReadTestInformation::getInstance() {
    static ReadTestInformation current;
    return current;
}

std::shared_ptr<TestInformation> ReadTestInformation::LoadTestInformation(int testIndex) {
    auto path = "config/Test/TestConfiguration" + std::to_string(testIndex);
    auto text = Load<TextAsset>(path);
    if (!text || text->text.empty()) return nullptr;
    auto test = FromJson<TestInformation>(text->text);
    if (!test) {
        LogError(path + ": " + test.Error().details);
        return nullptr;
    }
    if (auto problems = TakeOutWhatCantBeAsked(*test); !problems.empty()) LogWarning(path + ": " + Join(problems, ", "));
    // Checked after the removal above, which may have emptied the list. Problems alone don't stop
    // the test as long as a question remains.
    if (test->questionList.empty()) return nullptr;
    Log("Load TestInformation File Success");
    // Every return for a failure lies above, so a failed load leaves the previous test and its
    // answers as they were. Keep new checks above this line.
    CurrentTestInformation = std::make_shared<TestInformation>(std::move(*test));
    TestIndex = testIndex;
    RandomQuestionList.clear();
    // Also starts the clock, so the time used counts from loading.
    ReadAnswer::getInstance().ResetAttribute();
    return CurrentTestInformation;
}

}  // namespace PaperTest
