#pragma once
#include "engine/prelude.h"
#include "progress/characters/chinese_records.h"

// What stands behind a character, by what the child knows of it.
enum class CharacterIcon { New, ToRepeat, Learned, Skipped };

// Without `isMaster`, what is to be repeated looks learned.
CharacterIcon IconOf(const ChineseDictionaryData& data, bool isMaster);
const char* PathOf(CharacterIcon icon);

inline std::string PictureOf(const std::string& character) { return "Sprites/ChineseNew/1200/" + character; }
