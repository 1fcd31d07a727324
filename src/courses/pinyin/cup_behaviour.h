#pragma once
#include "courses/level/written_level.h"
#include "engine/audio/audio_source.h"
#include "engine/motion/keyframe_player.h"
#include "engine/ui/text.h"

// The end of a Pinyin level: its cup comes in, then the stars that the child has won.
class CupBehaviour : public Component {
public:
    Ref<SceneObject> jb1;     // the cup
    Ref<Text> zi1;            // its name
    Ref<KeyframePlayer> animator;  // "jb1" brings the cup in
    Ref<KeyframePlayer> stars;     // one state for each number of stars
    Ref<SceneObject> btnShare, btnClose, guide;
    Ref<AudioSource> audioEffects;

    // The level is done, and what it opens on the main screen is marked there, once each time that it is played: with the last
    // answer, since a child may leave the films before the cup, or else when the cup comes.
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
        bool isNew = false, isGuided = false;  // the level was new to the child; the guide leads on from it
    };
    static inline WrittenLevel<Worth> written;
    Worth now;
    int level = 1, star = 0;
    bool isShowStar = false;
};
