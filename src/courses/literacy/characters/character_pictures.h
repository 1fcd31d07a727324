#pragma once
#include "engine/prelude.h"
#include "progress/characters/chinese_records.h"

// The background of a character, which shows how well the child knows it.
enum class CharacterIcon { New, ToRepeat, Learned, Skipped };

// Without `isMaster`, a character that is due for repetition looks learned.
CharacterIcon IconOf(const ChineseDictionaryData& data, bool isMaster);
const char* PathOf(CharacterIcon icon);

inline std::string PictureOf(const std::string& character) { return "Sprites/ChineseNew/1200/" + character; }
