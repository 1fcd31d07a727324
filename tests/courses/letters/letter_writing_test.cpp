/*
 * Plays the writing lesson in a hidden window and checks what a child would get from it. Most
 * tests open a scene made for one letter and then either let a story step trace it or feed pointer
 * events frame by frame. Results are read from the running game: its touch lines, its paths, the
 * friend that is led along them, and the stored progress. Level, visit and preferences are shared
 * by the whole process, so tests set the ones they depend on before the scene loads.
 */
#include <gtest/gtest.h>

#include "../../engine/play.h"
#include "courses/letters/english_writing.h"
#include "courses/letters/samples/letter_sample.h"
#include "courses/letters/small_line_controller.h"
#include "courses/literacy/writing/tracing.h"
#include "courses/pinyin/level_manager.h"
#include "engine/input/input.h"
#include "engine/io/preferences.h"
#include "engine/run/story_step.h"
#include "engine/run/window.h"
#include "engine/scene/scenes.h"
#include "progress/stores/progress_service.h"

namespace {

class LetterWriting : public testing::Test {
protected:
    void SetUp() override {
        // The window stays open for later tests, because TearDown shuts down only the world.
        if (!Window::IsOpen()) Window::Open({.visible = false});
        // Another test leaves level 4 behind, so each one starts from level 1 again.
        LevelManager::getInstance().LevelId = 1;
    }
    void TearDown() override { World::Shutdown(); }

    void Open(const std::string& letter, LetterCourse course = LetterCourse::Pinyin) {
        // The earlier bundle has to go first, as a test may open several letters under the same
        // scene name.
        if (bundle) bundle->Unload();
        bundle = LetterBundle(letter, course);
        LoadScene("writescene_1");
        Step(3);
    }
    // Takes a place in the world and turns it into one on the screen. The frame after each event
    // lets the game handle it before the next one comes.
    static void Point(InputEvent::What what, Vec2 world) {
        Input::Feed({.what = what, .position = CCWrite::OnScreen(world)});
        Step();
    }
    static PlayerController& Friend() { return *FindComponent<PlayerController>(); }
    static void WaitForFriend() {
        // Gives up after 600 frames, so a friend that never gets ready fails the test instead of
        // hanging it.
        for (int i = 0; i < 600 && !Friend().Waits(); ++i) Step();
        ASSERT_TRUE(Friend().Waits());
    }

private:
    Shared<Bundle> bundle;
};

// Every letter and final that the courses teach to write, by a straight finger and by one that strays.
TEST_F(LetterWriting, AScriptedFingerWritesThemAll) {
    constexpr std::pair<LetterCourse, const char*> kAll[] = {
        {LetterCourse::Pinyin, "b p m f d t n l g k h j q x zh ch sh r z c s y w a o e i u ü ai ei ui ao ou iu ie üe er an en in un ün ang eng ing ong"},
        {LetterCourse::English, "A B C D E F G H I J K L M N O P Q R S T a b c d e f g h i j k l m n o p q r s t"}};
    for (auto& [course, letters] : kAll)
        for (auto& letter : Split(letters, " "))
            for (auto* finger : {"trace", "trace 0.5"}) {
                // Opened again for each finger, since a letter that is already written can't be
                // traced a second time.
                Open(letter, course);
                PlayStoryStep(finger);
                EXPECT_TRUE(GameController::_instance->IsGameOver()) << letter << ", " << finger;
            }
}

// A child may leave during the fireworks.
TEST_F(LetterWriting, ALessonIsDoneWithItsLastStroke) {
    auto& progress = ProgressService::getInstance();
    // Without this, a level completed earlier would count as done before the letter is traced.
    progress.ResetList();
    LevelManager::getInstance().VisitScene = LevelManager::VisitSceneType::BeginScene;
    for (int level : {1, 4}) {  // level 1 has two more letters after this one
        LevelManager::getInstance().LevelId = level;
        Open("a");
        PlayStoryStep("trace");
        EXPECT_EQ(progress.IsCompleteWrite(level), level != 1);
    }
}

// On the first visit a finger shows how to lead the character. It never comes back once the child has done so.
TEST_F(LetterWriting, TheGuideOfEnglishLettersIsNeededOnce) {
    // Makes this a first visit, even if English letters were written earlier in the same run.
    Preferences::Delete("write_course");
    Open("l", LetterCourse::English);
    EXPECT_TRUE(WriteGame::Guide::ProxyFace);
    PlayStoryStep("trace");
    EXPECT_THROW(PlayStoryStep("trace"), StoryFailure) << "it is written already";
    EXPECT_FALSE(WriteGame::Guide::ProxyFace);
    // The preference is not deleted this time, so the guide has to stay away in a newly loaded
    // scene too.
    Open("l", LetterCourse::English);
    EXPECT_FALSE(WriteGame::Guide::ProxyFace);
}

// A stroke from left to right: the node that the finger touches, and how many nodes are written afterwards.
TEST_F(LetterWriting, NodesAreTakenInTheirOrder) {
    struct Touch {
        float node;
        int written;
    };
    Open("t");  // its second stroke is a straight line
    auto& line = *GameController::_instance->m_TouchLines[1];
    auto& nodes = line.m_TweenPath->nodes;
    // Counts in steps from the first node to the second: 3 lies three steps along and -1 one step
    // before the start. This matches the real nodes only on a straight stroke with even gaps.
    auto at = [&](float node) { return Lerp(nodes[0], nodes[1], node); };
    // The touches add up on one line. Node 3 does nothing at first and is still too far ahead when
    // one node is written. Node 1 then brings the count to 3, going back to 0 takes nothing away,
    // and node 3 is now near enough to make it 5.
    for (auto [node, written] : {Touch{3, 0}, {-1, 1}, {3, 1}, {1, 3}, {0, 3}, {3, 5}}) {
        line.GetTouchContainsPoint(at(node));
        // The stroke may have fewer than five nodes, so the expected count is capped at its
        // length.
        EXPECT_EQ(line.Count(), std::min<int>(written, int(nodes.size()))) << node;
    }
}

TEST_F(LetterWriting, AStrokeThatIsLetGoTooEarlyStartsOver) {
    Open("l");
    auto& game = *GameController::_instance;
    auto nodes = game.m_Paths[0]->nodes;
    auto& written = *game.m_TouchLines[0];
    WaitForFriend();

    // What counts is where the finger goes down: sliding onto the first node afterwards must not
    // take hold of the friend.
    Point(InputEvent::What::PointerDown, nodes[4]);  // not on the friend
    Point(InputEvent::What::PointerMove, nodes[0]);
    Step(3);
    EXPECT_EQ(written.Count(), 0);
    Point(InputEvent::What::PointerUp, nodes[0]);

    Point(InputEvent::What::PointerDown, nodes[0]);
    for (int i = 1; i < 6; ++i) Point(InputEvent::What::PointerMove, nodes[size_t(i)]);
    Step();
    // Nodes 0 to 5 were touched, which makes six. More is allowed because a touch can also write
    // the node after it.
    EXPECT_GE(written.Count(), 6);
    Point(InputEvent::What::PointerUp, nodes[5]);
    // Must come before the wait below: it shows that letting go sends the friend away, so that the
    // wait really ends with its return.
    EXPECT_FALSE(Friend().Waits());
    WaitForFriend();
    EXPECT_EQ(written.Count(), 0);
    EXPECT_LT(Distance(Friend().object->Position(), nodes[0]), 0.1f);
    EXPECT_FALSE(game.IsGameOver());
}

TEST_F(LetterWriting, ThingsAreCollectedInTheirOrder) {
    Open("l");
    WaitForFriend();
    auto* group = FindComponent<ListOfPickupThing>();
    auto things = group->object->GetAllBelow<PickupThing>();
    ASSERT_GE(things.size(), 4u);
    auto collected = [&] { return std::ranges::count_if(things, &PickupThing::IsTrigger); };
    Vec2 start = GameController::_instance->m_Paths[0]->nodes[0];
    Point(InputEvent::What::PointerDown, start);
    // Leaves the path with the finger still down. It stays down for all visits below, so the
    // friend is held throughout.
    Point(InputEvent::What::PointerMove, start + Vec2(3, 0));
    // Comes to each thing from three units to its right, so that the way from the last one doesn't
    // touch things in between. The frames after each move give the friend time to follow.
    auto visit = [&](size_t thing) {
        Point(InputEvent::What::PointerMove, things[thing]->object->Position() + Vec3(3, 0));  // past the others
        Step(2);
        Point(InputEvent::What::PointerMove, things[thing]->object->Position());
        Step(2);
    };
    visit(3);
    EXPECT_EQ(collected(), 0);
    visit(0);
    EXPECT_EQ(collected(), 1);
    // Thing 3 is still refused after thing 0, because 1 and 2 come before it.
    visit(3);
    EXPECT_EQ(collected(), 1);
}

TEST_F(LetterWriting, TheModelStaysTenSecondsAndBeginsAgain) {
    Open("i");
    auto written = [] {
        int strokes = 0;
        // A stroke counts as soon as its line has a point, so one that is still being drawn is
        // included.
        for (auto& line : SmallLineController::_instance->m_SmallLines) strokes += line->Need<LineView>()->PointCount() > 0;
        return strokes;
    };
    for (int i = 0; i < 600 && written() < 2; ++i) Step();
    // Time runs from the first point of the second stroke. After 9.5 seconds both strokes are
    // there; after 10.7 the model has begun again and only the first has points.
    StepFor(9.5);
    EXPECT_EQ(written(), 2);
    StepFor(1.2);
    EXPECT_EQ(written(), 1);
}

// Packs of the older look have their scenery at the top of the scene; the newer layout shows smaller copies.
TEST_F(LetterWriting, OldSceneryIsMadeSmaller) {
    auto text = LetterSceneFiles("a", "writescene_1", LetterCourse::Pinyin)[0].content;
    // Adds the old objects to a complete new scene, so that the lesson itself still loads.
    text = Replace(text, "</Scene>", R"(<Object name="Background_2"><SpriteView sprite="ui/star"/><Object name="Inner"/></Object><Object name="OtherThing1"/></Scene>)");
    auto old = Bundle::FromBytes(PackedFiles::Pack({{"writescene_1.xml", text}}), "letters");
    LoadScene("writescene_1");
    Step(3);
    auto* scenery = Find("Background_2");
    EXPECT_FALSE(scenery->Get<SpriteView>()->IsEnabled());
    // The XML gives this object only the child Inner, so "bg" is made while the scene loads. The
    // children get the small scale, and the object's own sprite is switched off.
    EXPECT_EQ(scenery->Child(0)->name, "bg");
    for (auto* part : {scenery->Child(0), scenery->Find("Inner"), Find("OtherThing1")}) EXPECT_EQ(part->LocalScale(), kSmallScale) << part->name;
    old->Unload();
}

// A scene of a pack may have any text in it.
TEST_F(LetterWriting, AnUnknownLetterIsSkipped) {
    auto text = LetterSceneFiles("a", "writescene_1", LetterCourse::Pinyin)[0].content;
    // Only the first scene loses its letter. The second keeps a valid one, so that skipping has
    // somewhere to lead.
    auto bundle = Bundle::FromBytes(PackedFiles::Pack({{"writescene_1.xml", Replace(text, "\"a\"", "\"?\"")}, {"writescene_2.xml", text}}), "letters");
    LoadScene("writescene_1");
    StepFor(0.5);
    EXPECT_EQ(ActiveSceneName(), "writescene_2");
    bundle->Unload();
}

}  // namespace
