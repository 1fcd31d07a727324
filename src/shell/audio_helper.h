#pragma once
#include "engine/audio/audio_source.h"
#include "engine/prelude.h"

// Plays short sounds and voices on the caller's own audio source, and calls back when they have been heard once:
//
//   AudioHelper::PlayAudio(source, "Main/click_effect");
//   AudioHelper::PlayAudio(source, "Level/levelover_open", [=] { … });
//
// The callback comes one length of the clip later in game time, whatever happens to the source, unless the course's
// host ends before. What a server has is fetched once, and played from `AudioCache/` of the open course after that.
class AudioHelper {
public:
    // A clip below assets/Audios/, or what assets/voices.txt says for this path. A missing one is logged, and the
    // callback comes at once: no button may die of it.
    static void PlayAudio(AudioSource* source, const std::string& audioPath, Action callback = {});
    static void PlayAudio(AudioSource* source, const std::string& audioPath, bool loop, Action callback = {});
    static void PlayAudio(AudioSource* source, const std::string& audioPath, void (*callback)()) {
        PlayAudio(source, audioPath, Action(callback));  // or a function's name would count as `loop`
    }
    static void PlayAudioClip(AudioSource* source, Shared<AudioClip> clip, Action callback = {});
    // The same for tasks, which go on when it has been heard: co_await AudioHelper::Heard(source, "gold/gold_reward");
    static Task<> Heard(Ref<AudioSource> source, std::string audioPath);

    // What can't be fetched or decoded isn't heard, and its callback never comes. `savePath` ends in "/".
    static void PlayNetworkAudio(AudioSource* source, const std::string& audioUrl, const std::string& savePath = {},
                                 Action callback = {});
    static Task<> PlayDownloadAudio(Ref<AudioSource> source, std::string filePath, Action callback = {});

    static std::string GetFileName(const std::string& url);
    static Task<> AudioEffectCallback(float time, Action callback);

    // What stands behind PlayNetworkAudio.
    static Task<> DownloadAudio(Ref<AudioSource> source, std::string audioUrl, std::string path, Action callback);
    static Task<> LoadLocalAudio(Ref<AudioSource> source, std::string audioUrl, std::string path, Action callback);
};
