#pragma once
#include <span>
#include <string>

struct SpeechScore {
    int points = 0;      // 0 to 100
    std::string reason;  // for the log
};

// Judges whether a recording could be this sentence: long enough for its syllables, not much longer, and loud enough.
// It doesn't recognise words.
SpeechScore ScoreSpeech(std::span<const float> samples, int rate, const std::string& sentence);
