#include "engine/audio/flite_voice.h"

#include <cstdlib>
#include <span>
#include <string_view>

extern "C" cst_voice* register_cmu_us_rms(const char* folder);  // the library has no header for its voices

namespace engine {
namespace {

// Of the free voices, a speech recogniser understands this one best, but it is a deep man's. With a higher melody and a
// shorter throat, it is a friendly grown-up's who talks to a child, and clearer in a noisy room.
constexpr float kHigher = 1.75f;
constexpr float kThroat = 0.36f;  // 0.42 is the man's own; less is shorter
constexpr float kStretch = 1.2f;  // of all sounds: slower than among adults

cst_voice* StartVoice() {
    flite_init();
    auto* voice = register_cmu_us_rms(nullptr);
    feat_set_float(voice->features, "duration_stretch", kStretch);
    auto* listener = new_audio_streaming_info();  // stops the library's own sound at once, as `SoundOf` makes another
    listener->asc = [](const cst_wave*, int, int, int, cst_audio_streaming_info*) { return CST_AUDIO_STREAM_STOP; };
    feat_set(voice->features, "streaming_info", audio_streaming_info_val(listener));
    return voice;
}

// Whether the voice sounds in a moment of the utterance, as in a vowel or m, but not in f or sh.
bool IsVoiced(const cst_item* moment) {
    bool isVowel = ffeature_string(moment, "R:mcep_link.parent.R:segstate.parent.ph_vc") == std::string_view("+");
    return isVowel || item_feat_float(moment, "voicing") > 0.5f;
}

// The library has no settings for the friendlier voice.
cst_cg_db FriendlierVoice(cst_utterance& said) {
    auto voice = *val_cg_db(utt_feat_val(&said, "cg_db"));
    voice.mlsa_alpha = kThroat;
    return voice;
}

}  // namespace

Flite<cst_utterance> Pronounce(const std::string& text) {
    static auto* const voice = StartVoice();
    std::srand(1);  // the breath in the voice is random noise: with the same start, a text always sounds the same
    return Flite<cst_utterance>(flite_synth_text(text.c_str(), voice));
}

Flite<cst_track> MomentsOf(cst_utterance& said) {
    auto voice = FriendlierVoice(said);
    Flite<cst_track> moments(mlpg(val_track(utt_feat_val(&said, "param_track")), &voice));
    float** sound = moments->frames;
    for (auto* moment = utt_rel_head(&said, "mcep"); moment; moment = item_next(moment), ++sound) {
        (*sound)[0] *= IsVoiced(moment) ? kHigher : 0;  // it would buzz in f and sh
    }
    return moments;
}

const cst_track& BreathOf(cst_utterance& said) { return *val_track(utt_feat_val(&said, "str_track")); }

SpokenSound SoundOf(cst_utterance& said, const cst_track& moments, const cst_track& breath) {
    auto voice = FriendlierVoice(said);
    Flite<cst_wave> wave(mlsa_resynthesis(&moments, &breath, &voice, nullptr, 0));
    SpokenSound sound{{}, wave->sample_rate};
    for (short sample : std::span(wave->samples, size_t(wave->num_samples))) sound.samples.push_back(float(sample) / 32768);
    return sound;
}

}  // namespace engine
