#pragma once
#include "engine/audio/audio_source.h"
#include "engine/skeleton/armature_view.h"

// After the first character, once: a finger shows where to see what was learned today. It goes by itself.
class MainFirstWordOver : public Component {
public:
    Ref<ArmatureView> GuideFinger;
    void OnStart() override;

private:
    SC_PRIVATE;
    Task<> PlayFingerAnimator();
};
