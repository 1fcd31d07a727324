#pragma once
#include <string>

#include "engine/audio/spoken_sound.h"

namespace engine {

// Speaks numbered pinyin with a human voice: each syllable is a recording, with the length and melody that it has in this
// text. Takes some 2 ms a syllable. English words in it are said by the English voice. Empty if there is nothing to say, or
// if the recordings are missing. Any thread.
SpokenSound SpeakChinese(const std::string& pinyin);

}  // namespace engine
