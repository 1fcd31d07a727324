#pragma once
#include <string>

#include "engine/audio/spoken_sound.h"

namespace engine {

// Speaks English in a friendly, unhurried voice. Any thread.
SpokenSound SpeakEnglish(const std::string& text);

}  // namespace engine
