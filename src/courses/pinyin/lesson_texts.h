#pragma once
#include "engine/prelude.h"

// What the lessons of the Pinyin course ask. Each lesson of a game is a text among the resources ("config/spell_chapter_3"); those that
// have no file are made from assets/config/pinyin_lessons.txt.
//
// Letters and finals are named as on a keyboard there: "v" is ü, "ve" is üe.

// What the lesson with that number writes, reads or spells, as the table has it: "write", "read", "spell".
std::vector<std::string> ItemsOfLesson(std::string_view game, int lesson);

// ---------- Reading: "config/ReadConfig/read_chapter_3", or "…_level_7" for both lessons of a level
struct Read_Character_Detail {
    std::string contents;  // the letter, final or syllable
    std::string audios;    // its standard reading
};
struct Read_Character_Mode {
    std::string chapterName, audioPath;  // audios are named from there
    std::vector<Read_Character_Detail> detailList;
};

// ---------- Spelling: "config/spell_chapter_3", or "…_level_19"
struct Spell_Mode {  // a letter of the syllable
    std::string spell;
    std::string spell_audio;  // "none": it sounds together with the next one
    std::string ischange;     // when the tone is there: "i" loses its dot, "v" is written u
};
struct ChooseCharacter_Mode {  // what is picked: an initial, a medial, a final
    std::string spell, spell_audio;
    int spell_count = 1;  // letters
};
struct Word_Detail {
    std::string chinese, chineseAudio;
    int tone_pos = 1;  // the letter with the tone mark, from 1
    int tone = 1;
    std::vector<Spell_Mode> spells;
    std::vector<ChooseCharacter_Mode> chooseSpells;
};
struct Word_Mode {
    std::string audioPath;
    std::vector<Word_Detail> words;
};

// "爸", "bà"
Word_Detail SpelledWord(const std::string& character, const std::string& syllable);

// The text of a lesson as its record. None, and a line in the log, when it is missing or broken.
template <class T> std::optional<T> ReadLesson(const std::string& path);

std::string KeyToLetters(std::string key);  // "ve": "üe"
