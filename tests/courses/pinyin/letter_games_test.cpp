/*
 * Plays the spelling and the reading game through story steps and checks when a lesson counts as
 * done. The lesson is picked by a static index that has to be set before the scene loads, and the
 * result is read from ProgressService. The reading test goes through three cards with a recording
 * for each, judges one of them wrong and returns to it. The fixture empties the progress first,
 * since the games write to the shared service.
 */
#include <gtest/gtest.h>

#include "../../engine/play.h"
#include "courses/pinyin/reading/read_main.h"
#include "host/voice_recorder.h"
#include "courses/pinyin/spelling/spell_main.h"
#include "engine/audio/audio_source.h"
#include "engine/io/files.h"
#include "engine/io/preferences.h"
#include "engine/run/story_step.h"
#include "engine/run/window.h"
#include "engine/scene/scenes.h"
#include "progress/stores/progress_service.h"

namespace {

class LetterGames : public testing::Test {
protected:
    void SetUp() override {
        if (!Window::IsOpen()) Window::Open({.visible = false});
        // The tests ask whether progress exists at all, so none may be left from before.
        ProgressService::getInstance().ResetList();
        Spell_Main::spellIndex = 4;  // syllables of three parts, of level 9
    }
    void TearDown() override { World::UnloadScene(); }
};

TEST_F(LetterGames, ALessonIsSpelledWhenAllItsWordsAre) {
    LoadScene("SpellScene");
    StepFor(0.5);
    PlayStoryStep("spell wrong");
    // A wrong try goes before the nine words and counts for none of them. Progress must be missing
    // before each word and be there right after the ninth.
    for (int word = 1; word <= 9; ++word) {
        EXPECT_FALSE(ProgressService::getInstance().GetProgress(9)) << word;
        PlayStoryStep("spell");
    }
    ASSERT_TRUE(ProgressService::getInstance().GetProgress(9)) << "the child may leave while the last word is read aloud";
    EXPECT_EQ(ProgressService::getInstance().GetProgress(9)->Spell, 100);
    PlayStoryStep("spell all");
    PlayFor(1.5);
    EXPECT_TRUE(ActiveSceneName().starts_with("SpellListScene")) << ActiveSceneName();
}

TEST_F(LetterGames, AChildThatWaitsHearsTheWordAgainButNotForEver) {
    LoadScene("SpellScene");
    StepFor(0.1);
    auto* speaker = FindComponent<Spell_Main>()->object->FindBelow("speaker")->Need<ArmatureView>();
    int times = 0;
    bool wasSpeaking = false;
    for (double end = Time::Now() + 60; Time::Now() < end;) {
        PlayFor(0.1);
        bool isSpeaking = speaker->LastAnimation() == "2";
        // Counts the moments at which speaking begins, not the samples in which it goes on. A word
        // that lasts several steps of 0.1 s adds one.
        times += isSpeaking && !wasSpeaking;
        wasSpeaking = isSpeaking;
    }
    // In a minute without input the speaker starts three times and then stays quiet.
    EXPECT_EQ(times, 3);
}

TEST_F(LetterGames, ALessonIsReadWhenAllOfItWasRightOnce) {
    Read_Main::readIndex = 1;
    // Results and recordings are kept between runs; an old one could make a card look done before
    // it is played.
    for (auto* letter : {"a", "o", "e"}) {
        Preferences::Delete(std::string("Read_Result") + letter);
        (void)DeleteTree(RecordMicSpell::PathOf(letter));
    }
    auto play = [](std::initializer_list<const char*> steps) {
        for (auto* step : steps) PlayStoryStep(step);
    };
    auto isDone = [] {
        auto level = ProgressService::getInstance().GetProgress(1);
        // Without any progress for the level this is false as well.
        return level && level->Read == 100;
    };
    LoadScene("ReadScene");
    PlayStoryStep("say ā");
    PlayFor(1);
    // Neither grey buttons nor a step back from the first card lock anything.
    play({"tap btn_listen", "tap btn_confirm", "tap btn_pre", "pass 0.5 s", "expect gone interpretation_bg"});
    // The spoken hint to hold the button is the clip named "hold". It should play while the child
    // does nothing and stop for the recording.
    auto saysWhatToDo = [] {
        return std::ranges::any_of(FindAll<AudioSource>(), [](auto* source) { return source->IsPlaying() && source->clip->name == "hold"; });
    };
    EXPECT_TRUE(saysWhatToDo());
    for (int card = 1; card <= 3; ++card) {
        PlayStoryStep("hold btn_record 1 s");
        EXPECT_FALSE(saysWhatToDo()) << "the child is recorded alone";
        // The second card is judged wrong on purpose, so the lesson isn't done after the third.
        play({"pass 1 s", "tap btn_confirm", "pass 0.5 s", card == 2 ? "tap read_wrong_bg" : "tap read_right_bg", "pass 1.5 s"});
        if (card < 3) play({"tap btn_next", "pass 1.5 s"});
    }
    EXPECT_FALSE(isDone());
    // Back from the third card to the second. The tap on the speaker comes while the child's
    // recording plays, and mustn't make the figure talk.
    play({"tap btn_pre", "pass 1.5 s", "tap btn_listen", "pass 0.1 s", "tap speaker"});
    EXPECT_EQ(FindComponent<Read_Main>()->object->FindBelow("speaker")->Need<ArmatureView>()->LastAnimation(), "1") << "it talks over the child";
    // Judging the second card right completes the lesson, and 0.1 s later that has to be stored
    // already.
    play({"pass 2 s", "tap btn_confirm", "pass 0.5 s", "tap read_right_bg", "pass 0.1 s"});
    EXPECT_TRUE(isDone());
    PlayStoryStep("say");
}

}  // namespace
