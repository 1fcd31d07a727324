#pragma once
#include "engine/audio/audio_source.h"
#include "engine/prelude.h"

// Tells once, on the map, where parents can change the order of learning. A tap on "btn_go_setting" leads there through
// the parental gate.
class MainGuideOneBack : public Component {
public:
    Ref<SceneObject> promptBox;
    Action closeAction;

    void CloseObj();
    void GoSetting() {}  // the button's collider is enough

    void OnStart() override;
    void OnFrame() override;

private:
    SC_PRIVATE;
    Ref<AudioSource> audioDub;
};
