/*
 * Tests the host's longer jobs from the call to the last answer: recording and scoring speech,
 * picking a photo, sharing, the mask, videos and web pages. Most tests name an object as the app
 * does, call the host, play some time and compare what the object's PhoneListener heard. Windows
 * of the host are ordinary objects below "HostWindow" or "WebViewScreen", so the tests find and
 * click their buttons like a user. Sounds, photos and pages are made on the spot; the films come
 * from the assets.
 */
#include <SDL_clipboard.h>
#include <gtest/gtest.h>

#include <cmath>
#include <filesystem>

#include "../engine/play.h"
#include "engine/audio/microphone.h"
#include "engine/gfx/texture.h"
#include "engine/io/files.h"
#include "engine/run/folders.h"
#include "engine/run/window.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "host/desktop_host.h"
#include "host/speech_score.h"
#include "host/voice_recorder.h"

// Records everything that the phone says.
class PhoneListener : public Component {
public:
    std::vector<std::string> heard;
    void ScoreCallback(const std::string& text) { heard.push_back(text); }
    void CustomerAvatarCallback(const std::string& file) { heard.push_back(file); }
    void FinishShowTransitionCallback() { heard.push_back("covered"); }
    void FinishHideTransitionCallback() { heard.push_back("uncovered"); }
    void PlayFirstFrameCallback() { heard.push_back("first frame"); }
    void FinishPlayCallback() { heard.push_back("finished"); }
    void SkinCallback() { heard.push_back("skipped"); }
    void ClickBackCallback() { heard.push_back("back"); }
    void GotoShare(const std::string& target) { heard.push_back("share " + target); }
    void GoBack(const std::string&) { heard.push_back("left"); }
    void ShareSucessCallBack(const std::string&) { heard.push_back("shared"); }
    void ShareFailCallBack(const std::string&) { heard.push_back("not shared"); }
};
// The host finds these methods by name, so a callback missing from this list would not be heard.
SC_CLASS(PhoneListener, Component, heard, ScoreCallback, CustomerAvatarCallback, FinishShowTransitionCallback,
         FinishHideTransitionCallback, PlayFirstFrameCallback, FinishPlayCallback, SkinCallback, ClickBackCallback, GotoShare, GoBack,
         ShareSucessCallBack, ShareFailCallBack)

namespace {

using Heard = std::vector<std::string>;

class HostAtWork : public testing::Test {
protected:
    DesktopHost host;
    PhoneListener* Listen(const char* name) { return NewObject(name)->Add<PhoneListener>(); }
    static void Tap(const char* path) { Find(path)->Get<Button>()->Click(); }
    void TearDown() override {
        // The pretended sound belongs to the microphone and not to the world, so it has to be
        // taken away separately.
        Microphone::Hear(nullptr);
        World::Shutdown();
    }
};

// A sine's average loudness (RMS) is its peak divided by 1.414, so the factor makes it equal to
// the wanted one: 0.1 gives a peak of 0.1414. Zero seconds give no samples at all.
std::vector<float> Voice(double seconds, float loudness) {
    std::vector<float> samples(size_t(seconds * 44100));
    for (size_t i = 0; i < samples.size(); ++i) samples[i] = loudness * 1.414f * std::sin(float(i) * 0.03f);
    return samples;
}

TEST(SpeechScore, WantsTheSentencesLengthAndAClearVoice) {
    // Both limits are inclusive. The same sentence is tried at a fitting length, far too short,
    // far too long, almost silent and rather quiet, so that length and loudness are each seen to
    // cost points on their own.
    struct { const char* sentence; double seconds; float loudness; int least, most; } cases[] = {
        {"小朋友你好", 1.2, 0.1f, 95, 100},   {"小朋友你好", 0.2, 0.1f, 0, 10}, {"小朋友你好", 1.2, 0.001f, 0, 0},
        {"小朋友你好", 1.2, 0.02f, 40, 60},   {"小朋友你好", 12, 0.1f, 0, 40},  {"I like apples.", 0.9, 0.1f, 95, 100},
        {"I like apples.", 0, 0.1f, 0, 0}};
    for (auto& c : cases) {
        auto score = ScoreSpeech(Voice(c.seconds, c.loudness), 44100, c.sentence);
        EXPECT_GE(score.points, c.least) << score.reason;
        EXPECT_LE(score.points, c.most) << score.reason;
    }
}

TEST_F(HostAtWork, ScoresWhatTheMicrophoneHears) {
    auto* score = Listen("Score");
    // The voice lasts 3 seconds, longer than the recording, so the length checked below comes from
    // the start and stop calls and not from the end of the sound.
    Microphone::Hear(Make<AudioClip>(Voice(3, 0.1f), 1, 44100));
    CallHost("StartRecordNative", {"小朋友你好", "Score", "ScoreCallback"});
    PlayFor(1.5);
    CallHost("StopRecordNative");
    EXPECT_TRUE(score->heard.empty()) << "never inside the call";
    PlayFor(0.1);
    ASSERT_EQ(score->heard.size(), 1u);
    // The answer is the points, a plus sign and the path of the kept recording.
    auto parts = Split(score->heard[0], "+");
    ASSERT_EQ(parts.size(), 2u);
    EXPECT_GT(std::stoi(parts[0]), 90);
    auto kept = AudioClip::Decode(ReadFile(parts[1]).ValueOr(""));
    ASSERT_TRUE(kept);
    EXPECT_NEAR((*kept)->Length(), 1.5, 0.1);

    // These two calls must bring no answer. The count of 2 further down proves it: one answer is
    // from the first recording and one from the refused one.
    CallHost("resolveStopRecord");
    CallHost("StopRecordNative");
    EXPECT_TRUE(RecordMic::CanRecord());
    host.Set("microphone", "no");
    EXPECT_FALSE(RecordMic::CanRecord()) << "a book listens to nobody whose parents don't want it";
    CallHost("NewStartRecordNative", {"你好", "Score", "ScoreCallback"});
    CallHost("NewStopRecordNative");
    PlayFor(0.1);
    ASSERT_EQ(score->heard.size(), 2u) << "a released recorder says nothing";
    // Zero points and no file after the plus sign. An answer has to come all the same, or the
    // caller would wait for it.
    EXPECT_EQ(score->heard[1], "0+") << "without a microphone a child goes on";
}

// A photo as stored by a phone that was held upright: its left edge belongs at the top, and its upper edge on the right.
static std::string PhotoOnItsSide() {
    // Red marks the left half and green the upper one, with y counted from the bottom. The four
    // quarters all differ, so no wrong turn or mirror image can look right.
    Texture photo(600, 300, false);
    for (int y = 0; y < photo.Height(); ++y)
        for (int x = 0; x < photo.Width(); ++x) photo.SetPixel(x, y, {x < 300 ? 1.f : 0.f, y >= 150 ? 1.f : 0.f, 0, 1});
    // The length is given because the text contains zero bytes, and without it the string would
    // end at the first.
    std::string notes("Exif\0\0MM\0\x2a\0\0\0\x08\0\x01\x01\x12\0\x03\0\0\0\x01\0\x06\0\0\0\0\0\0", 32);
    auto file = photo.EncodeJpeg(95);
    // The notes go in right after the two bytes that begin a JPEG. Their length field counts its
    // own two bytes as well: 32 + 2 = 34.
    return file.insert(2, std::string("\xff\xe1\0", 3) + char(notes.size() + 2) + notes);
}

// 48 megapixels, more than a picture may have. All but its uppermost rows are left out.
static std::string PhotoOfAGoodCamera() {
    auto file = Texture(8000, 16, false).EncodeJpeg(95);
    // The height stands five bytes after the start of the frame header: two for the marker, two
    // for the length and one for the precision.
    return file.replace(file.find("\xff\xc0") + 5, 2, "\x17\x70");  // 6000 rows
}

TEST_F(HostAtWork, HandsOverTheMiddleOfAPhotoUprightAndSmall) {
    auto folder = Folders::Persistent() + "/photos";
    ASSERT_TRUE(DeleteTree(folder) && MakeFolders(folder) && WriteFile(folder + "/broken.jpg", "no picture"));
    ASSERT_TRUE(WriteFile(folder + "/me.jpg", PhotoOnItsSide()) && WriteFile(folder + "/earlier.jpg", PhotoOfAGoodCamera()));
    // The picker shows the newest photo first, so an hour's difference makes me.jpg the first
    // child, the one clicked below.
    std::filesystem::last_write_time(folder + "/earlier.jpg", std::filesystem::file_time_type::clock::now() - std::chrono::hours(1));
    host.Set("photos", folder);
    auto* caller = Listen("userInfoCtrl");
    CallHost("ShowPhotoWindow", {"userInfoCtrl", "CustomerAvatarCallback"});
    PlayFor(0.5);
    auto* photos = Find("HostWindow/PhotoPicker")->FindBelow("Content");
    ASSERT_EQ(photos->ChildCount(), 2) << "what is no picture doesn't show";
    EXPECT_TRUE(photos->Child(0)->Find("Picture")->Get<Image>()->sprite);
    photos->Child(0)->Get<Button>()->Click();
    PlayFor(1);
    EXPECT_FALSE(Find("HostWindow"));
    ASSERT_EQ(caller->heard.size(), 1u);
    auto photo = *Texture::Decode(ReadFile(caller->heard[0]).ValueOr(""));
    EXPECT_EQ(photo->Width(), 512);
    EXPECT_EQ(photo->Height(), 512);
    // One point in the middle of each quarter. Upright, red belongs at the top and green on the
    // right, so (128, 384) must be red without green.
    for (auto [x, y] : {std::pair(128, 128), {384, 128}, {128, 384}, {384, 384}}) {
        EXPECT_NEAR(photo->Pixel(x, y).r, y > 256, 0.1) << x << " " << y;
        EXPECT_NEAR(photo->Pixel(x, y).g, x > 256, 0.1) << x << " " << y;
    }
}

TEST_F(HostAtWork, SharesToTheFamilysFolderAndTheClipboard) {
    auto folder = Folders::Persistent() + "/shared", poster = Folders::Persistent() + "/poster.png";
    host.Set("photos", folder);
    auto* page = Listen("ShareScene");
    // Each round shares the poster in two ways, yet the page hears "shared" once a round.
    auto share = [&](const std::string& text) {
        ASSERT_TRUE(WriteFile(poster, text));
        CallHost("weChatShare", {"2", poster, "", "", "", "0"});
        PlayFor(0.1);
        CallHost("ShowShareWxCircle", {poster});
        PlayFor(0.1);
    };
    // Nothing here makes the folder again, so sharing has to do it.
    ASSERT_TRUE(DeleteTree(folder));
    share("one");
    share("two");
    share("one");
    // The contents are compared and not the names. A multiset keeps duplicates, so a picture saved
    // twice would be noticed.
    std::multiset<std::string> kept;
    for (auto& name : ListFiles(folder)) kept.insert(ReadFile(folder + "/" + name).ValueOr(""));
    EXPECT_EQ(kept, (std::multiset<std::string>{"one", "two"}));
    EXPECT_EQ(std::exchange(page->heard, {}), Heard(3, "shared"));

    host.Set("photos", poster);  // a file, not a folder
    // No file can be saved below a path that is itself a file, so this must be reported as a
    // failure.
    CallHost("shareImageToQQ", {poster});
    PlayFor(0.1);
    EXPECT_EQ(page->heard, Heard{"not shared"});

    // SDL's clipboard needs its video part running, which an invisible window is enough for.
    if (!Window::IsOpen()) Window::Open({.visible = false});
    CallHost("qqShare", {"1", "https://example.com/share", "", "", ""});
    // SDL hands over a copy that the caller must free, here also when the check fails.
    std::unique_ptr<char, decltype(&SDL_free)> copied(SDL_GetClipboardText(), SDL_free);
    EXPECT_STREQ(copied.get(), "https://example.com/share");
}

TEST_F(HostAtWork, TheMaskOutlivesTheSceneBelowIt) {
    auto* pinyin = Listen("GameManagerSpell");
    // Otherwise the listener would go away with the scene and nobody would be left to hear
    // "uncovered".
    KeepAcrossScenes(pinyin->object);
    CallHost("showMaskView", {"1"});
    PlayFor(1);
    World::UnloadScene();
    PlayFor(0.1);
    EXPECT_TRUE(Find("HostWindow"));
    CallHost("removeMaskView");
    PlayFor(1);
    EXPECT_EQ(pinyin->heard, (Heard{"covered", "uncovered"}));
    EXPECT_FALSE(Find("HostWindow"));
}

TEST_F(HostAtWork, TellsHowAVideoGoes) {
    auto* screen = Listen("VideoScreen");
    const std::string film = "video/vom_hops.mp4";
    CallHost("showVieoNoProgressCmd", {film, "1", "0", "0", "1", "1"});
    PlayFor(1);
    EXPECT_EQ(std::exchange(screen->heard, {}), Heard{"first frame"});
    EXPECT_FALSE(Find("HostWindow/Video/Controls/btnSkip")->IsActive()) << "the level behind it isn't ready";
    CallHost("LoadResComplete");
    PlayFor(0.1);
    Tap("HostWindow/Video/Controls/btnSkip");
    PlayFor(1);
    // A skipped film reports the skip and no end, or the app would move on twice.
    EXPECT_EQ(std::exchange(screen->heard, {}), Heard{"skipped"});
    EXPECT_FALSE(Find("HostWindow"));

    CallHost("showOpeningVieoCmd", {film, "1"});
    PlayFor(30);
    EXPECT_EQ(std::exchange(screen->heard, {}), (Heard{"first frame", "finished"}));
    CallHost("showOpeningVieoCmd", {"no/such.mp4", "0"});
    PlayFor(1);
    // Without "first frame", since no picture was ever shown.
    EXPECT_EQ(screen->heard, Heard{"finished"}) << "nobody gets stuck on a video that isn't there";
}

TEST_F(HostAtWork, PagesSendOnlyWhatPagesMaySay) {
    auto* app = Listen("GiftScene");
    auto file = Folders::Persistent() + "/invite.html";
    // What follows the question mark becomes the argument, so the first link arrives as "share 2".
    ASSERT_TRUE(WriteFile(file, R"(<a href="app://GotoShare?2">share</a><a href="app://ClickBackCallback">no</a><a href="app://GoBack">back</a>)"));
    CallHost("ShowX5Webview", {"file://" + file});
    PlayFor(0.5);
    // The links are looked up anew for each tap, in their order on the page. The screen must still
    // be open.
    auto tapLink = [](size_t n) {
        auto links = Find("WebViewScreen")->FindBelow("Content")->GetAllBelow<Button>();
        ASSERT_GT(links.size(), n);
        links[n]->Click();
        PlayFor(0.1);
    };
    tapLink(0);
    tapLink(1);
    // The listener does have ClickBackCallback and would have noted "back", so it is the host that
    // holds the second link's call back.
    EXPECT_EQ(app->heard, Heard{"share 2"});
    // This one is allowed and also closes the page.
    tapLink(2);
    EXPECT_EQ(app->heard, (Heard{"share 2", "left"}));
    EXPECT_FALSE(Find("WebViewScreen"));
}

}  // namespace
