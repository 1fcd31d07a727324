#pragma once
#include "engine/audio/audio_clip.h"
#include "engine/motion/keyframe_player.h"
#include "engine/skeleton/armature_view.h"

// The egg at the end of a picture book. It hatches when a child taps it, or by itself, and then clouds cover the screen.
class PicBookEgg : public Component {
public:
    Ref<ArmatureView> huiben_egg_end;      // "1" comes, "2" wobbles, "3" hatches
    Ref<ArmatureView> huiben_egg_light;
    Ref<KeyframePlayer> huiben_panel;      // the clouds
    Shared<AudioClip> collect_over_mp3;

    Task<> ShowEndEgg();  // ends when the clouds have closed
    void Reveal();        // opens the clouds again
    void OnClick() { isTapped = true; }

private:
    SC_PRIVATE;
    Task<> Play(const char* animation);
    bool isTapped = false;
};
