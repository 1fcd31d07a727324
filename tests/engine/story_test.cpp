/*
 * Plays story steps against a small canvas and checks their failure messages, their waiting, a
 * drag and the way a story goes on after a restart. A step that can't be done throws a
 * StoryFailure whose text says what is there instead, so the fixture sets up one element for each
 * such situation. PlayStoryStep runs a single line; PlayStory runs a file and keeps its position
 * in a StoryPlace.
 */
#include <gtest/gtest.h>

#include <cstring>
#include <fstream>

#include "engine/input/event_system.h"
#include "engine/prelude.h"
#include "engine/run/story.h"
#include "engine/run/story_step.h"
#include "engine/scene/bundle.h"
#include "engine/scene/packed_files.h"
#include "engine/scene/scenes.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

namespace {

// Renames its object when it starts, which lets a story step see whether OnStart has run.
struct Starter : Component {
    void OnStart() override { object->name = "started"; }
};

class Story : public testing::Test {
protected:
    void SetUp() override {
        // Comes first, since Element hangs everything below the canvas.
        canvas = NewObject("Canvas")->Add<Canvas>()->object;
        card = Element("card", {-200, 0});
        box = Element("box", {200, 0});
        Element("covered", {0, 200});
        // Same place as covered but added later, so it lies above it and catches the tap.
        Element("mask", {0, 200});
        Element("hidden", {0, -200})->SetActive(false);
        card->NewChild("Text")->Add<Text>()->text = "你好";
    }
    void TearDown() override { World::Shutdown(); }

    SceneObject* Element(const char* name, Vec2 at) {
        auto* element = canvas->NewChild(name);
        element->Add<Image>();
        element->SetAnchoredPosition(at);
        return element;
    }
    SceneObject *canvas, *card, *box;
};

TEST_F(Story, TellsWhatIsThereInstead) {
    const std::pair<const char*, const char*> cases[] = {
        {"tap covered", "Canvas/mask lies above Canvas/covered"},
        {"tap hidden", "Canvas/hidden is hidden"},
        {"tap nobody", "there is no nobody; these texts show: '你好'"},
        {"expect text 再见", "these texts show: '你好'"},
        {"expect card reads 你", "Canvas/card reads '你好'"},
        {"expect Canvas/hidden", "there is no Canvas/hidden"},
        {"expect gone card", "Canvas/card is there"},
        {"wait gone card", "not within 30 s: Canvas/card is there"},
        {"pass 5 days", "'5 days' isn't a duration like 5 s"},
        {"jump card", "unknown step 'jump'; the steps are: open tap"},
    };
    for (auto& [step, why] : cases) {
        try {
            PlayStoryStep(step);
            ADD_FAILURE() << step << " should have failed";
        } catch (const StoryFailure& failure) {
            // Only the beginning is compared, as long as the expected text; the message may go on,
            // for instance with the rest of the list of steps.
            EXPECT_EQ(std::string_view(failure.what()).substr(0, std::strlen(why)), why) << step;
        }
    }
    // An object that exists but is hidden counts as gone.
    PlayStoryStep("expect gone Canvas/hidden");
}

TEST_F(Story, WaitsUntilASceneHasStarted) {
    auto bundle = Bundle::FromBytes(PackedFiles::Pack({{"next.xml", "<Scene><Object name='new'><Starter/></Object></Scene>"}}), "scenes");
    LoadScene("next");
    // Must not return as soon as the scene is loaded, but after its components have started: the
    // object is called new until then, and the next step looks for started.
    PlayStoryStep("wait scene next");
    PlayStoryStep("expect started");
    bundle->Unload();
}

TEST_F(Story, ADragLeadsFromOneThingToAnother) {
    Vec2 from, to;
    // The end of a drag is told to the object where it began, even though the pointer is over the
    // box by then.
    auto* events = card->Add<PointerEvents>();
    events->onEndDrag.Add([&](const PointerEvent& e) {
        from = e.pressPosition;
        to = e.position;
    });
    // Goes from the card by way of the point 500,100 to the box. The canvas centre is at (640,
    // 360), so -200 and 200 become 440 and 840.
    PlayStoryStep("drag card 500,100 box");
    EXPECT_EQ(from, Vec2(440, 360));
    EXPECT_EQ(to, Vec2(840, 360));
}

TEST_F(Story, GoesOnTheNextDay) {
    auto file = testing::TempDir() + "next_day.story";
    // The temporary stream is closed at the end of this statement, so the file is complete before
    // it is played.
    std::ofstream(file) << "expect card\nrestart tomorrow\nexpect box\n";
    StoryPlace place;
    // Kept now, because playing changes the place.
    double today = place.wallClock;
    EXPECT_EQ(PlayStory(file, place), StoryEnd::Restart);
    place = StoryPlace::FromText(place.ToText());  // a new process
    // Must go on behind the restart. From the top it would meet the restart again and return
    // Restart.
    EXPECT_EQ(PlayStory(file, place), StoryEnd::Finished);
    EXPECT_NEAR(Time::Wall(), today + 24 * 3600, 60);
}

}  // namespace

// The scene's XML names Starter as a tag, so the class has to be registered under that name.
SC_CLASS(Starter, Component)
