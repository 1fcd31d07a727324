#pragma once
#include "engine/audio/audio_source.h"
#include "engine/prelude.h"

// Plays short sounds and voices on the caller's own audio source, and calls back when they have been heard once:
//
//   AudioHelper::PlayAudio(source, "Main/click_effect");
//   AudioHelper::PlayAudio(source, "Level/levelover_open", [=] { … });
//
// The callback comes one clip length later in game time, whatever happens to the source, unless the course's host is
// destroyed before. Sounds from a server are fetched once, and played from `AudioCache/` of the open course after that.
class AudioHelper {
public:
    // Plays a clip below assets/Audios/, or the voice that assets/voices.txt names for this path. A missing clip is
    // logged and the callback comes at once, so that no button stops working.
    static void PlayAudio(AudioSource* source, const std::string& audioPath, Action callback = {});
    static void PlayAudio(AudioSource* source, const std::string& audioPath, bool loop, Action callback = {});
    static void PlayAudio(AudioSource* source, const std::string& audioPath, void (*callback)()) {
        PlayAudio(source, audioPath, Action(callback));  // otherwise a function's name would count as `loop`
    }
    static void PlayAudioClip(AudioSource* source, Shared<AudioClip> clip, Action callback = {});
    // The same for tasks: resumes when the clip has been heard. co_await AudioHelper::PlayAndWait(source, "gold/gold_reward");
    static Task<> PlayAndWait(Ref<AudioSource> source, std::string audioPath);

    // A sound that can't be fetched or decoded stays silent, and its callback never comes. `savePath` ends in "/".
    static void PlayNetworkAudio(AudioSource* source, const std::string& audioUrl, const std::string& savePath = {},
                                 Action callback = {});
    static Task<> PlayDownloadAudio(Ref<AudioSource> source, std::string filePath, Action callback = {});

    static std::string GetFileName(const std::string& url);
    static Task<> AudioEffectCallback(float time, Action callback);

    // `PlayNetworkAudio` uses the second if the sound is stored already, otherwise the first.
    static Task<> DownloadAudio(Ref<AudioSource> source, std::string audioUrl, std::string path, Action callback);
    static Task<> LoadLocalAudio(Ref<AudioSource> source, std::string audioUrl, std::string path, Action callback);
};
