#pragma once
#include "engine/audio/audio_source.h"
#include "engine/prelude.h"

// Shows once, on the map, where parents can change the order of learning. A tap on "btn_go_setting" leads there through
// the parental gate.
class MainGuideOneBack : public Component {
public:
    Ref<SceneObject> promptBox;
    Action closeAction;

    void CloseObj();
    void GoSetting() {}  // not needed: the button's collider does the work

    void OnStart() override;
    void OnFrame() override;

private:
    SC_PRIVATE;
    Ref<AudioSource> audioDub;
};
