#include "../../engine/double_tap.h"
#include "../with_packs.h"
#include "content/module_catalogues.h"
#include "courses/level/level_scene_helper.h"
#include "courses/literacy/radicals/player_radical_behaviour.h"
#include "courses/literacy/radicals/radical_behaviour.h"
#include "courses/literacy/radicals/radical_scene_helper.h"
#include "courses/literacy/radicals/stroke_lists.h"
#include "engine/ui/scroll_view.h"
#include "progress/rewards/gold_service.h"

namespace {

class Radicals : public WithPacks {
protected:
    // Heights are rounded so that two maps can be compared with ==, even if an animation ends a
    // fraction of a unit beside its old place.
    static std::map<std::string, float> Heights() {
        std::map<std::string, float> heights;
        for (auto* item : FindAll<RadicalItem>()) heights[item->object->name] = std::round(item->object->AnchoredPosition().y);
        return heights;
    }
    // Adds up the listed awards, so an award given twice shows as a higher sum.
    static int CoinsEarned() {
        int coins = 0;
        for (auto& award : GoldService::getInstance().GetList()) coins += award->num;
        return coins;
    }
};

// The row of examples pushes down what stands below it, and leaves everything in its place when it closes.
TEST_F(Radicals, MakeRoomForTheExamplesOfAStroke) {
    // The pass of 1 s lets the list settle; heights taken during its opening would match nothing
    // later.
    Play("open ChineseRadical\ntap btnStrokes\nwait 横\npass 1 s");
    auto before = Heights();
    struct {
        // The stroke in "above" has to stay exactly where it was, the one in "below" has to sink.
        // A null "below" marks the last stroke, which has nothing under it to push.
        const char *tapped, *above, *below;
    } cases[] = {{"撇", "横", "提"}, {"点", "横", "提"}, {"横折", "提", "竖钩"}, {"横折折折钩", "横撇弯钩", nullptr}};
    for (auto& [tapped, above, below] : cases) {
        // The last stroke has to be scrolled into view before it can be tapped. Anchored positions
        // don't change with that, so "before" still serves for the comparison.
        if (!below) FindComponent<ScrollView>()->SetVerticalPosition(0);
        Play("tap " + std::string(tapped) + "\npass 2 s\nexpect example4");
        auto now = Heights();
        EXPECT_EQ(now[above], before[above]) << tapped;
        // Heights grow upwards: a stroke that stood at -300 must now be below -500. This makes
        // sure that there is room for a row, not just a small shift.
        if (below) EXPECT_LT(now[below], before[below] - 200) << tapped;
    }
    // A second tap on the open stroke closes its row, after which the whole map must be the same
    // as at the start.
    Play("tap 横折折折钩\npass 1 s\nexpect gone example1");
    EXPECT_EQ(Heights(), before);
}

TEST_F(Radicals, KeepTheExamplesOpenAfterADoubleTap) {
    // Opens and closes the row once, so that the double tap starts from a closed one. Taken as two
    // single taps, it would open the row and close it again.
    Play("open ChineseRadical\ntap btnStrokes\nwait 横\ntap 横\npass 2 s\ntap 横\npass 2 s\nexpect gone example1");
    TapTwice(*Find("横"), 0.4);
    Play("pass 1 s\nexpect example1");
}

TEST_F(Radicals, GreetAChildThatComesBackFromWritingBeforeNamingTheStroke) {
    Play("open ChineseRadical\ntap btnStrokes\nwait 横\npass 1 s\ntap 横\nwait example1\npass 1 s");
    // Looks up the behaviour at each call, because opening the scene again replaces the object.
    auto said = [] { return FindComponent<RadicalBehaviour>()->audioDub->clip->name; };
    auto name = said();
    LevelSceneHelper::ReturnFromStroke = true;
    // No stroke is tapped here: the row of the stroke chosen before opens by itself.
    Play("open ChineseRadical\nwait example1\npass 1 s");
    EXPECT_EQ(said(), "Strokes");
    Play("pass 5 s");
    EXPECT_EQ(said(), name);
    LevelSceneHelper::ReturnFromStroke = true;
    // The stroke's name would follow within the 5 s seen above, so after 6 s a name that was still
    // waiting would have replaced "Side".
    Play("open ChineseRadical\nwait example1\ntap btnRadicals\npass 6 s");
    EXPECT_EQ(said(), "Side") << "the strokes don't show any more";
}

TEST_F(Radicals, TakeTapsAgainAfterWhateverWentWrong) {
    Play("open ChineseRadical\ntap btnStrokes\nwait 横\npass 1 s");
    // Each fault is followed by another tap on the same stroke. If one failure left the scene
    // waiting, the next round would find no btnCancel.
    for (auto* fault : {"error", "garbage", "cut 100"}) {
        Standin::Misbehave("*", fault);
        Play("tap 横\nwait btnCancel\ntap btnCancel\npass 1 s\nexpect gone example1");
    }
    Standin::BehaveWell();
    Play("tap 横\nwait example1\npass 1 s\ntap btnRadicals\ntap 木字旁\nwait scene PlayerChineseRadical");
}

TEST_F(Radicals, SayWhyThereAreNoneYet) {
    Standin::Misbehave("*", "refuse");
    // Without an emptied list the scene could show the radicals it already has and would never
    // meet the refusal.
    RadicalService::getInstance().SetList({});
    Play("open ChineseRadical\nwait text 获取汉字数据失败\ntap btnCancel");
    Standin::BehaveWell();
    Play("tap btnRadicals\nwait 木字旁");
}

TEST_F(Radicals, ShowAsManyExamplesAsThereAre) {
    Play("open ChineseRadical\ntap btnStrokes\nwait 横\npass 1 s");
    auto& list = ExampleService::getInstance();
    // The first two entries belong to 横 and 竖. One keeps two pictures, so a third example must not
    // appear; the other keeps none, so no row opens at all, and 撇 must still open its full row
    // afterwards.
    list.GetList()[0]->images1.resize(2);
    list.GetList()[1]->images1.clear();
    Play("tap 横\npass 1 s\nexpect example2\nexpect gone example3");
    Play("tap 竖\npass 2 s\nexpect gone example1\ntap 撇\npass 2 s\nexpect example4");
}

// The coins count at once, since a child may leave while they fly or during the praise.
TEST_F(Radicals, RewardAFilmOnceAndAGameOnce) {
    Play("open ChineseRadical\nwait 口字旁\ntap 口字旁\nwait scene PlayerChineseRadical\npass 1 s");
    Play("tap cover\npass 1 s\ntap btnBack\npass 1 s\nexpect cover");
    EXPECT_EQ(CoinsEarned(), 0) << "it was left early";
    Play("tap cover\npass 1 s");
    auto* player = FindComponent<PlayerRadicalBehaviour>()->videoPlayer.Get();
    // Jumps close to the end and lets the film run out by itself, as only a film seen to its end
    // is rewarded.
    player->Seek(player->Duration() - 300);
    Play("wait GoldCollecter");
    EXPECT_EQ(CoinsEarned(), 3);
    Play("wait scene scene_1");
    while (CoinsEarned() == 3) Play("play 0.1 s");
    // The coins of the game are already counted while its scene still stands, which is the moment
    // a child could leave.
    EXPECT_FALSE(LoadingCtrl::getInstance().IsLeaving());
    // Completing the game again must add nothing: 3 coins for the film and 2 for the game make 5,
    // however often this is called.
    RadicalSceneHelper::Complete();
    RadicalSceneHelper::Complete();
    Play("wait scene PlayerChineseRadical");
    EXPECT_EQ(CoinsEarned(), 5);
}

TEST_F(Radicals, ShowTheirFilmEvenWithoutTheLibraryOfTheirGame) {
    Play("open ChineseRadical\nwait 口字旁");
    // No library has this number, so the film still has to open, and only the button of the game
    // ends in a message that can be cancelled.
    for (auto& radical : SideResService::getInstance().GetList()) radical->GenericId = 99;
    Play("tap 口字旁\nwait scene PlayerChineseRadical");
    Play("tap btnPlayGame\nwait btnCancel\ntap btnCancel\nwait scene PlayerChineseRadical");
}

TEST_F(Radicals, AskTheirPackOnlyForPlainNames) {
    RadicalSceneHelper::ItemId = 1;
    bool isCalled = false;
    auto call = [&] { isCalled = true; };
    // Names with a path in them, an empty name and a plain name without a file must all end
    // without the callback.
    for (auto* name : {"../side", "no_such", "a/b", ""}) GameManager::Instance()->Start(RadicalSceneHelper::PlayAudioStreamingAssets(nullptr, name, call));
    RadicalSceneHelper::LoadScene("../scene_1", true);
    PlayFor(1);
    EXPECT_FALSE(isCalled);
    // A refused scene must not leave the loading state switched on.
    EXPECT_FALSE(LoadingCtrl::getInstance().IsLoading);
}

TEST(StrokeLists, ReadWhatTheServersSend) {
    // Wraps the data in an array, so a caller can pass several objects with commas between them.
    auto reply = [](const std::string& data) { return R"({"err_code":0,"data":[)" + data + "]}"; };
    auto radicals = JsonDataHelper::GetModelList<Sideinfo>(true, reply(R"({"radical_id":3,"name":"木字旁"})"));
    ASSERT_EQ(radicals.Data.size(), 1u);
    // The server sends a number where the model keeps text, and leaves out the picture; both must
    // be read without an error.
    EXPECT_EQ(radicals.Data[0].radical_id, "3");
    EXPECT_EQ(radicals.Data[0].image, "");
    auto examples = [&](const std::string& data) { return JsonDataHelper::GetModelList<Exampleinfo>(true, reply(data)); };
    EXPECT_EQ(examples(R"({"category_id":1,"images1":["a","b"]})").Data.at(0).images1, (std::vector<std::string>{"a", "b"}));
    // The pictures are required: the second entry lacks them, which fails the whole reply although
    // the first entry is complete.
    EXPECT_NE(examples(R"({"category_id":1,"images1":["a"]},{"category_id":2})").Code, 0) << "one without pictures";
}

}  // namespace
