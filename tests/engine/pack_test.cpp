/*
 * Runs the real pack tool on small folders and loads what it makes, then feeds the loader contents
 * that ask for far too much. The first group writes a source folder, calls the tool as a separate
 * process and looks at its exit code and output files. The second group packs files in memory and
 * hands the bytes straight to the bundle loader, then counts what is handed out, reads the log or
 * compares the memory of the process before and after. Those limits come from the engine's own
 * constants, so the expected counts follow them.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "engine/audio/audio_clip.h"
#include "engine/gfx/camera.h"
#include "engine/gfx/sprite_view.h"
#include "engine/io/outside_limits.h"
#include "engine/io/files.h"
#include "engine/io/hashes.h"
#include "engine/prelude.h"
#include "engine/run/window.h"
#include "engine/scene/bundle.h"
#include "engine/scene/scenes.h"
#include "engine/ui/text.h"

namespace {

namespace fs = std::filesystem;

// Works in one folder below the temporary directory, emptied before and after a test. The world is
// shut down before the folder goes, so nothing loaded from it outlives its files.
class PackTool : public testing::Test {
protected:
    fs::path folder = fs::path(testing::TempDir()) / "packs";

    void SetUp() override { fs::remove_all(folder); }
    void TearDown() override {
        World::Shutdown();
        fs::remove_all(folder);
    }
    void Write(const std::string& name, const std::string& content) {
        fs::create_directories((folder / name).parent_path());
        ASSERT_TRUE(WriteFile(folder / name, content));
    }
    bool Pack(const std::string& options, const std::string& target) {
        // The tool is expected one folder above the one that holds the test program: for
        // out/tests/run it is out/pack.
        auto tool = fs::read_symlink("/proc/self/exe").parent_path().parent_path() / "pack";
        auto command = "'" + tool.string() + "' " + options + " '" + (folder / "source").string() + "' '" +
                       (folder / target).string() + "'";
        // Quotes keep paths with spaces in one piece. The tool's messages are thrown away; only an
        // exit code of 0 counts as success.
        return std::system((command + " >/dev/null 2>&1").c_str()) == 0;
    }
};

TEST_F(PackTool, TurnsAFolderIntoBundlesThatTheProgramLoads) {
    // The folder is written Cards, but the scene asks for cards, so the sprite is found only if
    // upper and lower case don't matter.
    Write("source/Game/resource_android/levelresources/Cards/一.svg",
          "<svg xmlns='http://www.w3.org/2000/svg' width='8' height='4'/>");
    Write("source/Game/resource_android/scene_1.xml",
          "<Scene><Object name='Card'><SpriteView sprite='cards/一'/><Shuffler/></Object></Scene>");
    // Written in the wrong order on purpose: the packed module must hold its parts sorted by file
    // name, a before b.
    Write("source/Game/dll/VomProject.dll/b.lua", "class('Shuffler', Component)");
    Write("source/Game/dll/VomProject.dll/a.lua", "local a = 1");
    Write("source/Video/1.mp4", "film");
    ASSERT_TRUE(Pack("--unpacked", "Item7"));
    EXPECT_EQ(ReadFile(folder / "Item7/Video/1.mp4").ValueOr(""), "film");
    auto module = ReadFile(folder / "Item7/Game/dll/VomProject.dll").ValueOr("");
    EXPECT_LT(module.find("local a"), module.find("Shuffler"));
    auto art = Bundle::LoadAsync((folder / "Item7/Game/resource_android/levelresources").string());
    auto scene = Bundle::LoadAsync((folder / "Item7/Game/resource_android/scene_1").string());
    // Both bundles load in the background and have to be there before the scene is asked for by
    // its bare name.
    Settle();
    LoadScene("scene_1");
    World::StepAfterDrawing();
    EXPECT_EQ(Find("Card")->Get<SpriteView>()->sprite->PixelSize(), Vec2(8, 4));
    // Loading has finished, so the result can be taken directly, without a coroutine that waits
    // for it.
    art.await_resume()->Unload();
    scene.await_resume()->Unload();
}

TEST_F(PackTool, NamesAPackByItsContent) {
    Write("source/config.txt", "3");
    ASSERT_TRUE(Pack("", "one"));
    ASSERT_TRUE(Pack("", "two"));
    auto names = ListFiles(folder / "one");
    ASSERT_EQ(names.size(), 1u);
    // Packing the same content twice must give the same name. As the name is the hash of the
    // pack's bytes, nothing that differs between two runs, such as the time, may get into the
    // pack.
    EXPECT_EQ(names, ListFiles(folder / "two"));
    EXPECT_EQ(names[0], ObjectStoreHash(folder / "one" / names[0]).value() + ".zip");
}

// Otherwise the build would keep films that show old drawings.
TEST_F(PackTool, TellsTheBuildWhichDrawingsAFilmShows) {
    Write("source/film.xml", "<Scene><Object name='Camera' tag='MainCamera'><Camera/></Object><Object><FilmScene seconds='0.1'/>"
                             "<SpriteView sprite='pictures/cat'/></Object></Scene>");
    ASSERT_TRUE(Pack("--reads '" + (folder / "film.ready.d").string() + "'", "film.png"));
    auto reads = ReadFile(folder / "film.ready.d").ValueOr("");
    // The list is a rule as make reads it: the target is the list's own path without its .d,
    // followed by the files it depends on.
    EXPECT_TRUE(reads.starts_with((folder / "film.ready: ").string())) << reads;
    EXPECT_NE(reads.find("/assets/pictures/cat.svg"), reads.npos);
    EXPECT_EQ(reads.find("dog.svg"), reads.npos);
}

TEST_F(PackTool, RefusesScenesAndModulesWithMistakes) {
    Write("source/resource_android/scene_1.xml", "<Scene><Object><SpriteView sprite='cards/none'/></Object></Scene>");
    EXPECT_FALSE(Pack("", "out"));
    // The first mistake has to go, or the second refusal would prove nothing about the module.
    fs::remove_all(folder);
    Write("source/dll/VomProject.dll/a.lua", "local = 1");
    EXPECT_FALSE(Pack("", "out"));
    EXPECT_FALSE(fs::exists(folder / "out"));
}

// A small file can ask for minutes or gigabytes. It gets one line in the log, and the program goes on.
TEST(PackContents, ThatAskForTooMuchAreRefusedOrCut) {
    std::string many = "<Scene>", large = "<Scene><Object name='Text'><Text text='";
    for (int i = 0; i < 100'000; ++i) many += "<Object a='1' b='2'/>";
    // One character of three bytes and a space, three million times: about 12 MB of text in UTF-8.
    for (int i = 0; i < 3'000'000; ++i) large += "字 ";
    // One such picture stays within the limit for a single picture. Only several of them in one
    // bundle go beyond the common limit.
    auto picture = Make<Texture>(OutsideLimits::kSide, int(OutsideLimits::kPixels / OutsideLimits::kSide))->EncodePng();
    // The closing tags are added while the list is built, so both scenes are well-formed and can
    // be refused only for their size.
    std::vector<PackedFiles::File> files{{"many.xml", many += "</Scene>"}, {"large.xml", large += "'/></Object></Scene>"}};
    std::vector<std::string> names;
    for (int i = 0; i < 5; ++i) names.push_back("picture" + std::to_string(i) + ".png");
    for (auto& name : names) files.push_back({name, picture});
    ForgetRecentLog();
    auto bundle = Bundle::FromBytes(PackedFiles::Pack(files), "greedy");
    int shown = 0;
    for (auto& name : names) shown += bundle->Get<Texture>(name) != nullptr;
    // As many pictures as fit into the bundle's limit are given out; for the rest the bundle
    // returns null.
    EXPECT_EQ(shown, OutsideLimits::kPixelsOfBundle / OutsideLimits::kPixels);
    EXPECT_FALSE(SceneExists("many"));
    EXPECT_FALSE(SceneExists("large"));
    std::string told;
    for (auto& entry : RecentLog()) told += entry.text + "\n";
    for (auto* why : {"too many parts", "the file is too large", "too large together"}) EXPECT_NE(told.find(why), told.npos) << why;
    bundle->Unload();

    auto* text = NewObject("Text")->Add<Text>();
    text->text = std::string(30'000'000, 'a');
    // Even at one unit a letter the whole line would be 30 million wide, so a width below a
    // million means that it isn't measured to its end.
    EXPECT_LT(text->PreferredWidth(), 1e6f);
    World::Shutdown();
}

// The second number in statm is the resident size in pages, so the first is read just to get past
// it. The result is in bytes.
int64_t MemoryInUse() {
    std::ifstream statm("/proc/self/statm");
    int64_t size = 0, resident = 0;
    statm >> size >> resident;
    return resident * getpagesize();
}

// Sounds of 42 bytes that announce two and a half hours each.
TEST(PackContents, SoundsTakeNoMoreMemoryThanTheyHoldAndHaveACommonLimit) {
    // The samples announced by one sound: 9,000 seconds at 8,000 a second.
    constexpr int64_t kSamples = 72'000'000;
    auto silence = ReadFile("tests/data/broken/sounds/silent.flac").ValueOr("");
    std::vector<std::string> names;
    std::vector<PackedFiles::File> files;
    for (int i = 0; i < 10; ++i) names.push_back(std::to_string(i) + ".flac");
    for (auto& name : names) files.push_back({name, silence});
    auto before = MemoryInUse();
    auto bundle = Bundle::FromBytes(PackedFiles::Pack(files), "silent");
    int heard = 0;
    for (auto& name : names) heard += bundle->Get<AudioClip>(name) != nullptr;
    EXPECT_EQ(heard, OutsideLimits::kSamplesOfBundle / kSamples);
    // Work in the background must be over before memory is measured, or decoding could start
    // unseen after it.
    Settle();
    // The bound is 20 MiB. At two bytes a sample, a single decoded sound would already take 144
    // MB.
    EXPECT_LT(MemoryInUse() - before, 20 << 20);
    bundle->Unload();
}

// The text stands outside a canvas, and is first scaled to twenty times its size.
TEST(PackContents, OfALargeTextOnlyWhatIsSeenIsDrawn) {
    // The window may be open from an earlier test in the same process. It stays invisible, but
    // without one nothing would really be drawn.
    if (!Window::IsOpen()) Window::Open({.visible = false});
    for (float scale : {20.f, 0.001f}) {
        SCOPED_TRACE(scale);
        NewObject("Camera")->Add<Camera>();
        auto* text = NewObject("Text")->Add<WorldText>();
        for (int i = 0; i < 10'000; ++i) text->text += "字\n";
        text->fontSize = 200;
        text->object->SetLocalScale({scale, scale, 1});
        auto before = MemoryInUse();
        for (int i = 0; i < 3; ++i) PlayStep(kStepSeconds, true);
        EXPECT_LT(MemoryInUse() - before, 200 << 20);
        // Takes away this round's camera and text, so that the next scale is measured with its own
        // alone.
        World::Shutdown();
    }
}

}  // namespace
