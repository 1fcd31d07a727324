/*
 * Plays voices on named audio sources below this component. One loading task serves all the
 * channels, so a new request cancels a clip that is still loading, even for another source, but
 * doesn't stop one that is already playing there.
 */
#include "courses/pinyin/tests/audio_manager.h"

#include "courses/pinyin/tests/test_information.h"
#include "engine/audio/speech.h"

SC_CLASS(PaperTest::AudioManager, Component)

namespace PaperTest {

// Needs a current test, whose folder is put before the name.
static std::string PathOf(const std::string& clip) { return ReadTestInformation::getInstance().CurrentTestInformation->testAudioPath + clip; }

void AudioManager::PlaySubAudio(const std::string& name) { Play("SubAudioSource", PathOf(name)); }
void AudioManager::PlayWordAudio(const std::string& name) { Play("WordAudioSource", PathOf(name)); }

void AudioManager::Play(const char* channel, const std::string& path) {
    auto* source = object->Need<AudioSource>(channel);
    if (source->IsPlaying() && source->clip && source->clip->path == path) return;
    loading.Stop();  // only the latest tap is answered
    loading = Start(PlayWhenLoaded(source, path));
}
Task<> AudioManager::PlayWhenLoaded(Ref<AudioSource> source, std::string path) {
    source->clip = co_await LoadVoice(path);
    // A clip that couldn't be loaded leaves the source silent.
    if (source->clip) source->Play();
}

void AudioManager::StopAllAudio() {
    // Comes first, as a clip still loading would otherwise start after the silence.
    loading.Stop();
    for (auto* source : object->GetAllBelow<AudioSource>()) source->Stop();
}

}  // namespace PaperTest
