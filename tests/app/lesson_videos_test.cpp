/*
 * Plays the videos of one Pinyin level through two players, one that draws them in a scene and one
 * that hands them to the host application. The fixture is host and course at once, so what either
 * is told lands in the same list of calls. Tests fill the level's folder, open a player, let time
 * pass, and then compare those calls with the expected order. Reading the calls empties the list,
 * so each comparison covers only what happened since the one before.
 */
#include "../shell/host_fixture.h"

#include <filesystem>

#include "courses/pinyin/spell_lesson_videos.h"
#include "base/application_util.h"
#include "content/spell_catalogue.h"
#include "engine/io/files.h"
#include "engine/run/folders.h"
#include "engine/run/story_step.h"
#include "engine/ui/button.h"
#include "shell/game_manager_spell.h"

namespace {

// A level of the Pinyin course. All its videos are copies of one, which lasts four seconds and has 24 frames a second.
class LessonVideos : public WithHost, public SpellCourse {
protected:
    void SetUp() override {
        WithHost::SetUp();
        SpellCourse::Install(this);
        Spawn("GameManagerSpell");
        std::filesystem::create_directories(File("slice"));
        // Drops what the steps above may have recorded, so that a test starts with an empty list.
        calls.clear();
    }
    void TearDown() override {
        WithHost::TearDown();
        // The installed course is this fixture, which goes away after the test, so the earlier one
        // has to be put back.
        SpellCourse::Install(before);
        std::filesystem::remove_all(File(""));
    }
    std::string File(const std::string& name) const { return LevelResListServiceSpell::getInstance().GetVideoPath(level, name); }
    // Lists the films and puts a copy of each into the level's folder. "nothing.mp4" is listed but
    // gets no file, which is how a test makes a film that is missing.
    void SetVideos(std::vector<std::string> names) {
        videos = std::move(names);
        for (auto& name : videos)
            if (name != "nothing.mp4") ASSERT_TRUE(CopyTree(Folders::Packaged() + "/video/vom_hops.mp4", File(name)));
    }
    int LevelId() const override { return level; }
    std::optional<std::vector<std::string>> GetVideoList() const override { return videos; }
    void LoadBehindVideos(SceneObject&) override { calls.push_back("load"); }
    void ChangeSceneForVideoScene(SceneObject&) override { calls.push_back("next scene"); }

    std::string Calls() {
        // Debug messages reach the host as calls too. They are removed so that they can't upset
        // the exact comparisons.
        std::erase_if(calls, [](auto& call) { return call.starts_with("LogDebug"); });
        return Join(std::exchange(calls, {}), "; ");
    }

    // Set when the fixture is constructed, which is before SetUp installs this one, so it still
    // points to the earlier course.
    SpellCourse* before = &SpellCourse::Instance();
    int level = 12;
    std::vector<std::string> videos;
};

TEST_F(LessonVideos, PlayOneAfterAnotherWithTheChaptersOfTheLesson) {
    ASSERT_TRUE(WriteFile(File("slice/a.png"), Make<Texture>(9, 5)->EncodePng()));
    // Only the slices at frames 0 and 72 may become marks. The picture of the third doesn't exist,
    // and the fourth points outside the slice folder.
    ASSERT_TRUE(WriteFile(File("video.txt"), R"({"lessonframeCount": 96, "lessonslice": [
        {"frame": 0, "image": "a.png"}, {"frame": 72, "image": "a.png"}, {"frame": 24, "image": "gone.png"}, {"frame": 1, "image": "../x.png"}]})"));
    SetVideos({"nothing.mp4", "scene_1.mp4", "lesson_1.mp4"});
    Open("SpellVideoScene");
    auto* screen = FindComponent<VideoPlayBehaviour>();
    ASSERT_TRUE(screen);
    // Two seconds in, scene_1 is playing, as the missing film takes no time. Three more lead one
    // second into lesson_1, where the bar belongs.
    PlayFor(2);
    EXPECT_FALSE(screen->goTool->IsActive());
    PlayFor(3);
    EXPECT_TRUE(screen->goTool->IsActive());
    auto marks = screen->goProgressBg->GetAllBelow<Button>();
    ASSERT_EQ(marks.size(), 2u);
    float width = screen->goProgressBg->Size().x;
    // Frame 72 of 96 is three quarters along the bar. Measured from its middle, that is 0.75 - 0.5
    // = a quarter of the width.
    EXPECT_NEAR(marks[1]->object->LocalPosition().x, width / 4, 0.01f);
    marks[1]->Click();
    // The click leads to frame 72, three seconds in. Half a second later the film is near frame
    // 84, and the clock still says 0:03.
    PlayFor(0.5);
    EXPECT_GT(screen->videoPlayer->GetFrame(), 71);
    EXPECT_EQ(screen->textTime->text, "0:03");
    EXPECT_EQ(Calls(), "load; removeMaskView()");
    // That makes 4.5 seconds, past the end of the last film.
    PlayFor(1);
    EXPECT_EQ(Calls(), "next scene");
    EXPECT_EQ(VideoPlayBehaviour::getTimeString(65), "1:05");
}

TEST_F(LessonVideos, TheBarLeavesALessonThatFollowsAnotherFilm) {
    SetVideos({"open.mp4", "lesson_1.mp4"});
    Open("SpellVideoScene");
    auto* screen = FindComponent<VideoPlayBehaviour>();
    PlayFor(5);
    EXPECT_TRUE(screen->goTool->IsActive());
    // The lesson runs from second 4 to second 8. At 7.5 the bar has gone, half a second before the
    // end.
    PlayFor(2.5);
    EXPECT_FALSE(screen->goTool->IsActive());
    EXPECT_EQ(Calls().find("next scene"), std::string::npos) << "the lesson still plays";
}

TEST_F(LessonVideos, AFilmWaitsWhileTheChildIsAskedWhetherToLeave) {
    SetVideos({"open.mp4"});
    Open("SpellVideoScene");
    PlayFor(1);
    PlayStoryStep("key Back");  // shows the bar
    PlayStoryStep("key Back");
    EXPECT_TRUE(Shows("确定要退出吗？"));
    // Without the question, the film would have ended after three of these six seconds.
    PlayFor(6);
    EXPECT_EQ(Calls().find("next scene"), std::string::npos);
    PlayStoryStep("key Back");
    // Going back once more closes the question, and the three seconds that are left fit into these
    // four.
    PlayFor(4);
    EXPECT_NE(Calls().find("next scene"), std::string::npos);
}

TEST_F(LessonVideos, TheHostApplicationHearsWhatToShow) {
    // Set directly, without copying any film: this player only passes paths on to the host.
    videos = {"lesson_1.mp4", "scene_1.mp4"};
    ASSERT_TRUE(WriteFile(File("video.txt"), "{}"));
    auto* screen = NewObject("screen")->Add<HevcVideoBehaviour>();
    PlayFor(0.05);
    // The text of video.txt is handed over as it stands, together with the number of the level.
    EXPECT_EQ(Calls(), "showVieoWithProgressCmd(file://" + File("lesson_1.mp4") + ", 0, 1, 0, 1, 1); getVideoInfo({}, 12); load");
    screen->FinishPlayCallback();
    EXPECT_EQ(Calls(), "removeMaskView(); showVieoNoProgressCmd(file://" + File("scene_1.mp4") + ", 0, 0, 1, 0, 1)");
    // After the last film the mask comes first. The scene changes only when the host reports that
    // its transition has finished.
    screen->SkinCallback();
    EXPECT_EQ(Calls(), "showMaskView(2)");
    Send(GameManagerSpell::Instance()->object, "FinishShowTransitionCallback");
    EXPECT_EQ(Calls(), "next scene");
}

TEST_F(LessonVideos, ATrailerLeadsOnWithoutAMask) {
    videos = {"trailer.mp4"};
    auto* screen = NewObject("screen")->Add<HevcVideoBehaviour>();
    PlayFor(0.05);
    EXPECT_TRUE(Calls().find(", 0, 0, 0, 0, 0)") != std::string::npos) << "neither neighbours nor a transition";
    screen->SkinCallback();
    EXPECT_EQ(Calls(), "next scene");
}

TEST_F(LessonVideos, GuidesAreShownByTheHostApplicationToo) {
    ApplicationUtilSpell::singleVideoType = SingleVideoTypeSpell::Dictionary2;
    Open("SpellSingleVideoScene");
    EXPECT_EQ(Calls(), "showOpeningVieoCmd(" + Folders::Packaged() + "/PinYin/res/SingleVideo/dictionary2.mp4, 0)");
    FindComponent<SingleHevcVideoBehaviour>()->SkinCallback();
    PlayFor(0.05);
    EXPECT_NE(ActiveSceneName(), "SpellSingleVideoScene");
    // The type is static and would otherwise still be set in later tests.
    ApplicationUtilSpell::singleVideoType = SingleVideoTypeSpell::Opening;
}

}  // namespace
