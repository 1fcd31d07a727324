#pragma once
#include "courses/level/written_level.h"
#include "engine/audio/audio_source.h"
#include "engine/motion/keyframe_player.h"
#include "engine/ui/text.h"

// The end of a Pinyin level: its cup appears, then the stars that the child has earned.
class CupBehaviour : public Component {
public:
    Ref<SceneObject> jb1;     // the cup
    Ref<Text> zi1;            // its name
    Ref<KeyframePlayer> animator;  // "jb1" shows the cup
    Ref<KeyframePlayer> stars;     // one state per number of stars
    Ref<SceneObject> btnShare, btnClose, guide;
    Ref<AudioSource> audioEffects;

    // Records that the level is done and marks on the main screen what it unlocks, once per play: with the last answer, since
    // the child may leave the films before the cup, or with the cup at the latest.
    static void WriteDown(int stars);

    void OnClose();
    void OnShare();
    void OnClickGuide();

    void OnStart() override;
    void OnFrame() override;

private:
    SC_PRIVATE;
    void ShowStar();
    void Praise();

    struct Worth {
        bool isNew = false, isGuided = false;  // finished for the first time; the guide leads on
    };
    static inline WrittenLevel<Worth> written;
    Worth now;
    int level = 1, star = 0;
    bool isShowStar = false;
};
