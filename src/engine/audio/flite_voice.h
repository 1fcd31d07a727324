#pragma once
#include <flite/flite.h>

#include <memory>
#include <string>

#include "engine/audio/spoken_sound.h"

extern "C" {
#include <flite/cst_cg.h>
}

namespace engine {

// The English voice step by step, as its library makes it: the program speaks with it, and the singer of the songs gives
// each sound another length and pitch. One thread at a time.

struct FliteDeleter {
    void operator()(cst_utterance* utterance) const { delete_utterance(utterance); }
    void operator()(cst_track* track) const { delete_track(track); }
    void operator()(cst_wave* wave) const { delete_wave(wave); }
};
template <class T> using Flite = std::unique_ptr<T, FliteDeleter>;

// Works out how to say a text. Null only if the library fails.
Flite<cst_utterance> Pronounce(const std::string& text);

// What the mouth does in each moment, beginning with the pitch, which is 0 in sounds like f and sh.
Flite<cst_track> MomentsOf(cst_utterance& said);

// How breathy the voice is in the same moments.
const cst_track& BreathOf(cst_utterance& said);

// Lets the voice sound.
SpokenSound SoundOf(cst_utterance& said, const cst_track& moments, const cst_track& breath);

}  // namespace engine
