/*
 * Plays the test of learned characters as a signed-in child and checks the score and what the
 * dictionary remembers. The chosen characters and the way of asking go through preferences, which
 * the game scene reads when it loads. The helpers then answer by card until the result shows, with
 * mistakes at given questions. Statuses last beyond a game, so a later game in the same test
 * builds on an earlier one.
 */
#include <set>

#include "../../account/family.h"
#include "account/user_api.h"
#include "base/app_const.h"
#include "base/application_util.h"
#include "courses/level/level_scene_helper.h"
#include "courses/literacy/test/exam_game.h"
#include "courses/literacy/test/exam_hint_dialog.h"
#include "courses/literacy/test/exam_select.h"
#include "engine/io/preferences.h"
#include "progress/characters/chinese_dictionary_service.h"
#include "progress/characters/chinese_skip_service.h"
#include "shell/package_scene_helper.h"

namespace {

using Status = ChineseDictionaryUserInfo::Status;

class BallGame : public Family {
protected:
    void SetUp() override {
        Family::SetUp();
        auto login = Get(Make<UserApi>(CourseOf(AppType::Chinese))->MobileLoginByOther("13800000001"));
        // A fatal failure in SetUp skips the test itself, so no game runs without a user.
        ASSERT_EQ(login.Code, 0) << login.ErrMsg;
        // Has to come before the dictionary is updated, because what it knows belongs to the
        // current user.
        Membership::Instance().SetUserInfo(login.Data);
        ASSERT_TRUE(Get(Dictionary().UpdateChineseDatas()));
    }
    static ChineseDictionaryService& Dictionary() { return ChineseDictionaryService::getInstance(); }

    static ExamGame& Begin(const std::string& words, bool isByEar) {
        Open("ComingSoonScene");  // a game that ends forgets the choice
        Preferences::SetText(ExamChoice::kWords, words);
        // The stored number is the reverse of the flag: 0 asks by ear, 1 by the written sign.
        Preferences::SetInt(AppConst::ExamSlelectModel, isByEar ? 0 : 1);
        LoadScene("ExamGameScene");
        PlayFor(0.1);
        auto& game = *FindComponent<ExamGame>();
        EXPECT_FALSE(game.object->Need("Count")->IsActive()) << "it has nothing to say yet";
        return game;
    }
    // Plays to the result, with mistakes in these questions.
    static ExamGame& Play(const std::string& words, bool isByEar, const std::set<int>& mistakes) {
        auto& game = Begin(words, isByEar);
        int question = 0;
        // Stops after 1000 turns of 0.2 seconds, so a game that gets stuck can't run forever.
        for (int i = 0; i < 1000 && !game.object->Need("Result")->IsActive(); ++i) {
            PlayFor(0.2);
            // The card is negative while nothing is asked, and such turns don't count as
            // questions, which are numbered from 1. A mistake takes card 0 or 1, never the right
            // one: 0 gives 1, 1 gives 0, 2 gives 1.
            if (int right = game.AskedCard(); right >= 0) game.OnClickCard(mistakes.contains(++question) ? (right + 1) % 2 : right);
        }
        return game;
    }
    static int StatusOf(int wordId) {
        for (auto& known : Dictionary().GetChineseUserInfoListByUerId())
            if (known.wordId == wordId) return known.status;
        // A character without an entry in the user's list counts as new.
        return Status::New;
    }
    static std::string Shown(const ExamGame& game) {
        auto text = game.object->Need<Text>("Result/Score/Percent")->text;
        // Cuts the number out of its markup, with the percent sign: "<b>80%</b>" gives "80%". Text
        // without any tag works too, since the position after a failed search wraps around to 0.
        return text.substr(text.find('>') + 1, text.find('%') - text.find('>'));
    }
};

TEST_F(BallGame, OneMistakeInAnyRoundMakesACharacterOneToRepeat) {
    // Five characters in two rounds make ten questions, so two mistakes leave 80%. Question 7 is
    // the second of the second round and therefore about character 2; question 2 may be about any
    // of them.
    auto& first = Play("1 2 3 4 5 ", false, {2, 7});
    EXPECT_EQ(Shown(first), "80%");
    int toRepeat = 0;
    for (int word = 1; word <= 5; ++word) toRepeat += StatusOf(word) == Status::Met;
    EXPECT_GE(toRepeat, 1);
    EXPECT_LE(toRepeat, 2) << "both mistakes may be about the same one";
    EXPECT_EQ(StatusOf(2), Status::Met) << "the second round asks in the order in which they were chosen";

    // A game without mistakes also lifts those that were marked for repeating.
    Play("1 2 3 4 5 ", true, {});
    for (int word = 1; word <= 5; ++word) EXPECT_EQ(StatusOf(word), Status::Learned) << word;
}

// A child may leave before the result shows.
TEST_F(BallGame, CountsWithItsLastAnswer) {
    auto& game = Begin("3 ", true);
    for (int i = 0; i < 100 && game.AskedCard() < 0; ++i) PlayFor(0.1);
    // By ear there is only one round, so a single character means a single question. The status is
    // read at once, with no frame in between.
    game.OnClickCard(game.AskedCard());
    EXPECT_EQ(StatusOf(3), Status::Learned);
}

TEST_F(BallGame, PlaysWithFewerThanFiveAndLeavesOutWhatItDoesNotKnow) {
    // The unknown number, the second 3 and the x are dropped. That leaves two questions, and one
    // mistake makes 50%.
    auto& game = Play("3 99999 3 x 4 ", true, {1});
    EXPECT_EQ(Shown(game), "50%");
    // Either character may be asked first, so the test only demands that one is to be repeated and
    // the other learned.
    EXPECT_EQ((std::set{StatusOf(3), StatusOf(4)}), (std::set<int>{Status::Met, Status::Learned}));
}

TEST_F(BallGame, ByEarEitherOfTwoThatSoundAlikeIsRight) {
    EXPECT_EQ(Shown(Play("20 511 ", true, {1, 2})), "100%") << "他 她";
    // All four answers are wrong cards, but the two given by ear still count because the sounds
    // are the same.
    EXPECT_EQ(Shown(Play("20 511 ", false, {1, 2, 3, 4})), "50%") << "those that are written on the sign differ";
    EXPECT_EQ(Shown(Play("24 27 ", true, {1})), "50%") << "木 and 目 are called with a word";
}

TEST_F(BallGame, AnInvitationAsksForWhatWasLearnedLast) {
    Preferences::SetText(ExamChoice::kWords, "1 2 3 4 5 ");  // the program was closed in a game
    Open("MainScene");
    Spawn("Prefabs/MainFirstSkip/ExamHintDialog", Find("CanvasTop"))->Need<ExamHintDialog>()->ClickGoExam();
    // The old choice has to be gone, or the game would ask for those five instead of the latest
    // ones.
    EXPECT_FALSE(ExamChoice::WasMade());
}

// It opens by itself after every fifth level, which has ended by then.
TEST_F(BallGame, PausesAndAsksAParentBeforeAChildLeaves) {
    LevelSceneHelper::ForbidPauseScene = true;
    PackageSceneHelper::LoadMainScene();
    PlayFor(3);
    Preferences::SetText(ExamChoice::kWords, "1 2 3 ");
    ApplicationUtil::examEntrance = 1;
    Open("ExamGameScene");
    auto& game = *FindComponent<ExamGame>();
    game.OnClickBack();
    // Time stands still while the child is asked. It must run again once leaving is confirmed,
    // even though the parent's check comes next.
    EXPECT_EQ(Time::Scale(), 0);
    game.OutGame();
    EXPECT_EQ(Time::Scale(), 1);
    EXPECT_TRUE(Shows("需家长验证是否不进行测试"));
}

}  // namespace
