#include "engine/audio/english_voice.h"

#include <mutex>
#include <regex>

#include "engine/audio/flite_voice.h"
#include "engine/base/text.h"

namespace engine {

// The text as the voice wants it. A single letter becomes a capital, or "a" would be read as the article.
static std::string Spelling(const std::string& text) {
    static const std::pair<std::regex, const char*> kSpellings[] = {  // of words that it would mistake for others, like "I have read"
        {std::regex("\\b[Rr]ead\\b"), "reed"},
        {std::regex("\\b[Cc]lose\\b"), "cloze"},
        {std::regex("\\bpractise\\b"), "practice"},
    };
    auto plain = Replace(Replace(text, "？", "?"), "，", ", ");
    for (auto& [word, sound] : kSpellings) plain = std::regex_replace(plain, word, sound);
    return plain.size() == 1 ? ToUpper(plain) : plain;
}

SpokenSound SpeakEnglish(const std::string& text) {
    static std::mutex oneAtATime;
    std::lock_guard lock(oneAtATime);
    auto said = Pronounce(Spelling(text));
    if (!said) return {};
    auto sound = SoundOf(*said, *MomentsOf(*said), BreathOf(*said));
    sound.Level();
    return sound;
}

}  // namespace engine
