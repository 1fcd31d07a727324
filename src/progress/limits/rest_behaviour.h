#pragma once
#include "engine/audio/audio_source.h"
#include "engine/prelude.h"

// The screen of a resting child. Parents can end the rest.
class RestBehaviour : public Component {
public:
    void OnClickCancel();
    void OnStart() override;
    void OnDestroy() override;

private:
    SC_PRIVATE;
    Ref<AudioSource> audioDub;
};
