/*
 * Takes a child through the English assessment, with the speech scorer played by the fixture.
 * `Begin` opens a lesson, `GoOn` makes one sensible tap, and `GoToBoard` repeats it until the
 * result board shows. When the scene starts and stops a recording, `Call` notes the sentence and
 * its receiver, and `Answer` sends the planned scores back later in game time. The results are
 * then compared in the scene, in the stored progress and in the report fetched from the server.
 */
#include "../../account/family.h"
#include "account/user_api.h"
#include "base/english_tests.h"
#include "courses/english/tests/assessment_scene_helper.h"
#include "courses/english/tests/capability_assessment.h"
#include "engine/physics/collider.h"
#include "engine/run/story_step.h"
#include "net/api.h"
#include "progress/stores/english_study_progress_service.h"

namespace {

// A child who takes an English test. What the scorer answers, and when, is decided here.
class Assessment : public Family {
protected:
    // The answers to the recordings in turn, then from the first again. "@" stands for the recorded sentence, "|" separates
    // several answers.
    std::vector<std::string> scorer{"90+@"};

    void SetUp() override {
        Family::SetUp();
        // Logs in as a guest first, because the report is later read from the server for this
        // account.
        EnglishMembership::Instance().SetUserInfo(Get(Make<UserApi>(CourseOf(AppType::English))->GuestLogin()).Data);
        Enter(AppType::English);
    }
    void TearDown() override {
        // One test cuts the network. It has to be back before the base class cleans up.
        Network::SetReachability(Reach::Local);
        Family::TearDown();
    }
    // Marks the first assessment as done, so the buttons don't appear one by one with a guiding
    // finger. The 9.2 s let the introduction pass. The reference holds until the scene closes.
    static CapabilityAssessment& Begin(int lesson) {
        Preferences::SetInt("EN_UserDefaultKey_FirstAssessment", 1);
        AssessmentSceneHelper::LevelId = lesson;
        Open("EnglishAssessmentScene");
        PlayFor(9.2);
        return *FindComponent<CapabilityAssessment>();
    }

    Value Call(HostTarget target, std::string_view method, const std::vector<std::string>& arguments) override {
        if (method == "NewStartRecordNative") {
            // The start carries the sentence and the name of the object that wants the score. Both
            // are overwritten by the next recording, which is why `Answer` works with copies.
            sentence = arguments[0];
            receiver = arguments[1];
            ++recordings;
        }
        if (method == "NewStopRecordNative" && FindComponent<SpokenAnswer>()) Answer();
        return Family::Call(target, method, arguments);
    }
    void Answer() {
        if (recordings == answered) return;  // a second request for the same recording gets no answer
        // Recordings count from 1, so the first one gets the second entry. With three entries,
        // recordings 1, 2 and 3 take entries 1, 2 and 0; with a single entry it is used each time.
        auto words = Replace(scorer[size_t(answered = recordings) % scorer.size()], "@", sentence);
        double after = words.starts_with("late ") ? 20 : 3;  // "late" answers come while the next recording waits for its own
        for (auto& word : Split(Replace(words, "late ", ""), "|"))
            After(after += 0.1, [to = receiver, word] {
                // Looked up on arrival, since the object may have gone while the answer was on its
                // way.
                if (auto* there = Find(to)) Send(there, "ScoreCallback", word);
            });
    }
    static void After(double seconds, std::function<void()> action) { GameManager::Instance()->After(seconds, std::move(action)); }

    // Counts as there when it is active along with its parents and, if it has a collider, can be
    // tapped.
    static bool IsThere(const char* name) {
        auto* object = Find(name);
        return object && object->IsActiveInTree() && (!object->Get<Collider>() || object->Get<Collider>()->IsEnabled());
    }
    static void Tap(const std::string& what) { PlayStoryStep("tap " + what); }
    // Taps whatever can be tapped, always the first picture, and repeats what hasn't been scored.
    void GoOn() {
        // A message covers the rest, so it is closed first, and nothing else happens in this
        // round.
        if (IsThere("PanelMessage")) return GameManager::Instance()->HideMsg();
        if (!FindComponent<WorldTaps>()->isWorking) return;
        // At x = 0 the listening part is on the screen. A picture already chosen is confirmed
        // before another is tapped.
        if (Find("hearing")->Position().x == 0) Tap(IsThere("queding") ? "queding" : IsThere("hearing1") ? "hearing1" : "Hearings1");
        else if (IsThere("complete")) Tap(std::exchange(handedIn, recordings) == recordings ? "Rerecord" : "complete");
    }
    void GoToBoard() {
        // Up to 600 s of game time, as late answers and repeats add up.
        for (int i = 0; i < 3000 && !IsThere("bj2"); ++i, PlayFor(0.2)) GoOn();
        ASSERT_TRUE(IsThere("bj2"));
        PlayFor(1);
    }

    // Missing numbers become -1, because 0 would pass for a right answer in `Saved`.
    static int Number(const Json& json, const char* name) { return JsonDataConverter::GetInt(json, name, -1); }
    // The numbers of the right answers, as in the report to the parents.
    static std::vector<int> Saved(int lesson, const char* type) {
        std::vector<int> right;
        for (auto* content : {"word", "sentence"}) {
            auto reply = Get(Api(CourseOf(AppType::English)).Get("v1/test/detail", {{"test_type", type}, {"content_type", content}}));
            auto json = Json::Parse(reply.text);
            // Result 0 means right. The last two digits of the content number are the place within
            // the lesson. Words and sentences come from separate requests, hence the sorting at
            // the end.
            for (size_t i = 0; json && i < (*json)["data"].Count(); ++i)
                if (Number((*json)["data"][i], "result") == 0 && Number((*json)["data"][i], "scene_id") == lesson) right.push_back(Number((*json)["data"][i], "content_id") % 100);
        }
        std::ranges::sort(right);
        return right;
    }
    // Turns marks into numbers that start at `first`: {1, 0, 1} from 2 gives 2 and 4.
    static std::vector<int> Right(const std::vector<int>& marks, int first) {
        std::vector<int> right;
        for (size_t i = 0; i < marks.size(); ++i)
            if (marks[i]) right.push_back(first + int(i));
        return right;
    }

private:
    std::string sentence, receiver;
    int recordings = 0, answered = 0, handedIn = 0;
};

TEST_F(Assessment, ReachesTheBoardWhateverTheScorerSays) {
    // Good and poor scores mixed with empty, unreadable, doubled and late answers, and scores
    // outside the usual range. None of them may stop the test or be credited to another sentence.
    scorer = {"90+@", "late 80+old", "70+@|10+again", "", "nonsense", "error: busy", "nan+@", "40+@", "late 20+old|99+old", "250+@"};
    for (int lesson : {1, 20}) {
        auto& test = Begin(lesson);
        auto isDone = [&] { return EnglishStudyProgressService::getInstance().GetProgress(lesson) != nullptr; };
        ASSERT_FALSE(isDone());
        for (int i = 0; i < 3000 && !isDone(); ++i, PlayFor(0.2)) GoOn();
        // The progress is stored before the board shows, so a child who leaves in between loses
        // nothing.
        PlayFor(1);
        EXPECT_FALSE(IsThere("bj2")) << "the child may leave before it comes";
        GoToBoard();
        int heard = int(test.MyChoice.size());
        std::vector<std::string> said;
        for (auto& item : EnglishTestOf(lesson))
            if (!item.isHeard) said.push_back(item.text);
        EXPECT_EQ(test.Myrecording, said) << "each has the answer to its own recording";
        EXPECT_EQ(Saved(lesson, "listen"), Right(test.Judgelist, 0));
        // In the report the reading tasks are numbered on from the listening ones, so their places
        // are shifted by `heard`.
        EXPECT_EQ(Saved(lesson, "read"), Right(test.MyChoice2, heard));
        EXPECT_EQ(EnglishStudyProgressService::getInstance().GetProgress(lesson)->Assessment, 1);
    }
}

TEST_F(Assessment, ReachesTheBoardWithoutAMicrophoneToo) {
    scorer = {"0+"};  // the host's answer in this case
    for (int lesson : {1, 20}) {
        auto& test = Begin(lesson);
        GoToBoard();
        EXPECT_EQ(std::ranges::count(test.MyChoice2, 0), int(test.MyChoice2.size()));
        EXPECT_TRUE(Saved(lesson, "read").empty());
    }
}

TEST_F(Assessment, AskingAgainReplacesAPictureButNeverAGoodReading) {
    // The limit lies just above 40: 40.5 passes, 40 and 30 don't. Seven readings take 40.5, 40, 30
    // and so on, which gives the marks 1, 0, 0, 1, 0, 0, 1.
    scorer = {"30+@", "40.5+@", "40+@"};  // the second one comes first
    auto& test = Begin(1);
    GoToBoard();
    EXPECT_EQ(test.Judgelist, (std::vector{1, 0}));
    EXPECT_EQ(test.MyChoice2, (std::vector{1, 0, 0, 1, 0, 0, 1}));

    auto again = [&](const char* row, const char* picture) {
        Tap(row);
        PlayFor(0.5);
        EXPECT_FALSE(IsThere("bj2"));
        EXPECT_FALSE(picture && IsThere("queding")) << "the tap on the board has chosen nothing behind it";
        if (picture) {
            Tap(picture);
            Tap("queding");
        }
        GoToBoard();
    };
    // `GoOn` has chosen the first picture twice, right in row 1 and wrong in row 2. The second
    // picture reverses both, so a right choice can be lost as well.
    again("1", "Hearings2");
    EXPECT_EQ(test.Judgelist, (std::vector{0, 0}));
    again("2", "Hearings2");
    EXPECT_EQ(test.Judgelist, (std::vector{0, 1}));
    scorer = {"20+@"};
    again("4", nullptr);
    EXPECT_EQ(test.MyChoice2, (std::vector{1, 0, 0, 1, 0, 0, 1}));
    EXPECT_EQ(Saved(1, "listen"), std::vector{1});
}

TEST_F(Assessment, WithoutANetworkTheParentIsToldOnceAndTheBoardComes) {
    auto& test = Begin(1);
    // Cut after the lesson has loaded, so it is the scoring and the report that fail.
    Network::SetReachability(Reach::None);
    int alerts = 0;
    for (int i = 0; i < 100 && !IsThere("bj2"); ++i, PlayFor(1)) {
        if (auto* alert = Find("NetworkAlert")) {
            ++alerts;
            // Removed as soon as it is counted, so an alert that came back would raise the number.
            Destroy(alert);
        } else {
            GoOn();
        }
    }
    EXPECT_EQ(alerts, 1);
    EXPECT_EQ(test.MyChoice2, std::vector<int>(7));
}

TEST_F(Assessment, ALessonWithoutATestIsToldAndLeadsBack) {
    AssessmentSceneHelper::LevelId = 21;
    // Decides which main scene the way back leads to.
    AssessmentSceneHelper::IsNewMainScene = true;
    Open("EnglishAssessmentScene");
    EXPECT_TRUE(Shows("题目暂未上传"));
    Tap("btnCancel");
    PlayStoryStep("wait scene EnglishMainSceneNew");
}

TEST_F(Assessment, TheFirstOneShowsOneButtonAfterTheOther) {
    // `Begin` isn't used here, because it would mark the first assessment as done.
    AssessmentSceneHelper::LevelId = 1;
    Open("EnglishAssessmentScene");
    PlayFor(9.2);
    EXPECT_TRUE(Find("Guidefinger(Clone)"));
    Tap("Hearings1");
    PlayFor(0.1);
    EXPECT_FALSE(IsThere("bf") || IsThere("queding") || Find("Guidefinger(Clone)"));
    // 3.7 s after the tap there is the first button, and the one to confirm follows within the
    // next 9 s.
    PlayFor(3.6);
    EXPECT_TRUE(IsThere("bf") && !IsThere("queding"));
    PlayFor(9);
    EXPECT_TRUE(IsThere("queding"));
    GoToBoard();
    // The mark is set some time after the board appears, not on arrival.
    EXPECT_NE(Preferences::GetInt("EN_UserDefaultKey_FirstAssessment"), 1);
    PlayFor(6);
    EXPECT_EQ(Preferences::GetInt("EN_UserDefaultKey_FirstAssessment"), 1);
}

}  // namespace
