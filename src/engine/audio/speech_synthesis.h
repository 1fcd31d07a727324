#pragma once
#include <string>
#include <vector>

namespace engine {

enum class SpokenLanguage { Chinese, English };

struct SpokenSound {
    std::vector<float> samples;  // one channel
    int rate = 0;
};

// Speaks a text in a friendly, unhurried woman's voice. Chinese is given as numbered pinyin. Any thread, one text at a
// time. Empty if the synthesiser's data is missing.
SpokenSound Synthesize(const std::string& text, SpokenLanguage language);

}  // namespace engine
