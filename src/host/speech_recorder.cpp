#include "host/speech_recorder.h"

#include "engine/audio/audio_source.h"
#include "engine/audio/microphone.h"
#include "engine/io/files.h"
#include "engine/run/folders.h"
#include "host/desktop_host.h"
#include "host/notice.h"
#include "host/speech_score.h"

namespace {

constexpr int kLongest = 30;          // seconds
constexpr int kRecordingsToKeep = 40;  // more than one assessment has
constexpr char kNotSaved[] = "录音没有保存下来，请检查磁盘空间。(error)";

struct Take {
    std::string sentence, receiver;
    Shared<AudioClip> clip;  // null without a microphone
    Shared<AudioClip> heard;  // cut to the length that was recorded, once that has ended
};
std::optional<Take>& Current() {
    static auto* take = new std::optional<Take>;
    return *take;
}

void End(Take& take) {
    if (!take.clip || take.heard) return;
    int length = Microphone::IsRecording() ? Microphone::Position() : take.clip->Samples();
    Microphone::Stop();
    take.heard = Make<AudioClip>(take.clip->GetData(0, length), 1, take.clip->Frequency());
}

// Returns the address, or an empty text on failure. Old recordings are overwritten.
std::string Save(const AudioClip& clip) {
    static int number = 0;
    std::string folder = Folders::Persistent() + "/recordings";
    std::string file = folder + "/speech" + std::to_string(number++ % kRecordingsToKeep) + ".wav";
    return MakeFolders(folder) && WriteFile(file, clip.EncodeWav(), 0600) ? "file://" + file : "";
}

// Without a microphone the child goes on with 0 points. Parents get one notice per run.
std::string AnswerWithoutMicrophone() {
    static bool isTold = false;
    if (!std::exchange(isTold, true)) ShowNotice("没有找到麦克风，请接上麦克风后再试。");
    return "0+";
}

std::string Answer(const DesktopHost& host, const Take& take) {
    if (!take.heard) return AnswerWithoutMicrophone();
    auto score = ScoreSpeech(take.heard->GetData(), take.heard->Frequency(), take.sentence);
    Log(score.reason);
    if (host.Has("speech.score")) score.points = std::atoi(host.Setting("speech.score").c_str());
    auto address = Save(*take.heard);
    return address.empty() ? kNotSaved : std::to_string(score.points) + "+" + address;
}

}  // namespace

void StartRecording(DesktopHost& host, const Texts& a) {
    bool mayListen = host.Has("microphone");
    Current() = Take{a[0], a[1] + "." + a[2], mayListen ? Microphone::Start(kLongest) : nullptr, nullptr};
}

void ScoreRecording(DesktopHost& host, const Texts&) {
    if (!Current()) return;
    End(*Current());
    host.Tell(Current()->receiver, Answer(host, *Current()));
}

void PlayRecording(DesktopHost&, const Texts&) {
    if (!Current()) return;
    End(*Current());
    if (Current()->heard) PlayOnce(Current()->heard);
}

void ReleaseRecorder(DesktopHost&, const Texts&) {
    if (Current()) End(*Current());
    Current().reset();
}
