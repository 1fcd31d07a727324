#pragma once
#include "courses/english/tests/world_taps.h"
#include "engine/audio/audio_source.h"

// Shows a child its first test in five steps, each when its time has come: a voice, a finger, and a light around what it is about. Who
// leaves before the last one sees it all again.
class AssessmentGuide : public Component {
public:
    enum Step { Pictures, Listen, Confirm, Again, Board, kDone };

    Ref<SceneObject> canvas;  // on which finger and light stand, over the world
    Ref<AudioSource> audio;

    bool IsAt(Step step) const { return next == step; }
    Task<> Show(Step step, Ref<SceneObject> target);  // nothing when it isn't its turn
    void Hide();

    void OnStart() override;

private:
    SC_PRIVATE;
    int next = kDone;
    Ref<SceneObject> guideMask, DrTip;
};
