#pragma once
#include "courses/english/tests/world_taps.h"
#include "engine/audio/audio_source.h"

// Explains a child's first test in five steps, as each one is reached, with a voice, a finger and a light on the thing in
// question. A child who leaves before the last step sees them all again.
class AssessmentGuide : public Component {
public:
    enum Step { Pictures, Listen, Confirm, Again, Board, kDone };

    Ref<SceneObject> canvas;  // for finger and light, in front of the world
    Ref<AudioSource> audio;

    bool IsAt(Step step) const { return next == step; }
    Task<> Show(Step step, Ref<SceneObject> target);  // does nothing unless this step is next
    void Hide();

    void OnStart() override;

private:
    SC_PRIVATE;
    int next = kDone;
    Ref<SceneObject> guideMask, DrTip;
};
