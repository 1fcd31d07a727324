/*
 * Plays the helpers that set figures in motion, namely clip events, series of animations, idle
 * acts and walks, and looks at the last animation or the position after measured times. The
 * figure's animations are named after their length in tenths of a second, as "10" lasts one
 * second. Two more tests deal with names: how a pack's files are found by their path, and what a
 * copied object is called.
 */
#include <fmt/format.h>
#include <gtest/gtest.h>

#include "anim/animator_attach_tools.h"
#include "anim/game_events.h"
#include "anim/idle_life.h"
#include "anim/vom_skeleton_factory.h"
#include "engine/audio/audio_source.h"
#include "engine/io/preferences.h"
#include "figure.h"

namespace {

class ClipEvents : public testing::Test {
protected:
    void TearDown() override { World::Shutdown(); }
    SceneObject* object = NewObject("duck");
    // Needs object, so it has to be declared after it.
    ArmatureView* figure = NewFigure(object, {1, 2, 3, 10});
};

TEST_F(ClipEvents, VoicesAreFollowedByTheirTranslations) {
    auto* event = object->Add<GameEvents::ClipEvent>();
    event->player = object->Add<AudioSource>();
    auto voice = Make<AudioClip>(4410, 1, 44100);  // a tenth of a second
    // "1" lasts 0.2 seconds. The entry with the voice lasts as long as the voice and 0.2 more, so
    // "2" runs from 0.2 to 0.5.
    event->properties = {{{}, figure, 0, 1, nullptr, false, 0.2f}, {{}, figure, 0, 2, voice, true, 0.2f}};
    event->properties_ch = {{{}, figure, -1, 3, nullptr, false, 0.2f}};
    event->Play();
    // The looks fall at 0.1, 0.3, 0.45 and 0.55 seconds. The third shows that the voice's length
    // is added: without it the translation would have begun at 0.4.
    const std::pair<double, const char*> course[] = {{0.1, "1"}, {0.2, "2"}, {0.15, "2"}, {0.1, "3"}};
    for (auto& [seconds, animation] : course) {
        PlayFor(seconds);
        EXPECT_EQ(figure->LastAnimation(), animation);
    }
}

TEST_F(ClipEvents, SeriesPlayTheirFirstAnimationOrAllInALoop) {
    auto* event = object->Add<GameEvents::SkeletonEvent>();
    event->armature = figure;
    event->properties = {{1, 0.1f}, {2, 0.1f}, {3, 0.1f}};
    // Events are found by the name of their object, and a name that nobody has is ignored. Without
    // loop the series stops at its first animation.
    GameEvents::SkeletonEventManager::Play("duck");
    GameEvents::SkeletonEventManager::Play("nobody");
    PlayFor(0.3);
    EXPECT_EQ(figure->LastAnimation(), "1");
    event->loop = true;
    GameEvents::SkeletonEventManager::Play("duck");
    PlayFor(0.15);
    EXPECT_EQ(figure->LastAnimation(), "2");
    // "2" is playing at this moment. The stop takes effect only after "3" has begun, and nothing
    // follows it.
    GameEvents::SkeletonEventManager::Stop("duck");
    PlayFor(1);
    EXPECT_EQ(figure->LastAnimation(), "3") << "it ends once the next one has begun";
}

TEST_F(ClipEvents, IdleFiguresActOnlyOnTheirPage) {
    auto* idle = object->Add<DbAutoPlay>();
    idle->page = 2;
    idle->isloop = true;
    // The act is "10", and "1" is what the figure returns to.
    idle->pnum = "10";
    idle->snum = "1";
    Preferences::SetInt("maincurrpage", 1);
    // Longer than the 21 seconds within which the act begins on the right page, so its absence
    // here means something.
    PlayFor(25);
    EXPECT_EQ(figure->LastAnimation(), "1");
    Preferences::SetInt("maincurrpage", 2);
    // Looks every quarter of a second for up to 21 seconds and stops at the first sign of the act,
    // so that its end can be timed below.
    for (int i = 0; i < 21 * 4 && !idle->isplay; ++i) PlayFor(0.25);
    EXPECT_EQ(figure->LastAnimation(), "10");
    PlayFor(1.1);
    EXPECT_EQ(figure->LastAnimation(), "1");
    EXPECT_FALSE(idle->isplay);
    // Preferences don't go away with the world, so the page is removed for the tests that follow.
    Preferences::Delete("maincurrpage");
}
TEST_F(ClipEvents, WalksStayOnAPageThatIsTurned) {
    // The snail and both ends of its way are siblings, so their local positions can be compared.
    auto *page = NewObject("page"), *door = page->NewChild("door"), *pond = page->NewChild("pond"), *snail = page->NewChild("snail");
    pond->SetLocalPosition({10, 0, 0});
    auto* walk = snail->Add<DbAutoPlayMove>();
    walk->timeed = 4;
    walk->startP = door;
    walk->endP = pond;
    for (int i = 0; i < 21 * 4 && !walk->isplay; ++i) PlayFor(0.25);
    // Turns the page in the middle of the walk. The snail has to be carried along and still be
    // halfway between door and pond.
    page->SetLocalPosition({-100, 0, 0});
    PlayFor(2);
    EXPECT_TRUE(walk->isplay);
    // Two of four seconds on a way of 10 give 5. The tolerance takes in the quarter second by
    // which the start may have been noticed late.
    EXPECT_NEAR(snail->LocalPosition().x, 5, 1);
    PlayFor(3);
    EXPECT_EQ(snail->LocalPosition(), Vec3()) << "back at the door";
}

TEST(PackSkeletons, AreFoundByTheirPathBelowResources) {
    struct Case {
        const char *path, *name;
    };
    // What stands up to "/Resources/" is cut off, and so is the last extension only:
    // "duck.v2.json" keeps its ".v2". A path that begins with "Resources/" has no slash before it
    // and stays whole.
    const Case cases[] = {{"Assets/Resources/cards/duck.json", "cards/duck"}, {"cards/duck.v2.json", "cards/duck.v2"},
                          {"Resources/duck.json", "Resources/duck"}, {"duck", "duck"}};
    for (auto& c : cases) {
        VomSkeletonFactory factory;
        auto text = Make<TextAsset>();
        factory.AddTextAsset(c.path, text);
        EXPECT_EQ(factory.LoadTextAsset(c.name), text) << c.path;
    }
    VomSkeletonFactory factory;
    auto text = Make<TextAsset>();
    text->text = R"({"armature": [{"name": "duck"}]})";
    factory.AddTextAsset("x/Resources/duck.json", text);
    EXPECT_TRUE(factory.LoadSkeleton("duck"));
    EXPECT_TRUE(factory.LoadSkeleton("figures/vom")) << "built-in ones are found too";
}

TEST_F(ClipEvents, CopiesOfAnimatorsGetFreeNames) {
    // Takes the first free name, so the copy has to go on to (2).
    NewObject("duck(1)");
    Ref<AnimatorMini> animator = object->Add<AnimatorMini>();
    animator->enable_on_awake = false;
    // Puts the copy in place of the original in animator, which is why the path below is that of
    // the copy.
    AnimatorAttachTools::LoadAnimator(animator);
    EXPECT_EQ(animator->object->Path(), "Tree/duck(2)");
}

}  // namespace
