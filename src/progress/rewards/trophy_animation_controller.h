#pragma once
#include "engine/audio/audio_source.h"
#include "engine/skeleton/armature_view.h"

// Shows a medal when the child has just earned one, and goes.
class TrophyAnimationController : public Component {
public:
    Action callback;  // after one of the first two medals

    void ContinueLogin(int count);  // of the characters that the child knows
    void Close();  // it does so by itself, once its words were heard
    static void Dress(ArmatureView& medal, int id);

private:
    SC_PRIVATE;
    Ref<SceneObject> logoCanvas;
    Ref<ArmatureView> medal;
    Ref<AudioSource> audio;

    void Give(int id, const std::string& voice);

    int given = 0;
};
