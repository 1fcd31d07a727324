/*
 * Starts and stops clips on a source that the caller supplies; `Play2` loads by path and hands
 * over to `Play3`, which does the playing.
 */
#include "ui/tools/music_manager.h"

#include "engine/scene/resources.h"

void MusicManager::Play2(const std::string& path, AudioSource* source, bool loop, bool mute, const Action& events) {
    Play3(Load<AudioClip>(path), source, loop, mute, events);
}

void MusicManager::Play3(Shared<AudioClip> clip, AudioSource* source, bool loop, bool mute, const Action& events) {
    // Recorded before the check: a missing clip replaces the one before, and a missing source
    // still leaves the new clip recorded.
    current = clip;
    time = LengthOf(clip);
    if (!clip || !source) return;
    source->loop = loop;
    source->mute = mute;
    source->Play(clip);
    if (events) events();
}

void MusicManager::Stop(AudioSource* source) {
    if (!source) return;
    source->loop = false;
    source->Stop();
}

SC_STATIC(MusicManager, Play, Play2, Play3, Stop, time, current)
SC_DEFAULTS(MusicManager, Play, false, false)
SC_DEFAULTS(MusicManager, Play2, false, false, Action())
SC_DEFAULTS(MusicManager, Play3, false, false, Action())
