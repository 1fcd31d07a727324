/*
 * Plays the lesson part in which a child repeats sentences, with the test standing in for the
 * scorer on the host. The host's recorded calls name the object that waits for each score, and
 * Answer hands that object a text such as "90+file". GlobalManager::record tells that it is the
 * child's turn, and GlobalManager::step which sentence is shown. Coins add up in
 * LevelSceneHelper::Gold, which Begin sets to zero before it opens the scene.
 */
#include "../../account/family.h"
#include "courses/english/talk/follow_record.h"
#include "courses/english/talk/follow_stage.h"
#include "courses/level/level_scene_helper.h"
#include "engine/net/http.h"
#include "shell/network_alert.h"

using namespace FollowTalk;

namespace {

// The first lesson's three sentences, and a host whose scorer says what the test wants.
class Sentences : public Family {
protected:
    void SetUp() override {
        Family::SetUp();
        currentAppType = AppType::English;
        Begin();
    }
    void TearDown() override {
        LevelSceneHelper::LevelId = 0;
        // One test switches the network off, and the setting would outlast it.
        Network::SetReachability(Reach::Local);
        Family::TearDown();
    }
    static void Begin() {
        LevelSceneHelper::Gold = 0;
        Open("FollowTalk");
    }

    // Waits for the child's next turn; false when none comes.
    static bool WaitForTurn() {
        // At most 600 * 0.1 = 60 seconds.
        for (int i = 0; i < 600 && !GlobalManager::record; ++i) PlayFor(0.1);
        return GlobalManager::record;
    }
    void Speak() {
        ASSERT_TRUE(WaitForTurn());
        PlayFor(0.5);
        MicManager::_instance->Touch();
    }
    void SpeakAndHear(const std::string& answer) {
        Speak();
        Answer(answer);
    }
    // Answers the object that the host was given for this recording, counted from the latest. It may no longer exist.
    void Answer(const std::string& answer, size_t recording = 0) {
        auto all = Recordings();
        if (all.empty()) return;
        // Counts back from the end: with three recordings, 0 is the third and 1 the second. The
        // number must be smaller than the count of recordings, or the index wraps round.
        auto& call = all[all.size() - 1 - recording];
        auto parts = Split(call, ", ");
        // The receiver's name is the last argument but one of the call.
        auto* receiver = Find(parts[parts.size() - 2]);
        if (receiver) receiver->Need<GetScore>()->ScoreCallback(answer);
    }
    std::vector<std::string> Recordings() const {
        std::vector<std::string> recordings;
        for (auto& call : calls)
            if (call.starts_with("StartRecordNative")) recordings.push_back(call);
        return recordings;
    }
    static int Page() { return GlobalManager::step; }
};

TEST_F(Sentences, KeepTheDistanceFromTheirPageThatTheSceneSets) {
    PlayFor(1);  // until the page has come
    auto* words = FindComponent<UIFollowed>();
    Vec2 place = words->UI->AnchoredPosition();
    words->offset = {0.5f, 0};
    words->pixel = 40;
    Step();
    // Half of 40 pixels is 20, so the text moves 20 to the left.
    EXPECT_NEAR(words->UI->AnchoredPosition().x, place.x - 20, 0.1f);
}

TEST_F(Sentences, PayThreeCoinsTwoOrOneAndThenComesTheGame) {
    // 41 is just enough: the next page comes, and a first attempt pays three coins.
    SpeakAndHear("41+file:///a.wav");
    ASSERT_TRUE(WaitForTurn());
    EXPECT_EQ(Page(), 1);
    EXPECT_EQ(LevelSceneHelper::Gold, 3);

    // 40 is not enough, so the same sentence is asked again, and 90 at the second attempt pays
    // two.
    SpeakAndHear("40+file:///a.wav");
    SpeakAndHear("90+file:///a.wav");
    ASSERT_TRUE(WaitForTurn());
    EXPECT_EQ(Page(), 2);
    EXPECT_EQ(LevelSceneHelper::Gold, 3 + 2);

    // An error message and a score that is no number each use up an attempt. The third ends the
    // page without a recording and pays one coin.
    SpeakAndHear("没有找到麦克风(error)");
    SpeakAndHear("nonsense+file:///a.wav");
    auto before = Recordings().size();
    Speak();  // nobody scores a third attempt
    EXPECT_EQ(Recordings().size(), before);
    auto* lesson = GlobalManager::_instance.Get();
    // The pointer is compared before it is used, because the lesson's manager may have gone with
    // its scene by then.
    for (int i = 0; i < 200 && GlobalManager::_instance.Get() == lesson && !lesson->HasEnded(); ++i) PlayFor(0.1);
    EXPECT_EQ(LevelSceneHelper::Gold, 3 + 2 + 1);
    // One recording for the first sentence and two each for the others, five in all.
    EXPECT_EQ(Recordings().size(), 1u + 2 + 2);

    // The same day again: the second sentence was scored twice already.
    PlayFor(8);
    Begin();
    // The first sentence was scored only once in the earlier round, so it is scored again and pays
    // three. The second has no scoring left and moves on after one turn.
    SpeakAndHear("90+file:///a.wav");
    Speak();
    EXPECT_EQ(Page(), 1);
    ASSERT_TRUE(WaitForTurn());
    EXPECT_EQ(Page(), 2);
    EXPECT_EQ(LevelSceneHelper::Gold, 3) << "no coins without a score";
}

TEST_F(Sentences, GoOnWithoutAMicrophone) {
    for (int page = 0; page < 2; ++page) {
        // A zero with nothing after the plus sign means that no sound was recorded. The page moves
        // on without coins, and the turn doesn't count as scored, as the second round shows.
        SpeakAndHear("0+");
        ASSERT_TRUE(WaitForTurn());
        EXPECT_EQ(Page(), page + 1) << "whom nobody hears isn't asked again";
    }
    EXPECT_EQ(LevelSceneHelper::Gold, 0);
    Begin();
    SpeakAndHear("90+file:///a.wav");
    ASSERT_TRUE(WaitForTurn());
    EXPECT_EQ(LevelSceneHelper::Gold, 3) << "nothing was scored before";
}

TEST_F(Sentences, AScorerThatIsLateOrSpeaksTwiceMarksNoOtherPage) {
    Speak();
    // After 10.5 seconds the lesson has stopped waiting, so this answer comes too late to pay.
    PlayFor(10.5);
    Answer("90+late");
    ASSERT_TRUE(WaitForTurn());
    EXPECT_EQ(Page(), 1);
    EXPECT_EQ(LevelSceneHelper::Gold, 0);

    Speak();
    // The 1 picks the recording before the latest, which belongs to the page already left.
    Answer("90+late", 1);
    PlayFor(1);
    EXPECT_EQ(LevelSceneHelper::Gold, 0) << "this was for the first page";
    Answer("90+now");
    // A second answer to the same recording must not pay again: three coins, not six.
    Answer("90+again");
    ASSERT_TRUE(WaitForTurn());
    EXPECT_EQ(Page(), 2);
    EXPECT_EQ(LevelSceneHelper::Gold, 3);
}

TEST_F(Sentences, APackWithoutPicturesVoicesOrTextsLeadsOn) {
    LevelSceneHelper::LevelId = 5;
    auto folder = EnglishLevelResService::getInstance().GetReadPath(5);
    ASSERT_TRUE(MakeFolders(folder));
    // Both sentences name pictures and voices that can't be had, and the second has no text
    // either. Each is still asked and pays three coins, which makes six.
    ASSERT_TRUE(WriteFile(folder + "FileConfig.json", R"({"scene_info": [{"id": 5, "level_info": [
        {"page_texture": "gone.png", "text": "I see an egg.", "clip": "gone.mp3"}, {"page_texture": "../../1.svg", "text": "", "clip": "../x"}]}]})"));
    Begin();
    SpeakAndHear("90+a");
    SpeakAndHear("90+a");
    for (int i = 0; i < 300 && GlobalManager::_instance && !GlobalManager::_instance->HasEnded(); ++i) PlayFor(0.1);
    EXPECT_EQ(LevelSceneHelper::Gold, 6);
    PlayFor(8);

    // Nothing was written for lesson 6, so it must end as soon as it opens instead of waiting for
    // a turn.
    LevelSceneHelper::LevelId = 6;
    Begin();
    EXPECT_TRUE(!GlobalManager::_instance || GlobalManager::_instance->HasEnded());
}

TEST_F(Sentences, WithoutANetworkTheParentIsToldOnceAndTheChildGoesOn) {
    Network::SetReachability(Reach::None);
    Speak();
    PlayFor(0.5);
    auto* alert = Find("NetworkAlert");
    ASSERT_TRUE(alert);
    alert->GetBelow<NetworkAlertBehaviour>()->OnClickConfirm();
    // With the one before the alert these make three attempts, so the page ends with the single
    // coin of the third, and the alert must not return.
    for (int attempt = 0; attempt < 2; ++attempt) Speak();
    PlayFor(0.5);
    EXPECT_FALSE(Find("NetworkAlert"));
    ASSERT_TRUE(WaitForTurn());
    EXPECT_EQ(Page(), 1);
    EXPECT_EQ(LevelSceneHelper::Gold, 1);
}

TEST_F(Sentences, CanBeSkippedOnceTheLessonHasBeenDone) {
    auto& skip = *SkipRecord::_instance;
    EXPECT_FALSE(skip.button->IsActive());
    // Called directly in place of finishing a lesson first, which is what normally brings the
    // button.
    skip.ShowSkip();
    skip.Touch();
    EXPECT_FALSE(skip.panel->IsActive()) << "the sentence is still being read";
    ASSERT_TRUE(WaitForTurn());
    skip.Touch();
    EXPECT_TRUE(skip.panel->IsActive());
    skip.Confirm();
    // The second call stands for a quick double tap; the lesson must end all the same.
    skip.Confirm();
    EXPECT_TRUE(GlobalManager::_instance->HasEnded());
    Answer("90+late");
    PlayFor(1);
    EXPECT_EQ(LevelSceneHelper::Gold, 0);
}

}  // namespace
