#pragma once
#include "engine/audio/audio_source.h"
#include "engine/skeleton/armature_view.h"

// Shows a medal that the child has just earned, then destroys its object.
class TrophyAnimationController : public Component {
public:
    Action callback;  // after one of the first two medals

    void ContinueLogin(int count);  // `count`: the characters that the child knows
    void Close();  // called automatically at the end of the voice
    static void SetLook(ArmatureView& medal, int id);

private:
    SC_PRIVATE;
    Ref<SceneObject> logoCanvas;
    Ref<ArmatureView> medal;
    Ref<AudioSource> audio;

    void Give(int id, const std::string& voice);

    int given = 0;
};
