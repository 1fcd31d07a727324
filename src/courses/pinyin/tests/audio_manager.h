#pragma once
#include "engine/audio/audio_source.h"
#include "engine/prelude.h"

namespace PaperTest {

// The voices of the paper: its title, its pictures and its cards. A clip that is already playing isn't restarted.
class AudioManager : public Component {
public:
    static inline Ref<AudioManager> _instance;

    void PlayTittleAudio(const std::string& path) { Play("TittleAudioSource", path); }
    // `name` is a clip of the test.
    void PlaySubAudio(const std::string& name);
    void PlayWordAudio(const std::string& name);
    void StopAllAudio();

    void OnWake() override { _instance = this; }

private:
    void Play(const char* channel, const std::string& path);
    Task<> PlayWhenLoaded(Ref<AudioSource> source, std::string path);

    TaskHandle loading;
};

}  // namespace PaperTest
