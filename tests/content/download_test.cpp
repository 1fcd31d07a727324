/*
 * Runs the download and unpacking queues against a local HTTP server and checks the files, the
 * messages and the catalogue afterwards. A test publishes a zip, registers its address as a song,
 * and starts a queue that downloads, unpacks and looks for a required file. The queue's events
 * write the outcome to end, either "complete" or the message for the user. Tests let time pass
 * with PlayFor or World::StepBeforeDrawing, and make trouble through the server's switches, such
 * as stalls, cutAfter or status.
 */
#include "base/preference_keys.h"
#include "content/host_screen.h"
#include "content/module_catalogues.h"
#include "content/pack_queues.h"
#include "content/pack_steps.h"
#include "engine/io/outside_limits.h"
#include "engine/script/script_domain.h"
#include "../engine/rude_server.h"
#include "fresh_device.h"
#include "pack_server.h"

namespace {

// Records what appears on the screen, and answers the parental gate.
struct Screen : HostScreen {
    std::string shown, gate;
    bool passes = true;
    void ShowMsg(const std::string& msg) override { shown += msg + "\n"; }
    // Answers before it returns, so passes has to be set before a queue starts.
    void ShowParentalgate(const std::string& msg, Action pass, Action cancel) override {
        gate += msg;
        passes ? pass() : cancel();
    }
    void ShowProgress(const std::string& title, const std::string& msg, bool) override {
        shown += title + ": " + msg + "\n";
    }
    void CloseProgress() override { shown += "closed\n"; }
};

// The catalogue, the screen and the network state are shared by the whole process, so each test
// installs its own and takes them away again.
struct Downloads : FreshDevice {
    PackServer server;
    Screen screen;
    // Holds the outcome of whichever queue reported last. Two queues in one test overwrite each
    // other's.
    std::string end;

    void SetUp() override {
        FreshDevice::SetUp();
        HostScreen::Install(&screen);
    }
    // The screen is a member of this fixture, so the host must let go of it before it is
    // destroyed. Some tests change the reachability, which would otherwise leak into the next one.
    void TearDown() override {
        HostScreen::Install(nullptr);
        Network::SetReachability(Reach::Local);
        FreshDevice::TearDown();
    }

    // Goes through UpdateList like a real server list. Calling it again with the same id therefore
    // updates the known entry, and may mark it as outdated, instead of starting afresh.
    Pack Song(int id, const std::string& url, const std::string& version = "1.0") {
        EnglishModuleResInfo song;
        song.ResId = std::to_string(id);
        song.LevelId = id;
        song.LevelFile = url;
        song.Version = version;
        SongResService::getInstance().UpdateList({song});
        return SongResService::getInstance().GetPack(id);
    }
    // The handlers are added and end is set before Start, because a pack that is already in place
    // completes the queue within Start, before any frame is played. A quit without a message is
    // recorded as "stopped".
    Shared<LevelQueue> Prepare(const Pack& pack) {
        end = "running";
        auto queue = Make<LevelQueue>();
        queue->AddItem(Make<DownloadQueueItem>(pack, false));
        queue->AddItem(Make<UnZipResQueueItem>(pack, false));
        queue->AddItem(Make<FileExistQueueItem>(pack, false, pack.folder + "config.txt", "关卡资源"));
        queue->OnQueueComplete.Add([this](LevelQueue&) { end = "complete"; });
        queue->OnQueueQuit.Add([this](LevelQueue&, MsgEventArgs e) { end = e.Msg.empty() ? "stopped" : e.Msg; });
        queue->Start();
        return queue;
    }
    std::string PrepareAndWait(const Pack& pack, double seconds = 1) {
        auto queue = Prepare(pack);
        PlayFor(seconds);
        return end;
    }
    // The word "none" tells a missing file from an empty one.
    static std::string Song1(const std::string& file) {
        return ReadFile(SongResService::getInstance().GetItemPath(1) + file).ValueOr("none");
    }
    // Lists zips and ".temp" files that lie directly in the module's folder. Unpacked songs are in
    // subfolders and don't show up.
    std::vector<std::string> Leftovers() { return ListFiles(SongResService::getInstance().GetModulePath()); }
};

TEST_F(Downloads, OnlyWhatTheServerNamedIsUnpacked) {
    auto pack = Song(1, server.Add({{"config.txt", "beat"}}).url);
    // A zip with other content lies under the very name that the server gave, so the name alone
    // doesn't reveal the difference.
    ASSERT_TRUE(WriteFile(pack.zip, server.Add({{"config.txt", "evil"}}).bytes));
    auto queue = Make<LevelQueue>();
    queue->AddItem(Make<UnZipResQueueItem>(pack, false));
    queue->Start();
    PlayFor(0.2);
    // IsDone comes first, since the result may be read only once the queue has finished.
    EXPECT_TRUE(queue->Finished().IsDone() && !queue->Finished().await_resume());
    EXPECT_EQ(Song1("config.txt"), "none");
    EXPECT_EQ(PrepareAndWait(pack), "complete") << "it is fetched anew";
    EXPECT_EQ(Song1("config.txt"), "beat");
}

TEST_F(Downloads, ATapFetchesASongOnceAndOpensItAtOnceNextTime) {
    auto pack = Song(1, server.Add({{"config.txt", "beat"}, {"a/b.txt", "c"}}).url);
    EXPECT_EQ(PrepareAndWait(pack), "complete");
    EXPECT_EQ(screen.shown, "提示: 第一关资源正在下载中...\n提示: 资源正在解压中...\nclosed\n");
    EXPECT_EQ(Song1("a/b.txt"), "c");
    EXPECT_EQ(Leftovers(), std::vector<std::string>());
    Restart();
    Prepare(SongResService::getInstance().GetPack(1));
    // No frame was played since Prepare, so the queue completed within Start and without a second
    // request.
    EXPECT_EQ(end, "complete");
    EXPECT_EQ(server.requests, 1);
}

TEST_F(Downloads, GoOnWhereTheyWereCutOff) {
    auto served = server.Add({{"config.txt", std::string(3'000'000, 'x')}});
    auto pack = Song(1, served.url);
    // Each round keeps what has arrived so far and the next one continues from there, including
    // the round in which nothing arrived.
    for (int64_t cut : {0, 1, 204800, 1'000'000}) {
        server.cutAfter = cut;
        EXPECT_EQ(PrepareAndWait(pack), "下载失败，网络异常，请重试!");
    }
    EXPECT_EQ(PrepareAndWait(pack), "complete");
    // Over all five attempts the server sent exactly the size of the zip, so no byte was sent
    // twice.
    EXPECT_EQ(server.sent, int64_t(served.bytes.size()));
}

TEST_F(Downloads, ContinueAPartialFileOnlyIfItFits) {
    auto served = server.Add({{"config.txt", std::string(500'000, 'x')}});
    auto temp = Song(1, served.url).zip + ".temp";
    struct Case {
        const char* why;
        std::string there;
        std::function<void()> misbehave;
        std::string end;
    };
    // Each case puts a partial file in place and makes the server behave in one particular way.
    // The nine bytes in the last three cases are the true beginning of the zip, so they can be
    // continued.
    for (auto& [why, there, misbehave, expected] : std::initializer_list<Case>{
             {"all of it, not renamed", served.bytes, [] {}, "complete"},
             {"more than there is", served.bytes + "more", [] {}, "complete"},
             {"the server starts from the beginning", served.bytes.substr(0, 9), [&] { server.ignoresRange = true; },
              "complete"},
             {"an error page", served.bytes.substr(0, 9), [&] { server.status = 500; }, "下载失败，网络异常，请重试!"},
             {"and then the rest", served.bytes.substr(0, 9), [] {}, "complete"}}) {
        // Removes zip, partial file and catalogue, so that no case profits from the one before.
        ASSERT_TRUE(DeleteTree(SongResService::getInstance().GetModulePath()));
        Restart();
        auto pack = Song(1, served.url);
        ASSERT_TRUE(WriteFile(temp, there));
        // An earlier case may have set this. The status needs no reset: the case after the error
        // page completes without one.
        server.ignoresRange = false;
        misbehave();
        EXPECT_EQ(PrepareAndWait(pack), expected) << why;
        // An error page must not be appended to the partial file or replace it, or the next
        // attempt couldn't continue.
        if (expected != "complete") EXPECT_EQ(ReadFile(temp).ValueOr(""), there) << why;
    }
}

TEST_F(Downloads, AnEndlessOneDoesNotFillTheDisk) {
    // The file on disk is five bytes short of the limit and the reply brings 100, which would end
    // 95 bytes above it.
    auto from = std::to_string(OutsideLimits::kDownloadBytes - 5);
    RudeServer endless("HTTP/1.1 206 Partial Content\r\nContent-Range: bytes " + from + "-\r\nContent-Length: 100\r\n\r\n" + std::string(100, 'x'));
    auto pack = Song(1, endless.url + "endless.zip");
    auto temp = AppendedFile::Open(pack.zip + ".temp");
    ASSERT_TRUE(temp && temp->CutTo(OutsideLimits::kDownloadBytes - 5));  // a sparse file, which takes no room
    EXPECT_EQ(PrepareAndWait(pack), "下载失败，网络异常，请重试!");
    // The partial file is emptied or removed, since continuing it could only hit the limit again.
    // ValueOr makes a missing file count as 0.
    EXPECT_EQ(FileSize(pack.zip + ".temp").ValueOr(0), 0);
}

// While a server stalls, the given clock would run on without waiting for the other replies. So it stands still in these steps.
template <class F> void WaitUntil(F isSo) {
    // Gives up after 5000 rounds of at least a millisecond each, without reporting it. The
    // caller's next expectation has to notice.
    for (int i = 0; i < 5000 && !isSo(); ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        World::StepBeforeDrawing(0);
    }
}

TEST_F(Downloads, BeginAnewTwiceWhenNothingArrives) {
    auto pack = Song(1, server.Add({{"config.txt", "x"}}).url);
    // Three requests in a row get no answer, which uses up the first try and both repeats.
    server.stalls = 3;
    auto queue = Prepare(pack);
    for (int requests = 1; requests <= 3; ++requests) {
        EXPECT_EQ(end, "running");
        // The request has to reach the server before the clock moves, or the waiting time would
        // pass before the transfer began.
        WaitUntil([&] { return server.requests == requests; });
        // Slightly more than three seconds without data end a try. After the third one the queue
        // gives up.
        PlayFor(3.05);
    }
    EXPECT_EQ(end, "网络不好，请联系家长。");
    // With a single stall, request 4 hangs and the repeat succeeds.
    server.stalls = 1;
    queue = Prepare(pack);
    WaitUntil([&] { return server.requests == 4; });
    PlayFor(3.05);
    WaitUntil([&] { return end != "running"; });
    EXPECT_EQ(end, "complete");
    PlayFor(10);
}

TEST_F(Downloads, MapsWaitAsLongAsDataArrives) {
    // Each song gets its own letter, "b" for 1 and "c" for 2, so the second can't make use of the
    // first one's zip. The loop ends with the queue, or after 120 seconds of the given clock.
    auto fetch = [this](int song) {
        end.clear();
        auto queue = Make<BatchDownloadQueue>();
        AddPacks(*queue, {Song(song, server.Add({{"config.txt", std::string(3000, char('a' + song))}}).url)});
        queue->OnQueueComplete.Add([this](int) { end = "complete"; });
        queue->OnQueueQuit.Add([this](int, const std::string& error) { end = error; });
        queue->Start();
        for (double t = 0; t < 120 && end.empty(); t += 0.05) {
            PlayFor(0.05);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));  // so that the given clock doesn't outrun the network
        }
        return end;
    };
    server.stalls = 100;
    EXPECT_EQ(fetch(1), "网络不好，请联系家长。");
    server.stalls = 0;
    server.pauseAfter = 250;
    server.requests = 0;
    EXPECT_EQ(fetch(2), "complete");
    // At 250 bytes a time, 3000 bytes take 12 requests. The fetch still completes, so a try that
    // brought data doesn't count towards giving up.
    EXPECT_GT(server.requests, 11);
}

TEST_F(Downloads, AZipThatIsNotWhatItsNameSaysIsRefused) {
    // The name doesn't match the content, so the finished download is refused, and the check below
    // shows that it is deleted as well.
    auto pack = Song(1, server.Add({{"config.txt", "x"}}, "lk-other.zip").url);
    EXPECT_EQ(PrepareAndWait(pack), "文件完整性效验失败，资源_1");
    EXPECT_EQ(Leftovers(), std::vector<std::string>());
    // An address ending in ".." yields no path to save to, and is reported like an empty address.
    EXPECT_EQ(PrepareAndWait(Song(1, "http://packs/..")), "下载地址为空");
}

TEST_F(Downloads, AFullDiskIsToldEvenWhereAPackMayBeMissing) {
    auto pack = Song(1, server.Add({{"config.txt", std::string(5'000'000, 'x')}}).url);
    ASSERT_TRUE(MakeFolders(SongResService::getInstance().GetModulePath()));
    // On Linux every write to /dev/full fails for lack of space, so the disk seems full as soon as
    // data arrives. The link needs its folder, which is why that is made first.
    std::filesystem::create_symlink("/dev/full", pack.zip + ".temp");
    auto queue = Make<LevelQueue>();
    // With true, a pack may be missing and the queue would normally go on without it. A full disk
    // has to stop it all the same.
    queue->AddItem(Make<DownloadQueueItem>(pack, true));
    queue->OnQueueQuit.Add([this](LevelQueue&, MsgEventArgs e) { end = e.Msg; });
    queue->Start();
    PlayFor(1);
    EXPECT_EQ(end, "下载失败，存储空间不足，请先释放存储空间！");
    EXPECT_EQ(Leftovers(), std::vector{pack->LevelFile.substr(pack->LevelFile.rfind('/') + 1) + ".temp"});
}

TEST_F(Downloads, AnOldVersionStaysUntilTheNewOneIsThere) {
    EXPECT_EQ(PrepareAndWait(Song(1, server.Add({{"config.txt", "old"}, {"gone.txt", ""}}).url)), "complete");
    auto pack = Song(1, server.Add({{"config.txt", "new"}}).url, "2.0");
    EXPECT_TRUE(pack->UpdateLevel);
    // The update fails, but the old files stay in place, as the checks below show.
    server.status = 500;
    EXPECT_NE(PrepareAndWait(pack), "complete");
    Network::SetReachability(Reach::None);
    // Without a network the batch queue completes with the outdated pack, so the map can still be
    // opened.
    auto map = Make<BatchDownloadQueue>();
    AddPacks(*map, {pack});
    map->OnQueueComplete.Add([this](int) { end = "opens"; });
    map->Start();
    PlayFor(1);
    EXPECT_EQ(end, "opens");
    Network::SetReachability(Reach::Local);
    EXPECT_EQ(Song1("config.txt"), "old");
    EXPECT_EQ(PrepareAndWait(pack), "complete");
    // The file gone.txt was only in the old version. Its absence shows that the folder is replaced
    // as a whole and not merged.
    EXPECT_EQ(Song1("config.txt") + Song1("gone.txt"), "newnone");
    EXPECT_EQ(pack->LocalVersion, "2.0");

    auto ahead = Make<BatchDownloadQueue>();
    // With unpacks off, version 3.0 is only downloaded, and 2.0 stays in use until someone opens
    // the song.
    AddPacks(*ahead, {pack = Song(1, server.Add({{"config.txt", "newer"}}).url, "3.0")}, {.unpacks = false});
    ahead->Start();
    PlayFor(1);
    ASSERT_TRUE(pack->IsDownloaded() && WriteFile(pack.zip, "damaged since"));
    // The damaged zip of 3.0 is noticed on opening. This run still completes with the files of
    // 2.0, and the next one fetches 3.0 again.
    EXPECT_EQ(PrepareAndWait(pack) + Song1("config.txt"), "completenew");
    EXPECT_EQ(PrepareAndWait(pack) + Song1("config.txt"), "completenewer");
}

TEST_F(Downloads, ANewVersionThatTurnsUpMeanwhileIsNotTakenForTheOldOne) {
    auto queue = Prepare(Song(1, server.Add({{"config.txt", "old" + std::string(5'000'000, ' ')}}).url));
    // One step starts the transfer of the old version. The long padding keeps it from being
    // finished when the catalogue entry changes below.
    World::StepBeforeDrawing(kStepSeconds);
    auto pack = Song(1, server.Add({{"config.txt", "new"}}).url, "2.0");
    PlayFor(1);
    // The entry now describes 2.0, so the end of the older transfer must not mark it as
    // downloaded.
    EXPECT_FALSE(pack->IsDownloaded());
    EXPECT_EQ(PrepareAndWait(pack), "complete");
    EXPECT_EQ(Song1("config.txt"), "new");
    EXPECT_EQ(pack->LocalVersion, "2.0");
}

TEST_F(Downloads, AZipCountsOnlyWhileItIsThere) {
    auto zip = server.Add({{"config.txt", "beat"}}).url, other = server.Add({{"config.txt", "new"}}).url;
    auto prepare = [this](std::vector<Pack> packs) {
        end.clear();
        auto queue = Make<BatchDownloadQueue>();
        AddPacks(*queue, packs);
        queue->OnQueueComplete.Add([this](int) { end = "complete"; });
        queue->OnQueueQuit.Add([this](int, const std::string& error) { end = error; });
        queue->Start();
        PlayFor(1);
        return end;
    };
    // Both songs share one zip. It is fetched once, has to last until both are unpacked, and is
    // then deleted.
    EXPECT_EQ(prepare({Song(1, zip), Song(2, zip)}), "complete") << "two of the same content";
    EXPECT_EQ(server.requests, 1);
    EXPECT_EQ(Leftovers(), std::vector<std::string>());

    auto ahead = Make<BatchDownloadQueue>();
    AddPacks(*ahead, {Song(3, zip)}, {.unpacks = false});
    ahead->Start();
    PlayFor(1);
    // Registering the same address again keeps the downloaded state.
    EXPECT_TRUE(Song(3, zip)->IsDownloaded());
    // The version is the same, but the address names a zip that isn't on the device. Trusting the
    // state of the entry alone would leave nothing to unpack.
    EXPECT_EQ(prepare({Song(3, other)}), "complete") << "another file of the same version";
}

TEST_F(Downloads, GoOnQuietlyWhenTheChildHasLeft) {
    auto pack = Song(1, server.Add({{"config.txt", std::string(5'000'000, 'x')}}).url);
    auto queue = Prepare(pack);
    while (screen.shown.empty() && queue->IsRuning) World::StepBeforeDrawing(0);
    // The scene goes once the download message has appeared, while the queue is still at work.
    World::UnloadScene();
    // Cleared so that the check below sees only what is shown after leaving.
    screen.shown.clear();
    PlayFor(1);
    EXPECT_TRUE(pack->IsReady());
    EXPECT_EQ(screen.shown, "");
    EXPECT_EQ(end, "running") << "nobody is told, so that nothing opens";
}

TEST_F(Downloads, ALevelThatLacksAFileIsFetchedAnew) {
    // The zip is intact but has no config.txt, so only the last step of the queue fails. It
    // withdraws the downloaded state, which makes the second run fetch again.
    auto pack = Song(1, server.Add({{"other.txt", "x"}}).url);
    EXPECT_EQ(PrepareAndWait(pack), "未找到关卡资源，点击后重新下载");
    EXPECT_FALSE(pack->IsDownloaded());
    PrepareAndWait(pack);
    EXPECT_EQ(server.requests, 2);
}

TEST_F(Downloads, WhatWasLostOrCutShortSinceIsFetchedAnew) {
    auto served = server.Add({{"config.txt", "beat"}, {"film/lesson.mp4", std::string(50'000, 'x')}});
    auto folder = SongResService::getInstance().GetItemPath(1);
    // In order: no damage, the film deleted, the film cut to three bytes, the whole folder
    // deleted, config.txt replaced by a longer text, and config.txt rewritten by a script.
    std::function<void()> damages[] = {[] {}, [&] { ASSERT_TRUE(DeleteTree(folder + "film/lesson.mp4")); },
                                       [&] { ASSERT_TRUE(WriteFile(folder + "film/lesson.mp4", "xxx")); }, [&] { ASSERT_TRUE(DeleteTree(folder)); },
                                       [&] { ASSERT_TRUE(WriteFile(folder + "config.txt", "the child's own, and longer")); },
                                       [&] { ASSERT_TRUE(Make<ScriptDomain>()->Load("FileUtil.WriteToFile('7', '" + folder + "config.txt', true)", "game")); }};
    int requests = 1;
    EXPECT_EQ(PrepareAndWait(Song(1, served.url)), "complete");
    for (auto& damage : damages) {
        damage();
        Restart();
        EXPECT_EQ(PrepareAndWait(SongResService::getInstance().GetPack(1)), "complete");
        EXPECT_EQ(Song1("film/lesson.mp4").size(), 50'000u);
        // The first and the last two cases need no new download: a file may grow, and a script may
        // write a shorter one through FileUtil. The other three cost one request each, so the
        // count runs 1, 2, 3, 4, 4, 4.
        bool isHarmless = &damage == std::begin(damages) || &damage >= std::end(damages) - 2;
        EXPECT_EQ(server.requests, requests += !isHarmless) << &damage - damages;
    }
}

TEST_F(Downloads, TwoWhoWantTheSamePackShareOneTransfer) {
    auto pack = Song(1, server.Add({{"config.txt", std::string(5'000'000, 'x')}}).url);
    auto first = Prepare(pack), second = Prepare(pack);
    World::StepBeforeDrawing(kStepSeconds);
    // Stopping one queue must not cancel the transfer that the other still waits for, which is why
    // the second completes below.
    first->Stop();
    EXPECT_EQ(end, "stopped");
    PlayFor(1);
    EXPECT_EQ(end, "complete");
}

TEST_F(Downloads, OverMobileDataAskTheParentOnceADay) {
    auto key = CourseOf(AppType::English).Key(UserDefaultKey::DownloadCheckByParent);
    // At 1, this setting makes the queue ask at the parental gate before it uses mobile data.
    Preferences::SetInt(key, 1);
    Network::SetReachability(Reach::Mobile);
    screen.passes = false;
    auto pack = Song(1, server.Add({{"config.txt", "x"}}).url);
    EXPECT_EQ(PrepareAndWait(pack), "4G使用未通过家长验证");
    screen.passes = true;
    EXPECT_EQ(PrepareAndWait(pack), "complete");
    // Emptied so that the check after the next song proves that a consent given once also covers
    // another pack.
    screen.gate.clear();
    EXPECT_EQ(PrepareAndWait(Song(2, server.Add({{"config.txt", "y"}}).url)), "complete");
    EXPECT_EQ(screen.gate, "");
    // Despite its name, a value of 1 here forbids downloads over mobile data, and no parent is
    // asked.
    Preferences::SetInt(CourseOf(AppType::English).Key(UserDefaultKey::Allow4GDownload), 1);
    EXPECT_EQ(PrepareAndWait(Song(3, server.Add({{"config.txt", "z"}}).url)), "当前设置为4G网络环境下，不允许下载！");
    Network::SetReachability(Reach::None);
    EXPECT_EQ(PrepareAndWait(Song(3, server.Add({{"config.txt", "z"}}).url)), "网络不好，请联系家长。");
}

}  // namespace
