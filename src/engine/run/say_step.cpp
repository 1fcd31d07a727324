#include "engine/audio/microphone.h"
#include "engine/audio/speech.h"
#include "engine/run/story_step.h"

namespace engine {
namespace {

// Sets what the microphone hears from now on, in every recording; without a text it hears nothing:
//   say I see a cat.
//   say bō
StoryStep say("say", [](std::string_view text) {
    bool isEnglish = std::all_of(text.begin(), text.end(), [](char c) { return static_cast<unsigned char>(c) < 128; });
    Microphone::Hear(text.empty() ? nullptr : Speak(std::string(text), isEnglish ? SpokenLanguage::English : SpokenLanguage::Chinese));
});

}  // namespace
}  // namespace engine
