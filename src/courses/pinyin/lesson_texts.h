#pragma once
#include "engine/prelude.h"

// What the lessons of the Pinyin course ask. Each lesson of a game is a text resource such as "config/spell_chapter_3"; those
// without a file are generated from assets/config/pinyin_lessons.txt.
//
// These texts write letters and finals as on a keyboard: "v" is ü, "ve" is üe.

// Returns what a lesson writes, reads or spells, according to the table. `game` is "write", "read" or "spell".
std::vector<std::string> ItemsOfLesson(std::string_view game, int lesson);

// ---------- Reading: "config/ReadConfig/read_chapter_3", or "…_level_7" for both lessons of a level
struct Read_Character_Detail {
    std::string contents;  // the letter, final or syllable
    std::string audios;    // name of the clip that reads it aloud
};
struct Read_Character_Mode {
    std::string chapterName, audioPath;  // `audioPath` is the folder of the audios
    std::vector<Read_Character_Detail> detailList;
};

// ---------- Spelling: "config/spell_chapter_3", or "…_level_19"
struct Spell_Mode {  // a letter of the syllable
    std::string spell;
    std::string spell_audio;  // "none": sounds together with the next letter
    std::string ischange;     // change once the tone mark is shown: "i" loses its dot, "v" is written u
};
struct ChooseCharacter_Mode {  // a piece to pick: an initial, a medial or a final
    std::string spell, spell_audio;
    int spell_count = 1;  // number of letters
};
struct Word_Detail {
    std::string chinese, chineseAudio;
    int tone_pos = 1;  // the letter that carries the tone mark, from 1
    int tone = 1;
    std::vector<Spell_Mode> spells;
    std::vector<ChooseCharacter_Mode> chooseSpells;
};
struct Word_Mode {
    std::string audioPath;
    std::vector<Word_Detail> words;
};

// Takes a syllable apart, such as "bà" for the character "爸".
Word_Detail SpelledWord(const std::string& character, const std::string& syllable);

// Reads the text of a lesson. Returns nothing, and logs a line, if it is missing or broken.
template <class T> std::optional<T> ReadLesson(const std::string& path);

std::string KeyToLetters(std::string key);  // "ve" becomes "üe"
