#pragma once
#include "engine/audio/audio_source.h"
#include "engine/skeleton/armature_view.h"

// Shown once, after the first character: a finger points to where today's characters are listed, then disappears by itself.
class MainFirstWordOver : public Component {
public:
    Ref<ArmatureView> GuideFinger;
    void OnStart() override;

private:
    SC_PRIVATE;
    Task<> PlayFingerAnimator();
};
