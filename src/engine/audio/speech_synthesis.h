#pragma once
#include <string>
#include <vector>

namespace engine {

struct SpokenSound {
    std::vector<float> samples;  // one channel
    int rate = 0;
};

// The voice itself: a friendly woman who takes her time. `voice` is one of the synthesiser's languages. Any thread, one
// text at a time. Empty when the synthesiser isn't there.
SpokenSound Synthesize(const std::string& text, const char* voice);

}  // namespace engine
