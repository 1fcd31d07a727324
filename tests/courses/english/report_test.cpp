#include "../../account/family.h"
#include "account/user_api.h"
#include "courses/english/report/study_progress_controller.h"
#include "courses/english/tests/evaluation_counts.h"
#include "engine/run/story_step.h"

namespace {

// The report of a child that was tested in the first lesson and in the last one.
class Report : public Family {
protected:
    void SetUp() override {
        Family::SetUp();
        EnglishMembership::Instance().SetUserInfo(Get(Make<UserApi>(CourseOf(AppType::English))->GuestLogin()).Data);
        Enter(AppType::English);
        // Both runs belong to lesson 1, and each place in the list is one question. The first two
        // are words and the other seven sentences.
        Save(1, {1, 0, 1, 1, 0, 0, 0, 0, 1});
        Save(1, {0, 1, 1, 0, 0, 0, 0, 0, 1});
    }
    static void Save(int lesson, std::vector<int> results) {
        auto saved = Get(EvaluationCountSet::Saveresult(lesson, results, std::vector<int>(results.size())));
        EXPECT_TRUE(saved);
    }
    static void OpenReport() {
        Open("StudyProgressScene");
        PlayFor(0.5);
    }
    static void Tap(const std::string& what) { PlayStoryStep("tap " + what); }
};

TEST_F(Report, CountsWhatWasRightOnceAndShowsHowItWentLast) {
    auto totals = Get(StudyDal().GetList()).Data;
    // The words were right in one run each, which makes 2. Of the sentences the first, second and
    // last were right at least once, which makes 3.
    EXPECT_EQ(std::pair(totals.Word, totals.Sentence), std::pair(2, 3)) << "each was right at least once";
    EXPECT_EQ(std::tuple(totals.Listen_word.total, totals.Listen_word.good, totals.Listen_word.bad), std::tuple(2, 1, 1));
    // Only the last run counts here: two sentences right and five wrong, though the second
    // sentence had been right before.
    EXPECT_EQ(std::tuple(totals.Read_sentence.total, totals.Read_sentence.good, totals.Read_sentence.bad), std::tuple(7, 2, 5));

    OpenReport();
    Tap("Read_Sentence_Click");
    PlayFor(0.5);
    EXPECT_TRUE(Shows("I am Mike.") && !Shows("See you."));
    Tap("Bad_Button");
    PlayFor(0.1);
    EXPECT_TRUE(!Shows("I am Mike.") && Shows("See you."));
    Tap("Content/1/Tip_Button");
    PlayFor(0.5);
    EXPECT_TRUE(Shows("欢乐小镇第一集"));
}

TEST_F(Report, RefusesResultsThatFitNoTest) {
    // Two results don't fit a lesson with nine questions, and there is no lesson 21 to save for.
    // The words must still be 2 afterwards, so nothing of it was stored.
    EXPECT_FALSE(Get(EvaluationCountSet::Saveresult(1, {1, 1}, {0, 0})));
    EXPECT_FALSE(Get(EvaluationCountSet::Saveresult(21, {1}, {0})));
    EXPECT_EQ(Get(StudyDal().GetList()).Data.Word, 2);
}

TEST_F(Report, WithoutServersIsToldAndTheWayBackWorks) {
    Standin::Stop();
    OpenReport();
    PlayFor(2);
    auto texts = ShownTexts();
    EXPECT_TRUE(std::ranges::any_of(texts, [](auto& text) { return text.starts_with("数据加载失败： "); }));
    GameManager::Instance()->HideMsg();
    Tap("Output_button");
    PlayFor(2);
    EXPECT_FALSE(Find("wxpy")) << "a card without numbers";
    GameManager::Instance()->HideMsg();
    // Decides where the way back leads, so it has to be set before the button is tapped.
    StudyProgressController::isFromMainScene = true;
    Tap("Bcak_Button");
    PlayStoryStep("wait scene EnglishMainSceneNew");
}

}  // namespace
