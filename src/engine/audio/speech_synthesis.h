#pragma once
#include <string>

#include "engine/audio/spoken_sound.h"

namespace engine {

// Speaks Chinese, given as numbered pinyin, in a friendly, unhurried woman's voice. Any thread, one text at a time. Empty if
// the synthesiser's data is missing.
SpokenSound Synthesize(const std::string& pinyin);

}  // namespace engine
