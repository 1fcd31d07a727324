#pragma once
#include "engine/prelude.h"

namespace PaperTest {

// What a paper test of the Pinyin course asks. The build makes fifteen of them from content/data/pinyin/tests.tsv; each is a text among
// the resources, "config/Test/TestConfiguration0" and so on.

enum class QuestionType { Sort, Link, Supplement, Classify, Choice, Select, DoubleChoice };

enum class QuestionWordPositionType { Default, Inside };  // Inside: the card lies in its gap from the start

// A picture, a gap or a box to which cards belong.
struct SubQuestionInformation {
    int subQuestionIndex = 0;  // its number inside the question
    int randomIndex = 0;       // its place from the left, where the paper mixes them
    std::string gradeImagePath, imagePath;  // what it shows; what it stands on
    std::string audioName;                  // what it says when it is tapped; may be empty
    int animationIndex = 0;                 // at rest; the next one is for taps. -1: it doesn't move
};

// A card.
struct QuestionWordInformation {
    int subQuestionIndex = 0;  // where it belongs
    int animationIndex = 0;    // at rest; the next two are for a card that is held and let go. -1: it doesn't show
    int sortIndex = 0;         // of choices: 0 is right; in a gap: its place
    QuestionWordPositionType positionType = QuestionWordPositionType::Default;
    std::string answerString, audioName;
};

struct QuestionInformation {
    int questionIndex = 0;  // its number inside the test
    QuestionType questionType = QuestionType::Sort;
    int gradeNum = 0;       // points for a right question, or for each right part of it
    std::string audioPath, questionName, questionNamePath;  // its title: spoken, written, and as a picture
    std::vector<SubQuestionInformation> subQuestionList;
    std::vector<QuestionWordInformation> questionWordList;
};
using QuestionRecord = std::shared_ptr<QuestionInformation>;

struct TestInformation {
    int testIndex = 0;
    std::string testName;
    std::string subQuestionAnimationPath, subQuestionAmratureName;  // how pictures move,
    std::string wordAnimationPath, wordAmratureName;                // and cards
    std::string testAudioPath;                                      // where clips are that have only a name
    std::vector<QuestionInformation> questionList;
};

// The test that is taken now. The paper, its result and the review of mistakes all read it here.
class ReadTestInformation {
public:
    static ReadTestInformation& getInstance();

    // Begins that test, from 0 on, with an empty answer sheet. None when there is nothing that a child could answer: then all stays
    // as it was.
    std::shared_ptr<TestInformation> LoadTestInformation(int testIndex);

    std::shared_ptr<TestInformation> CurrentTestInformation;
    int TestIndex = 0;
    std::vector<QuestionRecord> RandomQuestionList;  // as the paper shows them
};

}  // namespace PaperTest
SC_ENUM(PaperTest::QuestionType, Sort, Link, Supplement, Classify, Choice, Select, DoubleChoice)
SC_ENUM(PaperTest::QuestionWordPositionType, Default, Inside)
