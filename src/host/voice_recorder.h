#pragma once
#include "engine/audio/audio_clip.h"
#include "engine/prelude.h"

// Drops silence and writes sounds as WAV files. Any thread.
struct EncodeWave {
    // The folder is made, ".wav" is added where it is missing, and an old file stays until the new one is whole.
    static Result<> convert(const AudioClip& clip, std::string filename);

    // What is louder than `min`, wherever it stands. None when nothing is.
    static Shared<AudioClip> TrimSilence(const AudioClip& clip, float min);
    static Shared<AudioClip> TrimSilence(std::vector<float> samples, float min, int channels, int hz);
};

// Records a child and keeps what it said.
//
//   auto clip = RecordMic::StartRecord(15);
//   RecordMic::StopRecord();
//   auto heard = co_await RecordMic::SaveRecord(clip, "zh");      without silence; an empty one when there was nothing else
//   PlayOnce(…RecordMic::PathOf("zh"))
struct RecordMic {
    static constexpr int samplingRate = 44100;

    static bool CanRecord();  // there is a microphone, and the parents let the app use it: the host may ask them now
    static Shared<AudioClip> StartRecord(int seconds);  // none without a microphone
    static void StopRecord();
    static Async<Result<Shared<AudioClip>>> SaveRecord(Shared<AudioClip> clip, std::string name, std::string folder = Folder());
    static std::string PathOf(const std::string& name) { return Folder() + name + ".wav"; }

private:
    static std::string Folder();
};

// As the Pinyin course calls them.
using EncodeWaveSpell = EncodeWave;
using RecordMicSpell = RecordMic;
