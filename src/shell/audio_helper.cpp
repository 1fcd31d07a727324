/*
 * Plays sounds from the app's resources, from files and from servers, and reports when one clip
 * length has passed. The resource methods all end in PlayAudioClip, which leaves the callback to a
 * separate timer task. The server and file methods fetch a clip first and then go through Hear,
 * whose result decides whether the callback runs at all. PlayNetworkAudio chooses between the
 * stored copy and the server, and both ways share the file name from GetFileName.
 */
#include "shell/audio_helper.h"

#include "base/path_helper.h"
#include "base/url_hash.h"
#include "engine/io/files.h"
#include "engine/net/http.h"
#include "engine/scene/resources.h"
#include "shell/game_manager.h"

SC_STATIC(AudioHelper, (PlayAudio, AudioSource*, const std::string&, Action),
          (PlayAudio, AudioSource*, const std::string&, bool, Action), PlayAudioClip, PlayNetworkAudio,
          PlayDownloadAudio, GetFileName, AudioEffectCallback)
SC_DEFAULTS(AudioHelper, PlayAudio, Action())
SC_DEFAULTS(AudioHelper, PlayAudioClip, Action())
SC_DEFAULTS(AudioHelper, PlayNetworkAudio, std::string(), Action())
SC_DEFAULTS(AudioHelper, PlayDownloadAudio, Action())

namespace {

// Plays the clip if it and the source exist, and returns after one clip length.
Task<bool> Hear(Ref<AudioSource> source, Shared<AudioClip> clip) {
    // False tells the callers to drop their callback, since nothing was played.
    if (!source || !clip) co_return false;
    source->Play(clip);
    co_await Seconds(clip->Length());
    co_return true;
}

Task<Shared<AudioClip>> ReadClip(std::string filePath) {
    // Files on the device go through the same request class as downloads, by means of a file
    // address, so decoding works alike for both.
    auto request = Make<HttpRequest>(PathHelper::AddFileProtocol(filePath));
    co_await request->Send();
    co_return request->Succeeded() ? request->As<AudioClip>() : nullptr;
}

}  // namespace

void AudioHelper::PlayAudio(AudioSource* source, const std::string& audioPath, Action callback) {
    auto clip = Load<AudioClip>("Audios/" + audioPath);
    if (!clip) LogWarning("there is no sound Audios/" + audioPath);
    PlayAudioClip(source, clip, std::move(callback));
}

void AudioHelper::PlayAudio(AudioSource* source, const std::string& audioPath, bool loop, Action callback) {
    // The setting stays on the source. The overload without loop doesn't touch it, so a source
    // that once looped goes on looping.
    if (source) source->loop = loop;
    PlayAudio(source, audioPath, std::move(callback));
}

void AudioHelper::PlayAudioClip(AudioSource* source, Shared<AudioClip> clip, Action callback) {
    // The previous sound ends even if the new clip is missing.
    if (source) source->Stop();
    if (source && clip) source->Play(clip);
    // The timer runs on the game manager rather than on the source's object, so closing a panel
    // doesn't lose the callback.
    if (callback) GameManager::Instance()->Start(AudioEffectCallback(LengthOf(clip), std::move(callback)));
}

Task<> AudioHelper::PlayAndWait(Ref<AudioSource> source, std::string audioPath) {
    auto clip = Load<AudioClip>("Audios/" + audioPath);
    // No callback is passed, so no second timer starts; the wait below belongs to the caller's own
    // task.
    PlayAudioClip(source, clip);
    co_await Seconds(LengthOf(clip));
}

Task<> AudioHelper::AudioEffectCallback(float time, Action callback) {
    if (time > 0) co_await Seconds(time);
    if (callback) callback();
}

// ---------- From servers and packs

std::string AudioHelper::GetFileName(const std::string& url) { return std::to_string(UrlHash(url)) + ".mp3"; }

void AudioHelper::PlayNetworkAudio(AudioSource* source, const std::string& audioUrl, const std::string& savePath,
                                   Action callback) {
    std::string folder = savePath.empty() ? PathHelper::GetSaveDirectory() + "AudioCache/" : savePath;
    if (auto made = MakeFolders(folder); !made) {
        LogWarning(made.Error().details);
        // An empty folder also makes isKept false, so the sound is downloaded, and DownloadAudio
        // then skips the writing.
        folder.clear();  // play it without storing it
    }
    bool isKept = !folder.empty() && FileExists(folder + GetFileName(audioUrl));
    auto play = isKept ? &LoadLocalAudio : &DownloadAudio;
    GameManager::Instance()->Start(play(source, audioUrl, folder, std::move(callback)));
}

Task<> AudioHelper::DownloadAudio(Ref<AudioSource> source, std::string audioUrl, std::string path, Action callback) {
    auto request = Make<HttpRequest>(audioUrl);
    co_await request->Send();
    auto clip = request->Succeeded() ? request->As<AudioClip>() : nullptr;
    // This comes before the writing, so a reply that can't be decoded is never stored.
    if (!clip) co_return;
    if (!path.empty())
        OnWorker([file = path + GetFileName(audioUrl), bytes = request->Text()] {
            // Runs beside the playback, with its own copies of the name and the bytes. A failed
            // write costs only another download next time.
            if (auto kept = WriteFile(file, bytes); !kept) LogWarning(kept.Error().details);
        });
    // co_await binds tighter than &&, so the sound is played and waited for even without a
    // callback.
    if (co_await Hear(source, clip) && callback) callback();
}

Task<> AudioHelper::LoadLocalAudio(Ref<AudioSource> source, std::string audioUrl, std::string path, Action callback) {
    auto clip = co_await ReadClip(path + GetFileName(audioUrl));
    if (!clip) {  // the stored file was cut short
        // The download writes to the same file name, which replaces the damaged copy for the next
        // time.
        co_await DownloadAudio(source, audioUrl, path, std::move(callback));
    } else if (co_await Hear(source, clip) && callback) {
        callback();
    }
}

Task<> AudioHelper::PlayDownloadAudio(Ref<AudioSource> source, std::string filePath, Action callback) {
    auto clip = co_await ReadClip(filePath);
    if (co_await Hear(source, clip) && callback) callback();
}
