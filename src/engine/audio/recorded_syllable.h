#pragma once
#include <optional>
#include <string>
#include <vector>

namespace engine {

// A Chinese syllable as a person said it, with a mark for each vibration of the vocal cords, of which there are some 130 a
// second. Copies of these short pieces say it again: closer together with a higher voice, more of them more slowly. Textbooks
// call this pitch-synchronous overlap-add (PSOLA).
struct RecordedSyllable {
    static constexpr int kRate = 22050;

    struct Vibration {
        int at, before, after;  // its peak, and how far away the neighbours' peaks are
    };

    std::vector<float> wave;
    std::vector<Vibration> vibrations;  // from the end of a voiceless consonant until the voice has faded
    float loudness = 0;                 // of the vibrations
    bool beginsWithVoice = false;       // like ma and an, unlike sha and ba
};

// Whether Debian's package gcin-voice, which has the recordings, is installed. Logged once if it isn't.
bool HasRecordings();

// Takes a syllable without its tone, such as "xiong" or "lü". None if it wasn't recorded. Any thread.
std::optional<RecordedSyllable> ReadSyllable(const std::string& letters);

}  // namespace engine
