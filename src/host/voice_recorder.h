#pragma once
#include "engine/audio/audio_clip.h"
#include "engine/prelude.h"

// Removes silence and writes WAV files. Any thread.
struct EncodeWave {
    // Creates the folder, adds ".wav" if it is missing, and replaces an old file only once the new one is complete.
    static Result<> convert(const AudioClip& clip, std::string filename);

    // Keeps everything louder than `min`, wherever it is in the clip. Null if there is nothing.
    static Shared<AudioClip> TrimSilence(const AudioClip& clip, float min);
    static Shared<AudioClip> TrimSilence(std::vector<float> samples, float min, int channels, int hz);
};

// Records a child and stores what it says.
//
//   auto clip = RecordMic::StartRecord(15);
//   RecordMic::StopRecord();
//   auto heard = co_await RecordMic::SaveRecord(clip, "zh");      without silence; null if there was nothing else
//   PlayOnce(…RecordMic::PathOf("zh"))
struct RecordMic {
    static constexpr int samplingRate = 44100;

    static bool CanRecord();  // whether there is a microphone that parents let the app use; the host may ask them now
    static Shared<AudioClip> StartRecord(int seconds);  // null without a microphone
    static void StopRecord();
    static Async<Result<Shared<AudioClip>>> SaveRecord(Shared<AudioClip> clip, std::string name, std::string folder = Folder());
    static std::string PathOf(const std::string& name) { return Folder() + name + ".wav"; }

private:
    static std::string Folder();
};

// The Pinyin course's names for them.
using EncodeWaveSpell = EncodeWave;
using RecordMicSpell = RecordMic;
