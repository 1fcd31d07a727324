#pragma once
#include "engine/audio/audio_source.h"
#include "engine/motion/keyframe_player.h"
#include "engine/ui/text.h"

// The end of a Pinyin level: its cup comes in, then the stars that the child has won. The level is written down at once, and what
// it opens on the main screen is marked there.
class CupBehaviour : public Component {
public:
    Ref<SceneObject> jb1;     // the cup
    Ref<Text> zi1;            // its name
    Ref<KeyframePlayer> animator;  // "jb1" brings the cup in
    Ref<KeyframePlayer> stars;     // one state for each number of stars
    Ref<SceneObject> btnShare, btnClose, guide;
    Ref<AudioSource> audioEffects;

    void OnClose();
    void OnShare();
    void OnClickGuide();

    void OnStart() override;
    void OnFrame() override;

private:
    SC_PRIVATE;
    void WriteDown();
    void ShowStar();
    void Praise();
    void ShowGuide();
    void SetIndicateValue();

    int level = 1, star = 0;
    bool firstCompleteLevel = false, isShowStar = false;
};
