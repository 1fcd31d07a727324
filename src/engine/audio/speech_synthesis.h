#pragma once
#include <string>
#include <vector>

namespace engine {

enum class SpokenLanguage { Chinese, English };

struct SpokenSound {
    std::vector<float> samples;  // one channel
    int rate = 0;
};

// The voice itself: a friendly woman who takes her time. Chinese comes as numbered pinyin. Any thread, one text at a
// time. Empty when the synthesiser isn't there.
SpokenSound Synthesize(const std::string& text, SpokenLanguage language);

}  // namespace engine
