#pragma once
#include <cmath>
#include <numbers>

#include "engine/audio/flite_voice.h"
#include "engine/prelude.h"

// A note to sing, in seconds and Hz.
struct Tone {
    double start = 0, seconds = 0, pitch = 0;
};

// Sings a song with the voice that speaks English: it works out how the words are spoken, moment by moment, then gives
// these moments the length and pitch of the notes.
class Singer {
public:
    // The words have hyphens between syllables, as in "Twin-kle, twin-kle", and a tone for each syllable.
    Singer(const std::string& words, const std::vector<Tone>& tones) : tones(tones), spoken(Pronounce(Replace(words, "-", ""))) {
        CheckHyphens(words);
        FindPlaces();
    }

    SpokenSound Sing() const {
        auto moments = Stretch(*MomentsOf(*spoken));
        SetPitch(*moments);
        return SoundOf(*spoken, *moments, *Stretch(BreathOf(*spoken)));
    }

private:
    static constexpr double kMoment = 0.005;  // seconds
    static constexpr double kOctave = 0.5;    // a grown-up sings an octave lower than the notes are written
    static constexpr double kEarly = 0.05;    // seconds: the pitch changes with the consonant before the beat
    static constexpr double kGlide = 0.2;     // the part of the way to a new pitch that the voice goes in each moment

    // A second of the song, and the second of the spoken words that is heard then.
    struct Place {
        double sung, spoken;
    };

    void CheckHyphens(const std::string& words) const {
        const cst_item* said = utt_rel_head(spoken.get(), "Word");
        for (auto& word : Split(words, " ")) {
            std::vector<std::string> syllables;
            for (auto* syllable = item_daughter(item_as(said, "SylStructure")); syllable; syllable = item_next(syllable)) {
                syllables.emplace_back();
                for (auto* sound = item_daughter(syllable); sound; sound = item_next(sound)) syllables.back() += item_name(sound);
            }
            if (syllables.size() != Split(word, "-").size())
                throw std::runtime_error("put a hyphen between all syllables of " + word + ", which sounds like " + Join(syllables, "-"));
            said = item_next(said);
        }
    }

    // A vowel begins on its note and is held. The sounds before the next vowel take as long as in speech, or half of a short note.
    void FindPlaces() {
        struct Vowel {
            double begin, end;
        };
        std::vector<Vowel> vowels;
        double end = 0;
        for (auto* sound = utt_rel_head(spoken.get(), "Segment"); sound; sound = item_next(sound)) {
            double begin = end;
            end = item_feat_float(sound, "end");
            if (ffeature_string(sound, "ph_vc") == std::string_view("+")) vowels.push_back({begin, end});
        }
        if (vowels.size() != tones.size()) throw std::runtime_error("a syllable without a vowel can't be sung");

        places.push_back({tones[0].start - vowels[0].begin, 0});
        for (size_t i = 0; i < tones.size(); ++i) {
            bool isLast = i + 1 == tones.size();
            double stop = tones[i].start + tones[i].seconds, next = isLast ? stop : tones[i + 1].start;
            double between = (isLast ? end : vowels[i + 1].begin) - vowels[i].end;
            places.push_back({tones[i].start, vowels[i].begin});
            places.push_back({std::min(stop, next - std::min(between, tones[i].seconds / 2)), vowels[i].end});
        }
        places.push_back({tones.back().start + tones.back().seconds, end});
    }

    // Returns the moments of the song, from those of the spoken words.
    Flite<cst_track> Stretch(const cst_track& said) const {
        Flite<cst_track> sung(new_track());
        cst_track_resize(sung.get(), int(places.back().sung / kMoment), said.num_channels);
        auto next = places.begin() + 1;
        for (int i = 0; i < sung->num_frames; ++i) {
            double now = i * kMoment;
            while (next->sung <= now) ++next;
            auto& last = next[-1];
            double part = std::max(0.0, now - last.sung) / (next->sung - last.sung);
            double at = std::lerp(last.spoken, next->spoken, part) / kMoment;
            int before = std::min(int(at), said.num_frames - 1), after = std::min(before + 1, said.num_frames - 1);
            for (int channel = 0; channel < said.num_channels; ++channel)
                sung->frames[i][channel] = std::lerp(said.frames[before][channel], said.frames[after][channel], float(at - before));
            sung->times[i] = float(now);
        }
        return sung;
    }

    void SetPitch(cst_track& sung) const {
        double pitch = tones[0].pitch;
        auto tone = tones.begin();
        for (int i = 0; i < sung.num_frames; ++i) {
            double now = i * kMoment;
            while (tone + 1 != tones.end() && now > tone[1].start - kEarly) ++tone;
            pitch += kGlide * (tone->pitch - pitch);
            double held = std::max(0.0, now - tone->start);
            double vibrato = 0.008 * std::min(1.0, held / 0.4) * std::sin(2 * std::numbers::pi * 5.5 * held);  // sets in slowly on a long note
            bool isVoiced = sung.frames[i][0] > 0;
            if (isVoiced) sung.frames[i][0] = float(kOctave * pitch * (1 + vibrato));
        }
    }

    std::vector<Tone> tones;
    Flite<cst_utterance> spoken;
    std::vector<Place> places;
};
