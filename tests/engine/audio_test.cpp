/*
 * Checks how long sounds last, how they replace, silence and dampen each other, and how recording
 * and decoding behave. Time is given by StepFor and doesn't run by itself, so lengths can be
 * checked exactly; Loudest mixes a short piece to tell whether anything can be heard. Recording
 * takes its sound from a clip handed to Microphone::Hear. Only the tests with SoundFiles open
 * devices through SDL, and there real time matters too.
 */
#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/stat.h>
#include <unistd.h>

#include "engine/audio/audio_source.h"
#include "engine/audio/microphone.h"
#include "engine/audio/mixer.h"
#include "engine/core/calm.h"
#include "engine/prelude.h"
#include "play.h"

namespace {

// A sine of 440 Hz with a peak of 0.5. Played at full volume it gives more than 0.4 in Loudest,
// which the tests take as the sign of an undamped sound.
Shared<AudioClip> Tone(double seconds, int rate = 44100) {
    std::vector<float> samples(size_t(seconds * rate));
    for (size_t i = 0; i < samples.size(); ++i) samples[i] = 0.5f * std::sin(float(i) * 440 * 6.2831853f / float(rate));
    return Make<AudioClip>(samples, 1, rate);
}

float Loudest() {
    // Two channels for each of the 800 frames. At 44100 Hz these are 18 ms, about eight waves of a
    // Tone, so a peak is among them.
    std::array<float, 1600> heard;
    Mixer::Mix(heard.data(), 800);
    return *std::max_element(heard.begin(), heard.end());
}

// A loudspeaker and a microphone that are files. SDL 2.32 refuses /dev/null.
class SoundFiles {
public:
    explicit SoundFiles(const char* millisecondsBetween, const std::string& microphone = "") {
        // SDL reads these variables when it opens its devices, so they have to be set before
        // Speakers::Open().
        setenv("SDL_AUDIODRIVER", "disk", 1);
        setenv("SDL_DISKAUDIOFILE", (testing::TempDir() + "loudspeaker").c_str(), 1);
        setenv("SDL_DISKAUDIOFILEIN", microphone.c_str(), 1);
        setenv("SDL_DISKAUDIODELAY", millisecondsBetween, 1);
        Speakers::Open();
    }
    SoundFiles(const SoundFiles&) = delete;
    ~SoundFiles() {
        // SDL keeps number 1 for its older way of opening a device and gives out the others from
        // 2.
        constexpr int kFirstDevice = 2;  // as SDL counts
        Speakers::Lose(kFirstDevice);
        EXPECT_FALSE(Speakers::AreOpen());
    }
};

class Audio : public testing::Test {
protected:
    void SetUp() override { source = NewObject("Voice")->Add<AudioSource>(); }
    void TearDown() override {
        Microphone::Stop();
        Microphone::Hear(nullptr);
        World::Shutdown();
        // The mixer lets go of ended voices in a later step, so one is needed before the next test
        // counts them.
        StepFor(0.1);
    }
    AudioSource* source;
};

TEST_F(Audio, ASoundEndsAfterItsLengthOfGivenTime) {
    source->Play(Tone(0.5));
    StepFor(0.4);
    EXPECT_TRUE(source->IsPlaying());
    EXPECT_NEAR(source->GetTime(), 0.4, 0.001);
    EXPECT_GT(Loudest(), 0.4f);
    StepFor(0.1);
    EXPECT_FALSE(source->IsPlaying());
    StepFor(0.1);
    EXPECT_EQ(Mixer::VoiceCount(), 0u);
}

TEST_F(Audio, ASoundThatReplacesAnotherLastsAsLongAsAlone) {
    source->Play(Tone(0.5));
    StepFor(0.1);
    // The time counts from the last Play. The first tone would have ended at 0.5 s, exactly when
    // this one is checked at 0.4 s of its own.
    for (int i = 0; i < 2; ++i) source->Play(Tone(0.5));
    StepFor(0.4);
    EXPECT_TRUE(source->IsPlaying());
    EXPECT_NEAR(source->GetTime(), 0.4, 0.001);
}

TEST_F(Audio, PitchZeroFreezesASoundAndOneLetsItGoOn) {
    source->Play(Tone(0.5));
    StepFor(0.2);
    // Of the tone's 0.5 s, 0.2 have been played. The two seconds at pitch 0 use up nothing, so it
    // reaches 0.4 after the next step and ends within the one after that.
    source->pitch = 0;
    StepFor(2);
    EXPECT_TRUE(source->IsPlaying());
    EXPECT_EQ(Loudest(), 0);
    source->pitch = 1;
    StepFor(0.2);
    EXPECT_GT(Loudest(), 0.4f);
    StepFor(0.2);
    EXPECT_FALSE(source->IsPlaying());
}

TEST_F(Audio, HidingStopsASoundAndShowingStartsOnlyThoseThatPlayOnWake) {
    source->clip = Tone(0.5);
    source->loop = true;
    source->Play();
    StepFor(1.2);
    EXPECT_TRUE(source->IsPlaying());
    source->object->SetActive(false);
    EXPECT_FALSE(source->IsPlaying());
    source->object->SetActive(true);
    EXPECT_FALSE(source->IsPlaying());
    source->playOnWake = true;
    // Enabling counts as waking, just like showing the object.
    source->SetEnabled(false);
    source->SetEnabled(true);
    EXPECT_TRUE(source->IsPlaying());
}

TEST_F(Audio, AOneShotIsFoundByNameAndSilencedByDestroyingIt) {
    PlayOnce(Tone(0.5), 1, "Cheer");
    PlayOnce(Tone(0.5), 1, "Coin");
    StepFor(0.1);
    Destroy(Find("Cheer"));
    StepFor(0.1);
    EXPECT_EQ(Mixer::VoiceCount(), 1u);
    EXPECT_TRUE(Find("Coin"));
    // Now 0.6 s have passed, and the object of a one-shot goes away with its sound.
    StepFor(0.4);
    EXPECT_FALSE(Find("Coin"));
    PlayOnce(nullptr, 1, "Missing");
    EXPECT_FALSE(Find("Missing"));
}

TEST_F(Audio, OnlyOneVoiceSpeaksAtATimeAndMusicIsQuieterMeanwhile) {
    auto spoken = [] {
        // One second of silence, so that Loudest hears only the music beneath the voice.
        auto clip = Make<AudioClip>(std::vector<float>(44100, 0.f), 1, 44100);
        clip->isSpoken = true;
        return clip;
    };
    auto* music = NewObject("Music")->Add<AudioSource>();
    music->loop = true;
    music->Play(Tone(0.5));
    PlayOnce(spoken(), 1, "Hello");
    StepFor(0.5);
    float underVoice = Loudest();
    EXPECT_GT(underVoice, 0.1f);
    EXPECT_LT(underVoice, 0.3f);
    source->Play(spoken());
    StepFor(0.1);
    EXPECT_FALSE(Find("Hello"));
    EXPECT_TRUE(source->IsPlaying());
    PlayOnce(Tone(0.2));  // a sound effect interrupts nothing
    EXPECT_TRUE(source->IsPlaying());
    auto* paused = NewObject("Paused")->Add<AudioSource>();
    // Still paused at the end, when the music is loud again: a voice that stands still doesn't
    // dampen it either.
    paused->pitch = 0;
    paused->Play(spoken());
    EXPECT_TRUE(source->IsPlaying()) << "nor does who is paused";
    StepFor(1.5);
    EXPECT_GT(Loudest(), 0.4f);
}

TEST_F(Audio, AStoryKeepsTheScreenLivelyAndAHintDoesNot) {
    auto speak = [&](double pause) {
        auto sentence = Tone(3);
        sentence->isSpoken = true;
        source->Play(sentence);
        StepFor(3 + pause);
        return Calm::Seconds();
    };
    Calm::End();
    // Each sentence comes 2 s after the one before and starts the calm anew, so only the pause
    // after it is counted.
    for (int i = 0; i < 5; ++i) EXPECT_NEAR(speak(2), 2, 0.1);
    // Makes the calm 2 + 8 = 10 s long. Sentences after such long pauses no longer end it: each
    // round adds its 3 + 7 s, which gives 20, 30 and 40.
    StepFor(8);
    for (int i = 0; i < 3; ++i) EXPECT_NEAR(speak(7), 20 + i * 10, 0.1);
}

TEST_F(Audio, LongMusicIsDecodedInTheBackgroundAndReadWhole) {
    // A header for 8000 Hz, one channel and 16 bits. The length 40 is given because the text
    // contains zeros; the two sizes are filled in below, with their low byte first, as the machine
    // has them.
    std::string wav("RIFF\0\0\0\0WAVEfmt \x10\0\0\0\x01\0\x01\0\x40\x1F\0\0\x80\x3E\0\0\x02\0\x10\0data", 40);
    uint32_t bytes = 8000 * 60 * 2, whole = bytes + 36;
    wav.replace(4, 4, reinterpret_cast<char*>(&whole), 4);
    wav.append(reinterpret_cast<char*>(&bytes), 4);
    // Each sample is its own index modulo 16384, low byte first. It never gets negative, and a
    // shifted or lost piece would show in the value.
    for (uint32_t i = 0; i < bytes / 2; ++i) {
        wav += char(i & 255);
        wav += char(i >> 8 & 63);
    }
    auto clip = AudioClip::Decode(wav);
    ASSERT_TRUE(clip);
    EXPECT_EQ((*clip)->Length(), 60);
    int last = 8000 * 60 - 1;
    // Asked for right after Decode, so the end must be right even if the background hasn't got
    // there yet: 479999 & 0x3FFF is 4863. The sample after the last one is 0.
    EXPECT_EQ((*clip)->GetData(last, 2), (std::vector<float>{float(last & 0x3FFF) / 32768, 0}));
    EXPECT_FALSE(AudioClip::Decode("RIFF is not enough"));
}

TEST_F(Audio, ARecordingFillsWhileItRunsAndTheRestStaysSilent) {
    // Without a microphone there is no recording.
    EXPECT_FALSE(Microphone::Start(1));
    Microphone::Hear(Make<AudioClip>(std::vector<float>(48000, 0.25f), 1, 48000));
    auto clip = Microphone::Start(2);
    ASSERT_TRUE(clip);
    // Two seconds at 44100 Hz, whatever the rate of the microphone, here 48000.
    EXPECT_EQ(clip->Samples(), 88200);
    StepFor(0.5);
    EXPECT_EQ(Microphone::Position(), 22050);
    Microphone::Stop();
    StepFor(0.5);
    // The last sample recorded before Stop and the first one after it, which stays 0 although time
    // went on.
    EXPECT_EQ(clip->GetData(22049, 2), (std::vector<float>{0.25f, 0}));
    Microphone::Start(1);
    StepFor(1.1);
    EXPECT_FALSE(Microphone::IsRecording());
}

// The microphone is a named pipe here. SDL waits until somebody opens it, and until something comes out of it.
TEST_F(Audio, AMicrophoneThatNeverAnswersHoldsNobodyUp) {
    auto pipe = testing::TempDir() + "microphone";
    // A pipe left over from an earlier run would make mkfifo fail.
    unlink(pipe.c_str());
    ASSERT_EQ(mkfifo(pipe.c_str(), 0600), 0);
    SoundFiles devices("20", pipe);
    auto waitForAnswer = [] { while (SoundDevices::AreAwaited()) usleep(1000); };
    EXPECT_FALSE(Microphone::Start(1)) << "it doesn't open";
    EXPECT_FALSE(Microphone::IsPresent());
    // Opened for both directions, a pipe doesn't wait for a partner on Linux. It counts as a
    // writer, so SDL's opening succeeds, but nothing is ever written.
    int silence = open(pipe.c_str(), O_RDWR);
    waitForAnswer();
    EXPECT_TRUE(Microphone::Start(1));
    // Real time, for SDL's thread to begin reading and get stuck there.
    usleep(200'000);
    Microphone::Stop();
    EXPECT_FALSE(Microphone::Start(1)) << "it still doesn't close";
    // Without a writer the reading ends, and the device can close. That is awaited, so that
    // nothing is pending when `devices` goes.
    close(silence);
    waitForAnswer();
}

TEST_F(Audio, NothingIsHeardLaterThatWasSaidWhileTheLoudspeakerStoodStill) {
    // The loudspeaker takes a piece only every 500 ms of real time, while the three seconds below
    // pass at once. The voice has to end by the given time, not by what was taken.
    SoundFiles devices("500");
    source->Play(Tone(0.5));
    StepFor(3);
    EXPECT_EQ(Mixer::VoiceCount(), 0u);
}

}  // namespace
