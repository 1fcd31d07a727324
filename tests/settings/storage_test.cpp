/*
 * Tests the deletion of downloaded lessons, directly through the level service and through the
 * storage screens of the courses. A level is listed with AddToCatalogue, then PutOnDevice marks
 * those same records as downloaded and writes files for them, so the catalogue has to come first.
 * After a deletion StateOf tells whether records and files still agree. Failures are staged: a
 * file in the way of a folder, a full disk, a second program that is killed while it deletes.
 */
#include <fstream>
#include <numeric>

#include "../courses/with_packs.h"
#include "../content/pack_server.h"
#include "../engine/full_disk.h"
#include "../killed_program.h"
#include "content/level_catalogues.h"
#include "content/pack_queues.h"
#include "content/pack_steps.h"
#include "content/spell_catalogue.h"
#include "courses/books/english/english_books.h"
#include "progress/level_lists.h"
#include "progress/stores/study_progress_service.h"
#include "settings/panels.h"
#include "settings/storage/storage_screen.h"

namespace {

constexpr auto L = AppType::Chinese, P = AppType::Spell, E = AppType::English;
constexpr LevelResType kKinds[] = {LevelResType::Recognize, LevelResType::Study, LevelResType::Write};

LevelResService& Levels() { return LevelResService::getInstance(); }

// Enters three packs per level, one per kind. The id puts the kind behind the level, so kind 2 of
// level 7 becomes 72, and ids stay distinct while the kinds are below 10.
void AddToCatalogue(const std::vector<int>& levels) {
    std::vector<LevelResInfo> packs;
    for (int level : levels)
        for (auto kind : kKinds) {
            auto& pack = packs.emplace_back();
            pack.LevelId = level;
            pack.ResType = kind;
            pack.Version = "1.0";
            pack.ResId = std::to_string(level * 10 + int(kind));
            pack.LevelFile = "https://packs/" + pack.ResId + ".zip";
        }
    Levels().UpdateList(packs);
}

// Puts the level's packs on the device as if they had been downloaded and unpacked.
void PutOnDevice(int level) {
    for (auto kind : kKinds) {
        auto folder = Levels().GetKindPath(level, kind);
        (void)MakeFolders(folder);
        // The path is joined with the names as it stands, so it must end in a slash.
        for (auto* file : {"a", "b", "c"}) std::ofstream(folder + file) << "film";
        auto pack = Levels().GetResInfo(level, kind);
        pack->DownloadStatus = DownloadStatus::DownloadComplete;
        pack->IsUnZiped = true;
        pack->LocalVersion = "1.0";
    }
}

// "whole", "gone", or "broken": a record that promises what isn't there.
std::string StateOf(int level) {
    // Collects the distinct states of the three kinds. A single one means that they agree;
    // otherwise a broken kind decides, and whole mixed with gone gives "some", which equals
    // neither.
    std::set<std::string> states;
    for (auto kind : kKinds) {
        auto folder = Levels().GetKindPath(level, kind);
        auto files = ListFiles(folder).size();
        auto record = Levels().GetPack(level, kind).record;
        // The record is asked first: if it isn't ready, the kind counts as gone whatever files
        // remain. Ready with two files of three is broken.
        states.insert(!record->IsReady() ? "gone" : files == 3 ? "whole" : "broken");
    }
    return states.size() == 1 ? *states.begin() : states.contains("broken") ? "broken" : "some";
}

// Adds a window and the way to a course's storage screen to Family.
class Storage : public Family {
protected:
    void SetUp() override {
        if (!Window::IsOpen()) Window::Open({.visible = false});
        Family::SetUp();
    }

    // The storage screen, as the settings of that course open it.
    static StorageScreen& OpenScreen(AppType course) {
        // Indexed by the number of the course, so the order has to follow AppType, and a course
        // numbered 4 or higher has no entry.
        constexpr const char* kScreens[] = {"Prefabs/Setting/cacheManager", "Prefabs/Main/PanelCache", "EnglishPrefabs/Setting/cacheManager",
                                            "MathPrefabs/Setting/cacheManager"};
        currentAppType = course;
        Open("SettingPanels");
        auto& screen = *Spawn(kScreens[size_t(course)], Find("CanvasPopup"))->Need<StorageScreen>();
        PlayFor(0.5);
        return screen;
    }
    static void Confirm() {
        PlayStoryStep("tap btnConfirm");
        PlayFor(1);
    }
};

TEST_F(Storage, DeletesAllOfALessonAndNothingOfTheOthers) {
    AddToCatalogue({1, 7, 8});
    PutOnDevice(7);
    PutOnDevice(8);
    auto zip = Levels().GetPack(7, LevelResType::Study).zip;
    for (auto* half : {"", ".temp"}) ASSERT_TRUE(WriteFile(zip + half, "zip"));
    EXPECT_TRUE(Get(Levels().Delete(7)));
    // The first pass looks at the running program, the second at what it reads back after a
    // restart, so a deletion that was never saved would show.
    for (int run : {1, 2}) {
        EXPECT_EQ(StateOf(7), "gone") << run;
        EXPECT_EQ(StateOf(8), "whole") << run;
        EXPECT_TRUE(Levels().GetResInfo(1, LevelResType::Study)->IsReady()) << "it came with the program";
        RestartProgram();
    }
    EXPECT_EQ(ListFolders(Levels().GetModulePath()), (std::vector<std::string>{"Config", "Item8"}));
    EXPECT_EQ(ListFiles(Levels().GetModulePath()), std::vector<std::string>());
    EXPECT_EQ(Levels().ItemsHere(), std::set{8});
}

TEST_F(Storage, WhatIsBeingFetchedDoesNotComeBack) {
    PackServer server;
    // At 0.0 the fetch has been started but hardly a frame has passed; the later moments catch it
    // wherever it has got by then.
    for (double moment : {0.0, 0.02, 0.05, 0.1, 0.3}) {
        SCOPED_TRACE(moment);
        BuyPhone();
        AddToCatalogue({7});
        auto pack = Levels().GetPack(7, LevelResType::Study);
        std::vector<PackServer::File> files;
        for (int i = 0; i < 200; ++i) files.push_back({std::to_string(i), std::string(20'000, char('a' + i % 20))});
        pack->LevelFile = server.Add(files).url;
        pack = Levels().GetPack(7, LevelResType::Study);
        auto queue = Make<BatchDownloadQueue>();
        AddPacks(*queue, {pack});
        queue->Start();
        for (auto end = std::chrono::steady_clock::now() + std::chrono::duration<double>(moment); std::chrono::steady_clock::now() < end;) Step();
        EXPECT_TRUE(Get(Levels().Delete(PackFolders::kEveryItem)));
        PlayFor(15);  // longer than a fetch waits before it tries again
        EXPECT_FALSE(FolderExists(pack.folder));
        EXPECT_FALSE(pack->IsDownloaded() || pack->IsUnZiped);
        EXPECT_EQ(ListFiles(Levels().GetModulePath()), std::vector<std::string>());
    }
}

TEST_F(Storage, ALessonThatCannotBeDeletedStaysWholeAndParentsAreTold) {
    AddToCatalogue({7});
    PutOnDevice(7);
    std::filesystem::remove_all(folder + "/unpacking");
    // A plain file bearing the folder's name makes creating folders beneath it fail, and the
    // deletion with it. Unlike withdrawn permissions this also works when the tests run as root.
    ASSERT_TRUE(WriteFile(folder + "/unpacking", "no room for folders"));
    auto& screen = OpenScreen(L);
    screen.OnClearAllCache();
    Confirm();
    EXPECT_TRUE(Shows("有些课程现在删不掉，请重新打开程序后再试。"));
    EXPECT_EQ(StateOf(7), "whole");
    PlayStoryStep("tap PanelMessageBg/btnCancel");
    PlayStoryStep("expect btnDelete");

    std::filesystem::remove(folder + "/unpacking");
    PlayStoryStep("tap btnDelete");
    Confirm();
    EXPECT_TRUE(Shows("删除成功"));
    EXPECT_EQ(StateOf(7), "gone");
}

// The disk is so full that not even the new list can be saved.
TEST_F(Storage, AFullDiskHasRoomAgain) {
    AddToCatalogue({7});
    PutOnDevice(7);
    // Saved beforehand so that the list on the disk still promises the lesson when no new one can
    // be written.
    Levels().SaveConfig();
    {
        FullDisk full;
        // Delete reports failure because of the list, yet the lesson's folder has to be gone
        // afterwards.
        EXPECT_FALSE(Get(Levels().Delete(7)));
    }
    EXPECT_FALSE(FolderExists(Levels().GetItemPath(7)));
    World::Shutdown();  // as if it had been killed
    EXPECT_EQ(StateOf(7), "gone");
}

TEST_F(Storage, ALessonWithoutItsFilesComesDownAgain) {
    AddToCatalogue({7});
    PutOnDevice(7);
    // The files vanish behind the program's back and nothing is restarted, so the record must be
    // corrected when it is asked for.
    std::filesystem::remove_all(Levels().GetItemPath(7));
    EXPECT_EQ(StateOf(7), "gone");
}

TEST_F(Storage, DeletingAllTakesLevelsAndTheTankButNeitherTestsNorProgress) {
    AddToCatalogue({7});
    PutOnDevice(7);
    StudyProgressService::getInstance().UpdateProgressForLevel(7, StudyType::Game, 1);
    const std::vector<std::string> goes{"Levels/Item7", "NewGenericRes/Item2", "SingleModule/Item1", "Fish", "Decorate", "Tank", "Config/TankRes.txt"},
        stays{"Levels/Config/Res.txt", "Exam/Item4"};
    for (auto& names : {goes, stays})
        for (auto& name : names) (void)(name.ends_with(".txt") ? WriteFile(folder + "/" + name, "[]") : MakeFolders(folder + "/" + name));
    OpenScreen(L);
    Ref dialog = Spawn("Prefabs/Setting/CacheCleanDialog", Find("CanvasPopup"))->Need<CacheCleanDialog>();
    dialog->OnClearAllCache();
    Confirm();
    EXPECT_TRUE(Shows("删除成功"));
    for (auto& name : goes) EXPECT_FALSE(std::filesystem::exists(folder + "/" + name)) << name;
    for (auto& name : stays) EXPECT_TRUE(std::filesystem::exists(folder + "/" + name)) << name;
    EXPECT_TRUE(StudyProgressService::getInstance().CompleteGame(7));
}

// Each tab leaves a folder alone that its catalogue doesn't know.
TEST_F(Storage, EveryTabDeletesWhatIsThere) {
    for (auto& tab : StorageTab::All()) {
        SCOPED_TRACE(CourseOf(tab.course).folder + tab.name);
        auto& packs = tab.catalogues[0]();
        int item = tab.kind == StorageTab::Tank ? 1 : 7;
        auto lesson = tab.course == P ? LevelResListServiceSpell::getInstance().GetResourceDir(item, LevelResTypeSpell::Exam) : packs.GetItemPath(item);
        auto madeByChild = packs.GetModulePath() + "CategoryPic/7";  // its finished paintings lie beside the packs
        ASSERT_TRUE(MakeFolders(madeByChild));
        for (bool all : {false, true}) {
            if (all && tab.kind == StorageTab::Tank) continue;
            ASSERT_TRUE(MakeFolders(lesson));
            auto& screen = OpenScreen(tab.course);
            screen.OpenTab(tab.name);
            PlayFor(0.1);
            EXPECT_EQ(tab.ItemsHere(), std::set{item});
            PlayStoryStep(all ? "tap btnClearAll" : "tap btnDelete");
            PlayStoryStep("tap btnCancel2");
            PlayFor(0.5);
            EXPECT_TRUE(FolderExists(lesson)) << "nobody has confirmed";
            PlayStoryStep(all ? "tap btnClearAll" : "tap btnDelete");
            Confirm();
            EXPECT_TRUE(Shows("删除成功"));
            EXPECT_FALSE(FolderExists(lesson));
            EXPECT_TRUE(FolderExists(madeByChild));
            EXPECT_EQ(tab.ItemsHere(), std::set<int>());
            // Takes the message away so that the next round can't mistake it for its own.
            SettingsHost().HideMsg();
        }
    }
}

TEST_F(Storage, RowsBelongToTheirItemsWhateverTheListsSay) {
    std::vector<LevelListInfo> levels;
    // 7 comes twice but may have one row, and 1, 0, -3 and 12 get none. Level 8 isn't listed here
    // but is put on the device below, so its row has a number and no name.
    for (int id : {1, 9, 7, 7, 0, -3, 12, 13}) {
        auto& level = levels.emplace_back();
        level.LevelId = id;
        level.name = "字";
    }
    LevelListInfoService::getInstance().SetList(levels);
    std::vector<EnglishBookInfo> books;
    // The ids run from 50 to 351 and the places from 1 to 302, so mixing them up would show. Place
    // 12, for instance, belongs to book 61.
    for (int i = 0; i < 302; ++i) books.push_back({"Bus", "", i + 50});
    EnglishBookListService::getInstance().SetList(books);
    AddToCatalogue({8});
    PutOnDevice(8);

    auto rowsOf = [](AppType course, const std::string& name) {
        for (auto* tab : StorageTab::Of(course)) if (tab->name == name) return tab->Rows();
        return std::vector<StorageTab::Item>();
    };
    std::map<int, std::string> shown;
    for (auto& row : rowsOf(L, "anim")) EXPECT_TRUE(shown.emplace(row.id, row.name).second);
    EXPECT_EQ(shown, (std::map<int, std::string>{{7, "第7关   字"}, {8, "第8关"}, {9, "第9关   字"}, {13, "第13关   字"}}));
    auto shelf = rowsOf(E, "paint");
    // Place 300 is still written in Chinese numerals, 301 in digits.
    for (auto& [place, number] : std::map<int, std::string>{{1, "一"}, {10, "十"}, {12, "十二"}, {20, "二十"}, {101, "一百零一"}, {110, "一百一十"}, {300, "三百"}, {301, "301"}})
        EXPECT_EQ(shelf.at(size_t(place) - 1).name, "第" + number + "关   Bus");
    EXPECT_EQ(shelf[0].id, 50);
}

// ---------- Killed

// The program that gets killed. Only the test below starts it.
TEST(KilledDeletion, DISABLED_Deletes) {
    // Works in the folder of the test that starts it, so KILLED_FOLDER must be set. The DISABLED_
    // prefix keeps an ordinary test run from executing this.
    Folders::SetPersistent(std::getenv("KILLED_FOLDER"));
    LoadAppConstants();
    auto deletion = Levels().Delete(PackFolders::kEveryItem);
    auto owner = Make<BatchDownloadQueue>();
    // The task is passed as a parameter because parameters live in the coroutine's frame; a
    // captured one would die with the temporary lambda.
    StartTask(*owner, [](Task<Result<>> task) -> Task<> { (void)co_await std::move(task); }(std::move(deletion)));
    PlayFor(10);
}

TEST_F(Storage, KilledMeanwhileItLeavesEveryLessonWholeOrGone) {
    std::vector<int> levels(100);
    std::iota(levels.begin(), levels.end(), 7);
    std::set<std::string> seen;
    for (int kill = 0; kill < 8; ++kill) {
        BuyPhone();
        AddToCatalogue(levels);
        for (int level : levels) PutOnDevice(level);
        Levels().SaveConfig();
        World::Shutdown();
        {
            KilledProgram program("KilledDeletion*", {{"KILLED_FOLDER", folder}});
            // Before the deletion there are 101 folders, 100 lessons and Config. The first lesson
            // to leave brings them down to 100, which counts as begun.
            auto isBegun = [&] { return ListFolders(folder + "/Levels").size() <= levels.size(); };
            for (int i = 0; i < 5000 && !isBegun(); ++i) usleep(1000);
            // Each round waits 1.5 ms longer than the one before, from 0 to 10.5 ms, so that the
            // deletion is cut off at different places.
            usleep(useconds_t(kill) * 1500);
        }
        RestartProgram();
        for (int level : levels) {
            auto state = StateOf(level);
            ASSERT_TRUE(state == "whole" || state == "gone") << level << " is " << state;
            seen.insert(state);
        }
    }
    // If no lesson was gone in any round, the kills came too early and the test would have proved
    // nothing.
    EXPECT_TRUE(seen.contains("gone"));
}

}  // namespace
