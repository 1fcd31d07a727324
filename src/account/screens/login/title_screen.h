#pragma once
#include "engine/audio/audio_source.h"
#include "engine/prelude.h"

// What the first screens of all editions have in common: they get the device ready, play their music, and lead parents to
// sharing and to customer service.
class TitleScreen : public Component {
public:
    void ClickShare();
    void ClickService();
    void PlayBgAudioLogin();
    void WebServiceCloseCallback() {}  // called by the host application; this screen has nothing to resume

protected:
    SC_PRIVATE;
    void PrepareDevice() const;
    void Play(const std::string& sound, Action then = {}) const;
    void PlayStart(Action then);  // for a tap on start; further taps don't count until the sound has ended

    Ref<AudioSource> audioBg, audioDub;
    Ref<SceneObject> btnShare;

private:
    bool isStarting = false;  // until the sound has ended
};
