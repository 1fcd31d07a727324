/*
 * Checks the data behind the reading and spelling lessons, and the recordings of the child's
 * voice. A table of syllables shows how SpelledWord splits them, a walk through the levels shows
 * that their lessons can be read and drawn, and the recorder tests compare WAV files byte by byte.
 * They use real files under the persistent folder.
 */
#include <gtest/gtest.h>

#include <fstream>

#include "../../engine/play.h"
#include "courses/letters/letter_strokes.h"
#include "courses/pinyin/lesson_texts.h"
#include "host/voice_recorder.h"
#include "courses/pinyin/spelling/alphabetic_list.h"
#include "engine/io/files.h"
#include "engine/run/folders.h"
#include "progress/lesson_service.h"

namespace {

// How a syllable is put together: the pieces to pick, the sound of each letter, and which letters change under the tone mark.
TEST(SpellingLesson, TakesSyllablesApart) {
    // Pieces and sounds are joined by spaces, changes by commas, so "," means two letters without
    // a change. toneLetter counts letters from 1: in zhuāng the a is the fourth.
    struct Case {
        const char *syllable, *pieces, *sounds, *changes;
        int tone, toneLetter;
    };
    const Case cases[] = {
        {"bà", "b a", "b a", ",", 4, 2},
        {"é", "e", "e", "", 2, 1},
        {"zhuāng", "zh u ang", "none zh u none none ang", ",,,,,", 1, 4},
        {"mǐ", "m i", "m i", ",i", 3, 2},
        {"xióng", "x i ong", "x i none none ong", ",,,,", 2, 3},
        {"niú", "n iu", "n none iu", ",,", 2, 3},
        {"guī", "g ui", "g none ui", ",,i", 1, 3},
        {"lǜ", "l v", "l ü", ",", 4, 2},        // keeps its dots
        {"jǔ", "j v", "j ü", ",v", 3, 2},       // written u
        {"xué", "x ve", "x none üe", ",v,", 2, 3},
        {"ěr", "er", "none er", ",", 3, 1},
    };
    for (auto& [syllable, pieces, sounds, changes, tone, toneLetter] : cases) {
        auto word = SpelledWord("字", syllable);
        std::vector<std::string> picked, heard, changed;
        size_t letters = 0;
        for (auto& piece : word.chooseSpells) {
            picked.push_back(piece.spell);
            // The letter counts of the pieces must add up to the letters of the word: zh, u and
            // ang give 2 + 1 + 3 = 6.
            letters += size_t(piece.spell_count);
        }
        for (auto& letter : word.spells) {
            // A piece of several letters is heard at its last one, the others say "none": in
            // zhuāng the z is "none" and the h is "zh".
            heard.push_back(letter.spell_audio);
            changed.push_back(letter.ischange);
        }
        EXPECT_EQ(Join(picked, " "), pieces) << syllable;
        EXPECT_EQ(Join(heard, " "), sounds) << syllable;
        EXPECT_EQ(Join(changed, ","), changes) << syllable;
        EXPECT_EQ(word.tone, tone) << syllable;
        EXPECT_EQ(word.tone_pos, toneLetter) << syllable;
        EXPECT_EQ(letters, word.spells.size()) << syllable;
    }
}

// Every lesson in the course's plan has something to ask, and all of it can be shown.
TEST(SpellingLesson, IsThereForEachLessonOfTheCourse) {
    auto& plan = LessonService::getInstance();
    for (int level = 1; level <= 20; ++level) {
        std::string ofLevel = "level_" + std::to_string(level);
        // A level can have a first lesson, named by its number in the plan, and a second, named
        // after the level. An empty name stands for a lesson the level doesn't have.
        for (auto& chapter : {plan.CheckHaveSpell(level) ? std::to_string(plan.GetSpellIdForLevelId(level)) : "", plan.CheckHaveSecondSpell(level) ? ofLevel : ""}) {
            if (chapter.empty()) continue;
            auto lesson = ReadLesson<Word_Mode>("config/spell_chapter_" + chapter);
            ASSERT_TRUE(lesson) << chapter;
            EXPECT_GE(lesson->words.size(), 9u) << chapter;
            // The alphabet's number for a piece must be above 1; "a" is let through by name.
            for (auto& word : lesson->words)
                for (auto& piece : word.chooseSpells)
                    EXPECT_TRUE(piece.spell == "a" || AlphabeticList::getInstance().changeAlphabeticList(piece.spell) > 1) << word.chinese << piece.spell;
        }
        for (auto& chapter : {plan.CheckHaveRead(level) ? std::to_string(plan.GetReadIdForLevelId(level)) : "", plan.CheckHaveSecondRead(level) ? ofLevel : ""}) {
            if (chapter.empty()) continue;
            auto lesson = ReadLesson<Read_Character_Mode>("config/ReadConfig/read_chapter_" + chapter);
            ASSERT_TRUE(lesson) << chapter;
            for (auto& item : lesson->detailList) EXPECT_TRUE(HasLetterStrokes(KeyToLetters(item.contents))) << item.contents;
        }
    }
    // A chapter without a file gives an empty result, which is what the checks above rely on.
    EXPECT_FALSE(ReadLesson<Word_Mode>("config/spell_chapter_99"));
}

// ---------- Recordings

Shared<AudioClip> Sound(std::vector<float> samples) { return Make<AudioClip>(samples, 1, 44100); }

TEST(VoiceRecorder, WritesWavFiles) {
    auto file = Folders::Persistent() + "/wav/one";
    ASSERT_TRUE(EncodeWaveSpell::convert(*Sound({1, -1, 0.5f}), file));
    auto bytes = *ReadFile(file + ".wav");
    // A header of 44 bytes, then three samples of two bytes.
    EXPECT_EQ(bytes.size(), 44u + 6);
    EXPECT_EQ(bytes.substr(0, 4) + bytes.substr(8, 8) + bytes.substr(36, 4), "RIFFWAVEfmt data");
    // Samples are scaled by 32767 and stored low byte first: 1 gives 7FFF, -1 gives 8001, and 0.5
    // gives 16383.5, cut to 3FFF.
    EXPECT_EQ(bytes.substr(44), std::string("\xFF\x7F\x01\x80\xFF\x3F", 6));
    auto read = AudioClip::Decode(bytes);
    ASSERT_TRUE(read);
    EXPECT_EQ((*read)->Frequency(), 44100);
}

TEST(VoiceRecorder, KeepsTheOldRecordingUntilThereIsAWholeNewOne) {
    auto folder = Folders::Persistent() + "/recorded/";
    auto save = [&](std::vector<float> samples) {
        auto saved = RecordMicSpell::SaveRecord(Sound(std::move(samples)), "b", folder);
        // Saving takes several frames, so frames are run with 1 ms between them until it is done,
        // 5000 at most. A failed save comes back as null.
        for (int i = 0; i < 5'000 && !saved.IsDone(); ++i) {
            usleep(1000);
            Step();
        }
        EXPECT_TRUE(saved.IsDone());
        return saved.await_resume().ValueOr(nullptr);
    };
    auto heard = save({0, 0.5f, 0, 0.25f, 0, 0});
    ASSERT_TRUE(heard);
    // Silence is dropped in the middle as well: cutting just the ends of these six samples would
    // leave three.
    EXPECT_EQ(heard->Samples(), 2);
    EXPECT_FALSE(save({0, 0, 0}));  // only silence
    // Still the two samples of the first recording, at two bytes each, after the save that failed.
    EXPECT_EQ(ReadFile(folder + "b.wav")->size(), 44u + 4);
}

}  // namespace
