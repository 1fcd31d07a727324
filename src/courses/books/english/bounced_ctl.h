#pragma once
#include "engine/audio/audio_source.h"
#include "engine/prelude.h"

// Drops in over the list of books and asks a child whether it wants to hear the book or read it aloud. The first time a finger goes
// from one button to the other while a voice says what they are for.
class BouncedCtl : public Component {
public:
    void ShowBouncedUI(int id);
    void PlayBtnClick();
    void RecordBtnClick();
    void ClooseBtnClick();  // also takes back what was chosen, as long as the book isn't open

private:
    SC_PRIVATE;
    Task<> Drop();
    Task<> Guide();
    Task<> Leave();
    Task<> Choose(bool aloud);

    Ref<SceneObject> BouncedObj;  // rests above the screen
    Ref<SceneObject> BlackBgObj;
    Ref<SceneObject> playObj, RecordObj, finger;
    Ref<AudioSource> audioDub;
    int itemId = 0;
    float rest = 0;  // height of the panel while nobody needs it
    bool isLeaving = false;
    TaskHandle moving, chosen;
};
