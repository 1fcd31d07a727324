#pragma once
#include "engine/audio/audio_source.h"
#include "engine/ui/image.h"

// Shows the three stages of the map and which of them are still locked. A tap on an open one leads to the map.
class MainOneDialog : public Component {
public:
    Action OnClose;

    void ClickLevelIndex(int index);  // from 0
    void HideClose();
    void ClickClose();

    void OnWake() override;

private:
    SC_PRIVATE;
    void ShowLocked(int index);

    Ref<SceneObject> imgClose, guideFinger;
    std::vector<Ref<Image>> dialogLevels;
    Ref<AudioSource> audioDub;
    int studyLevel = 0;
};
