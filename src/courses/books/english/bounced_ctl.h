#pragma once
#include "engine/audio/audio_source.h"
#include "engine/prelude.h"

// A panel that drops in over the list of books and asks whether the child wants to hear the book or read it aloud. The
// first time, a finger points at each button while a voice explains it.
class BouncedCtl : public Component {
public:
    void ShowBouncedUI(int id);
    void PlayBtnClick();
    void RecordBtnClick();
    void ClooseBtnClick();  // also cancels the choice, as long as the book isn't open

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
    float rest = 0;  // height of the panel while it isn't used
    bool isLeaving = false;
    TaskHandle moving, chosen;
};
