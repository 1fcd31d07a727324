#include "base/application_util.h"
#include "engine/audio/audio_source.h"
#include "engine/scene/resources.h"
#include "engine/ui/button.h"

namespace {

void PlayTap(Pressable&) {
    constexpr float kVolume = 0.6f;
    if (!ApplicationUtil::EnablePlayEffectAudio()) return;
    auto* sound = PlayOnce(Load<AudioClip>("sounds/tap"), kVolume, "TapSound");
    sound->tag = "GameManager";  // counts as the host's, so that pausing a game with this tap doesn't stop it
}

struct TapSound {
    TapSound() { Pressable::playTapSound = &PlayTap; }
} tapSound;

}  // namespace
