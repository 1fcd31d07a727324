/*
 * Plays clips, named sounds and network audio through AudioHelper and counts how often the finish
 * callback runs. The fixture plays the server itself: it writes a small WAV file, addresses it by
 * a file URL and works out where the cached copy belongs. HeardAfter plays that URL once and then
 * ends the host, so a test can call it several times and change the files or the course in
 * between.
 */
#include "host_fixture.h"

#include "base/path_helper.h"
#include "base/url_hash.h"
#include "engine/io/files.h"
#include "engine/run/folders.h"
#include "shell/audio_helper.h"

namespace {

// A WAV file with a second of silence.
std::string Wav() {
    // Lowest byte first, as WAV headers want it: 8000 is 0x1F40 and becomes 40 1F 00 00.
    auto number = [](uint32_t n, int bytes) {
        std::string text;
        for (int i = 0; i < bytes; ++i) text += char(n >> (8 * i) & 255);
        return text;
    };
    constexpr int kRate = 8000;
    // Samples of 8 bits are unsigned, so silence is the middle value 128 and not 0.
    std::string samples(kRate, char(128));
    // The first size counts what follows it: 4 bytes for WAVE, 24 for the format chunk, 8 for the
    // data header, which makes 36, and then the samples.
    return "RIFF" + number(36 + kRate, 4) + "WAVEfmt " + number(16, 4) + number(1, 2) + number(1, 2) +
           number(kRate, 4) + number(kRate, 4) + number(1, 2) + number(8, 2) + "data" + number(kRate, 4) + samples;
}

class Sounds : public WithHost {
protected:
    void SetUp() override {
        WithHost::SetUp();
        source = NewObject("Sound")->Add<AudioSource>();
        server = Folders::Persistent() + "/server.wav";
        ASSERT_TRUE(WriteFile(server, Wav()));
        url = "file://" + server;
        file = PathHelper::GetSaveDirectory() + "AudioCache/" + AudioHelper::GetFileName(url);
        // A copy left by an earlier test would hide whether this one fetched anything.
        ASSERT_TRUE(DeleteTree(file));
    }
    int HeardAfter(double seconds) {
        int heard = 0;
        AudioHelper::PlayNetworkAudio(source, url, {}, [&] { ++heard; });
        PlayFor(seconds);
        GameManager::DestoryInstance();
        return heard;
    }

    AudioSource* source = nullptr;
    std::string server, url, file;
};

TEST_F(Sounds, CallBackOneLengthLaterWhateverTheSourceDoes) {
    int heard = 0;
    // 16000 samples at 8000 a second last two seconds, so the callback is due between the checks
    // at 1 and 2.1 seconds, although the source stops halfway.
    AudioHelper::PlayAudioClip(source, Make<AudioClip>(16000, 1, 8000), [&] { ++heard; });
    PlayFor(1);
    source->Stop();
    EXPECT_EQ(heard, 0);
    PlayFor(1.1);
    EXPECT_EQ(heard, 1);

    source->loop = true;
    // Without a clip there is no length to wait for: the callback runs inside the call, before any
    // time is played.
    AudioHelper::PlayAudio(source, "no_such_sound_1", [&] { ++heard; });
    EXPECT_EQ(heard, 2);
    EXPECT_TRUE(source->loop);
}

TEST_F(Sounds, AreFetchedOnceForEachCourse) {
    EXPECT_EQ(HeardAfter(1.2), 1);
    EXPECT_TRUE(FileExists(file));
    // With the source file gone, the next play can only succeed from the cached copy, and another
    // course doesn't find that copy.
    ASSERT_TRUE(DeleteTree(server));
    EXPECT_EQ(HeardAfter(1.2), 1);
    currentAppType = AppType::English;
    EXPECT_EQ(HeardAfter(1.2), 0);
}

TEST_F(Sounds, AreFetchedAgainWhenTheirFileIsBroken) {
    ASSERT_TRUE(MakeFolders(PathHelper::GetSaveDirectory() + "AudioCache"));
    ASSERT_TRUE(WriteFile(file, "half a s"));
    EXPECT_EQ(HeardAfter(1.2), 1);
    EXPECT_EQ(*ReadFile(file), Wav());
}

TEST(UrlHash, NamesTheFilesThatDevicesHave) {
    EXPECT_EQ(UrlHash("abc"), 1099313834);
    EXPECT_EQ(UrlHash(""), 371857150);
}

}  // namespace
