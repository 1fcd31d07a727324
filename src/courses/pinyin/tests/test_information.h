#pragma once
#include "engine/prelude.h"

namespace PaperTest {

// The questions of a paper test in the Pinyin course. The build makes fifteen tests from content/data/pinyin/tests.tsv, each a
// text resource named "config/Test/TestConfiguration0" and so on.

enum class QuestionType { Sort, Link, Supplement, Classify, Choice, Select, DoubleChoice };

enum class QuestionWordPositionType { Default, Inside };  // Inside: the card is in its gap from the start

// A picture, a gap or a box to which cards belong.
struct SubQuestionInformation {
    int subQuestionIndex = 0;  // number within the question
    int randomIndex = 0;       // place from the left, if the paper shuffles them
    std::string gradeImagePath, imagePath;  // the picture; its background or, for a box, the label
    std::string audioName;                  // played on a tap; may be empty
    int animationIndex = 0;                 // when idle; the next one is played on a tap. -1: no picture
};

// A card.
struct QuestionWordInformation {
    int subQuestionIndex = 0;  // the place where it belongs
    int animationIndex = 0;    // when idle; the next two are played when it is held and dropped. -1: invisible
    int sortIndex = 0;         // 0: the right choice; in a gap: the card's place
    QuestionWordPositionType positionType = QuestionWordPositionType::Default;
    std::string answerString, audioName;
};

struct QuestionInformation {
    int questionIndex = 0;  // number within the test
    QuestionType questionType = QuestionType::Sort;
    int gradeNum = 0;       // points for a right question, or for each right part of it
    std::string audioPath, questionName, questionNamePath;  // the title as speech, text and picture
    std::vector<SubQuestionInformation> subQuestionList;
    std::vector<QuestionWordInformation> questionWordList;
};
using QuestionRecord = std::shared_ptr<QuestionInformation>;

struct TestInformation {
    int testIndex = 0;
    std::string testName;
    std::string subQuestionAnimationPath, subQuestionAmratureName;  // how the pictures move
    std::string wordAnimationPath, wordAmratureName;                // how the cards move
    std::string testAudioPath;                                      // folder of the clips that are given by name only
    std::vector<QuestionInformation> questionList;
};

// The current test, which the paper, its result and the review of mistakes all read here.
class ReadTestInformation {
public:
    static ReadTestInformation& getInstance();

    // Starts a test, numbered from 0, with an empty answer sheet. If it has nothing that a child could answer,
    // returns null and changes nothing.
    std::shared_ptr<TestInformation> LoadTestInformation(int testIndex);

    std::shared_ptr<TestInformation> CurrentTestInformation;
    int TestIndex = 0;
    std::vector<QuestionRecord> RandomQuestionList;  // in the order of the paper
};

}  // namespace PaperTest
SC_ENUM(PaperTest::QuestionType, Sort, Link, Supplement, Classify, Choice, Select, DoubleChoice)
SC_ENUM(PaperTest::QuestionWordPositionType, Default, Inside)
