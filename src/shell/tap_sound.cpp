#include "base/course.h"
#include "base/preference_keys.h"
#include "engine/audio/audio_source.h"
#include "engine/io/preferences.h"
#include "engine/scene/resources.h"
#include "engine/ui/button.h"

namespace {

// Parents can switch sound effects off in the settings of each course.
void PlayTap(Pressable&) {
    constexpr float kVolume = 0.6f;
    if (Preferences::GetInt(CurrentCourse().Key(UserDefaultKey::EffectAudioIndex), 1) == 0) return;
    PlayOnce(Load<AudioClip>("sounds/tap"), kVolume, "TapSound");
}

struct TapSound {
    TapSound() { Pressable::playTapSound = &PlayTap; }
} tapSound;

}  // namespace
