/*
 * Runs the card game of a test level against a family's account and checks what it asks, counts
 * and writes down. A plan goes into a packed bundle, GameCard reads it when it starts, and each
 * ShowKp then puts one question that Tap answers. Mistakes gather by character in dicWrong for the
 * first round and dicWrongSecond for the second, and from these two the result and the status of
 * each character follow. LevelId, KpCount and the two maps are static, so SetUp has to reset them
 * before a game begins. The remaining tests cover the speaker on the tool bar, the result panel
 * and the dialog that invites to the test.
 */
#include <set>

#include "../../account/family.h"
#include "account/user_api.h"
#include "base/application_util.h"
#include "base/preference_keys.h"
#include "courses/level/level_scene_helper.h"
#include "courses/level/spoken_prompt.h"
#include "courses/literacy/test/exam_hint_dialog.h"
#include "courses/literacy/test/exam_result.h"
#include "courses/literacy/test/game_card.h"
#include "engine/input/event_system.h"
#include "engine/scene/packed_files.h"
#include "hotfix/bundle_cache.h"
#include "progress/characters/chinese_dictionary_service.h"
#include "progress/characters/chinese_skip_service.h"
#include "progress/stores/study_progress_service.h"

namespace {

using Helper = LevelSceneHelper;
using Status = ChineseDictionaryUserInfo::Status;
using Mistakes = std::map<int, int>;

// A child that has come to the first test: 人 口 手 大 小.
class TestLevel : public Family {
protected:
    // The order matters: the dictionary is loaded for the user who has just signed in, and the
    // game counts on from KpCount, which has to start at 0.
    void SetUp() override {
        Family::SetUp();
        auto login = Get(Make<UserApi>(CourseOf(AppType::Chinese))->MobileLoginByOther("13800000001"));
        ASSERT_EQ(login.Code, 0) << login.ErrMsg;
        Membership::Instance().SetUserInfo(login.Data);
        ASSERT_TRUE(Get(Dictionary().UpdateChineseDatas()));
        Helper::LevelId = 6;
        Helper::KpCount = 0;
        Helper::dicWrong.clear();
        Helper::dicWrongSecond.clear();
        LevelPlay::Begin();
    }
    // The bundle and the level outlive the scene, so they are put back before the family's own
    // cleanup.
    void TearDown() override {
        AssetBundleManager::getInstance().Remove();
        Helper::LevelId = Helper::KpCount = 0;
        Family::TearDown();
    }
    static ChineseDictionaryService& Dictionary() { return ChineseDictionaryService::getInstance(); }
    static int StatusOf(int level) { return Dictionary().GetChineseUserInfo(level)->status; }

    // Starts a game from a plan. The bundle must be loaded before GameCard is added, since the
    // game looks for its plan as it starts; the 0.1 s is for the loading and the 0.5 s for that
    // start.
    GameCard& Begin(const std::string& plan) {
        AssetBundleManager::getInstance().Remove();
        auto bundle = Folders::Persistent() + "levelresources";
        EXPECT_TRUE(WriteFile(bundle, PackedFiles::Pack({{"GameCard.txt", plan}})));
        StartTask(*GameManager::Instance(), AssetBundleManager::getInstance().loadResourcesBundle(bundle));
        PlayFor(0.1);
        auto* game = NewObject("Game")->Add<GameCard>();
        PlayFor(0.5);
        return *game;
    }
    static void WaitForQuestion(GameCard& game) {
        // Waits for 10 s of play at most, so a game that never asks fails here and doesn't hang.
        for (int i = 0; i < 100 && !game.IsAsking(); ++i) PlayFor(0.1);
        ASSERT_TRUE(game.IsAsking());
    }
    // Taps the right card or a wrong one not yet tried. Cards count from 1 and kpNums from 0, so
    // for kpNums 0 the right card is the one with number 1. Wrong slots are remembered, which
    // makes two wrong taps in a row hit two different cards. Clear "tapped" before a new question,
    // as the cards may lie in other slots there.
    static void Tap(GameCard& game, bool isRight) {
        WaitForQuestion(game);
        auto question = size_t(game.kpCount);
        for (size_t slot = 0; slot < game.kpObjs.size(); ++slot)
            if ((game.kpRandNums[question][slot] == game.kpNums[question] + 1) == isRight && !tapped.contains(slot)) {
                if (!isRight) tapped.insert(slot);
                return game.kpObjs[slot]->Get<PointerEvents>()->OnPointerDown({});
            }
    }
    static inline std::set<size_t> tapped;  // wrong cards that were already tapped
};

TEST_F(TestLevel, AsksForEachCharacterInTheSameOrderInEveryRound) {
    // The number before the bars is the count of questions. A plan that is empty, has no part
    // after the bars or can't be read gives a game without questions.
    const std::pair<const char*, size_t> plans[] = {{"10||5-0,5-1", 10}, {"8||3-0,9-0", 8}, {"", 0}, {"10||", 0}, {"x|y|z-,-", 0}};
    for (auto& [plan, questions] : plans) {
        auto& game = Begin(plan);
        EXPECT_EQ(game.kpNums.size(), questions) << plan;
        // Five characters make a round, so question 7 must ask for the same one as question 2.
        for (size_t i = 5; i < questions; ++i) EXPECT_EQ(game.kpNums[i], game.kpNums[i - 5]) << plan;
        for (auto& cards : game.kpRandNums) EXPECT_EQ(std::set(cards.begin(), cards.end()), (std::set{1, 2, 3, 4, 5})) << plan;
        EXPECT_EQ(game.kpObjs.size(), questions ? 5u : 0u) << plan;
        // Asked of the empty games too, which have no question to show and must bear the call.
        game.ShowKp(0);
        PlayFor(0.1);
        DestroyNow(game.object);
    }
}

TEST_F(TestLevel, CountsMistakesForTheirRoundAndClosesAQuestionAfterTooMany) {
    auto& game = Begin("10||5-0,5-0");
    std::vector<std::string> heard;
    game.ActionChooseFalse = [&](int question) { heard.push_back("wrong" + std::to_string(question)); };
    game.ActionChooseTrue = [&](int question) { heard.push_back("next" + std::to_string(question)); };
    game.ActionFalseDown = [&](int question) { heard.push_back("down" + std::to_string(question)); };
    // With 2, the second wrong tap closes the question.
    game.ShowKp(2);
    tapped.clear();
    Tap(game, false);
    Tap(game, false);
    // Long enough for a next question to come up by itself, which must not happen.
    PlayFor(8);
    EXPECT_FALSE(game.IsAsking());  // until the module goes on
    // Goes from question 0 straight to 5, the first one of the second round, and reports "down5".
    game.DownKp(true);
    PlayFor(1.1);
    EXPECT_EQ(Helper::KpCount, 5);  // the rest of the round is left out
    game.ShowKp(2);
    tapped.clear();
    Tap(game, false);
    Tap(game, true);
    PlayFor(2);
    // Question 0 is missed twice, then the rest of its round is dropped. Question 5 is missed once
    // and then solved; the callback for a right answer already names the question that follows,
    // hence "next6".
    EXPECT_EQ(heard, (std::vector<std::string>{"wrong0", "wrong0", "down5", "wrong5", "next6"}));
    // Questions 0 and 5 ask for the same character, so both maps have the same key: two mistakes
    // in the first round, one in the second. The keys count from 1, kpNums from 0.
    int first = game.kpNums[0] + 1;
    EXPECT_EQ(Helper::dicWrong, (Mistakes{{first, 2}}));
    EXPECT_EQ(Helper::dicWrongSecond, (Mistakes{{first, 1}}));
}

TEST_F(TestLevel, GoesOnWithoutAVoiceAndEndsAfterItsLastQuestion) {
    // Questions count from 0, so this is the last of the ten.
    Helper::KpCount = 9;
    auto& game = Begin("10||5-0,5-0");
    game.ShowKp(0);
    // Changed only after the question is up, so it is the answer that finds no voice. The count
    // must still go on to 10.
    Helper::LevelId = 3000;  // nobody knows what its characters are called
    tapped.clear();
    Tap(game, true);
    PlayFor(2);
    EXPECT_EQ(game.kpCount, 10);
    // There is no question 10, so the game has to stay quiet.
    game.ShowKp(0);
    PlayFor(5);
    EXPECT_FALSE(game.IsAsking());
}

// This also holds for a child who leaves before the result shows. It counts only once if the child waits for it.
TEST_F(TestLevel, CountsWithItsLastAnswer) {
    Helper::KpCount = 9;
    // 人 was missed in both rounds, 口 only in the first. So 人 stays at Met while 口 counts as
    // Learned.
    Helper::dicWrong = {{1, 1}, {2, 1}};
    Helper::dicWrongSecond = {{1, 1}};
    auto& game = Begin("10||5-0,5-0");
    game.ShowKp(0);
    Tap(game, true);
    // No time passes between the tap and these checks, so anything saved later by an animation or
    // the result panel would come too late.
    EXPECT_TRUE(StudyProgressService::getInstance().CompleteGame(6));
    EXPECT_EQ(StatusOf(1), Status::Met);
    EXPECT_EQ(StatusOf(2), Status::Learned);
    // Sets 口 back on purpose. If the result panel wrote the statuses a second time, 口 would be
    // Learned again.
    Dictionary().UpdateStatus({ChineseDictionaryUserInfo::ToRepeat(Dictionary().GetChineseByLevelId(2)->wordId, Membership::Instance().UserId())});
    Spawn("Prefabs/Exam/ExamResult")->Need<ExamResult>()->SetResult(Helper::dicWrong, Helper::dicWrongSecond);
    EXPECT_EQ(StatusOf(2), Status::Met) << "it was written down twice";
}

// The speaker on the tool bar repeats the character for a child who doesn't answer.
TEST_F(TestLevel, AFoundCharacterIsntRepeatedDuringTheNextTip) {
    Helper::AddToolbar();
    auto& game = Begin("10||5-0,5-0");
    game.ShowKp(0);
    PlayFor(6);
    Tap(game, true);
    PlayFor(2);
    // If the speaker still held the character that was found, its repeat could break into the tip
    // during the next 6 s.
    game.ShowKp(0, true, "tips_listen");
    PlayFor(6);
    // The tip may come from any source in the scene, so all of them are searched.
    EXPECT_TRUE(std::ranges::any_of(FindAll<AudioSource>(), [](auto* source) { return source->IsPlaying() && source->clip->name == "tips_listen"; }));
    Helper::CloseToolbar();
}

TEST_F(TestLevel, TheSpeakerSaysItsWordAgainOnceItIsShownAgain) {
    Helper::AddToolbar();
    auto* source = NewObject("Voice")->Add<AudioSource>();
    Helper::ShowSpeaker(1, false);
    Helper::PlaySpeakerClip(source, Load<AudioClip>("Audios/tips_listen"), {});
    PlayFor(1);
    Helper::StopSpeaker();
    // Stops the sound by hand, so that IsPlaying afterwards depends only on the click.
    source->Stop();
    FindComponent<ToolBarSpeaker>()->ClickSpeaker();
    EXPECT_FALSE(source->IsPlaying());
    // Showing the speaker again is enough to bring the word back; the clip isn't handed over a
    // second time.
    Helper::ShowSpeaker(1, false);
    FindComponent<ToolBarSpeaker>()->ClickSpeaker();
    EXPECT_TRUE(source->IsPlaying());
    Helper::CloseToolbar();
}

TEST_F(TestLevel, ItsResultSaysWhatTheChildKnows) {
    struct Case {
        Mistakes first, second;
        const char *percent, *picture;
        int person;  // the status of 人 afterwards
    };
    // Ten questions, and each character missed in a round costs one of them. In the second case 1
    // and 2 were missed in the first round and 5 in the second: 3 of 10, so 70%. Two mistakes on
    // one question cost no more than one, and an entry with 0 costs nothing. In the third case
    // four are missed, and 60% gets the bad picture. 人 drops to Met there because it was missed in
    // the second round; a miss in the first alone leaves it Learned.
    const Case cases[] = {{{}, {}, "100%", "good", Status::Learned},
                          {{{1, 2}, {2, 1}, {3, 0}}, {{5, 1}}, "70%", "good", Status::Learned},
                          {{{2, 1}, {3, 1}}, {{1, 1}, {2, 1}}, "60%", "bad", Status::Met}};
    // Its status must stay New in every case, even with no mistake at all.
    ChineseSkipService::getInstance().SaveStringConfig(std::to_string(Dictionary().GetChineseByLevelId(4)->wordId));
    ApplicationUtil::tempLevelId = 6;
    for (auto& c : cases) {
        auto* panel = Spawn("Prefabs/Exam/ExamResult")->Need<ExamResult>();
        panel->SetResult(c.first, c.second);
        PlayFor(0.1);
        EXPECT_EQ(panel->textPercent->text, c.percent);
        EXPECT_TRUE(panel->imgResult->sprite == Load<Sprite>(std::string("Sprites/Exam/") + c.picture)) << c.percent;
        EXPECT_EQ(StatusOf(1), c.person) << c.percent;
        EXPECT_EQ(StatusOf(4), Status::New) << c.percent;  // a parent has ticked it as known
        // The comparison of addresses is true for the first case only. Later the level is already
        // complete, so tempLevelId has to keep the 6 that is set again below.
        EXPECT_EQ(ApplicationUtil::tempLevelId, &c == cases ? 0 : 6);  // the map moves on only the first time
        ApplicationUtil::tempLevelId = 6;
        DestroyNow(panel->object);
    }
    EXPECT_TRUE(StudyProgressService::getInstance().CompleteGame(6));
}

TEST_F(TestLevel, ItsInvitationIsDeclinedByAParentUnlessTheySaidOtherwise) {
    // Levels up to the test itself get progress, so that the invitation finds what was learned
    // before it.
    for (int level : {2, 3, 4, 5, 6}) StudyProgressService::getInstance().UpdateProgressForLevel(level, StudyType::Game, 1, 3);
    for (bool needsParent : {true, false}) {
        Preferences::SetInt(UserDefaultKey::ExamNeedVerify, needsParent);
        // The Ref becomes empty once the dialog is destroyed, which is how the test sees below
        // whether it closed.
        Ref dialog = Spawn("Prefabs/MainFirstSkip/ExamHintDialog")->Need<ExamHintDialog>();
        bool isClosed = false;
        dialog->actionClose = [&] { isClosed = true; };
        // Level 5 is the last one before the test that teaches a character, so its picture is the
        // one to show.
        auto* learned = Dictionary().GetChineseByLevelId(5);
        EXPECT_TRUE(dialog->text2->sprite == Load<Sprite>("Sprites/ChineseNew/1200/" + learned->word));  // level 6, a test, has none
        dialog->ClickClose();
        PlayFor(0.1);
        EXPECT_EQ(isClosed, !needsParent);
        EXPECT_EQ(!dialog, !needsParent);
        // Only the dialog that waits for a parent is still there, and it must not stand beside the
        // next one.
        if (dialog) DestroyNow(dialog->object);
    }
}

}  // namespace
