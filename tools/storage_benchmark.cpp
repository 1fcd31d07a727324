// How long parents wait for the storage screens, and whether the picture freezes while the lessons of all levels are deleted.
#include <filesystem>
#include <fstream>
#include <thread>

#include "base/path_helper.h"
#include "benchmarked_app.h"
#include "content/level_catalogues.h"
#include "engine/scene/template.h"
#include "progress/level_lists.h"
#include "settings/panels.h"
#include "settings/storage/storage_screen.h"
#include "shell/game_manager.h"

namespace {

constexpr LevelResType kKinds[] = {LevelResType::Recognize, LevelResType::Study, LevelResType::Practise, LevelResType::Write};

// Fills the device with the whole literacy course, as after some years.
void FillDevice() {
    auto& catalogue = LevelResService::getInstance();
    std::vector<LevelListInfo> levels;
    std::vector<LevelResInfo> packs;
    for (int id = 1; id <= LevelListInfoService::kLevels; ++id) {
        // The reference is good only until the next emplace_back, which may move the whole vector.
        auto& level = levels.emplace_back();
        level.LevelId = id;
        level.name = "字";
        // An exam stays in the list of levels but gets no packs.
        if (LevelListInfoService::IsExam(id)) continue;
        for (auto kind : kKinds) {
            auto& pack = packs.emplace_back();
            pack.LevelId = id;
            pack.ResType = kind;
            pack.Version = "1.0";
            // The size already includes this pack, so the ids run from 1 without gaps, even where
            // exams are skipped.
            pack.ResId = std::to_string(packs.size());
            pack.LevelFile = "https://packs.mokala.example/packs/literacy/levels/" + pack.ResId + "/FjMQdAoSEc3RGJXuUvqcB7w4Tu5.zip";
        }
    }
    LevelListInfoService::getInstance().SetList(levels);
    catalogue.UpdateList(packs);
    // Goes through the catalogue's own entries rather than the local packs, since the marks set
    // below must be in what SaveConfig saves.
    for (auto& pack : catalogue.GetList()) {
        if (catalogue.IsBuiltIn(pack->LevelId)) continue;
        auto folder = catalogue.GetKindPath(pack->LevelId, pack->ResType);
        // Makes the pack's folder and the one inside it in one go; a file stream wouldn't create
        // them. The names are joined without a slash, so the path must end in one.
        std::filesystem::create_directories(folder + "resource_android");
        for (auto* file : {"dll", "resource_android/scene", "resource_android/picture.svg"}) std::ofstream(folder + file) << std::string(2000, '.');
        // The files alone don't mark a pack as present: its entry is also set to downloaded and
        // unzipped.
        pack->DownloadStatus = DownloadStatus::DownloadComplete;
        pack->IsUnZiped = true;
    }
    catalogue.SaveConfig();
}

void MeasureTabs() {
    // Indexed by the value of AppType, so the order here must follow that enum and not the loop
    // below.
    constexpr const char* kScreens[] = {"Prefabs/Setting/cacheManager", "Prefabs/Main/PanelCache", "EnglishPrefabs/Setting/cacheManager",
                                        "MathPrefabs/Setting/cacheManager"};
    for (auto course : {AppType::Spell, AppType::English, AppType::Math, AppType::Chinese}) {  // the last one stays open
        currentAppType = course;
        // Opens a new scene for each course before the clock starts; its own time is dropped.
        MillisecondsToOpen("SettingPanels");
        auto start = Clock::now();
        auto& screen = *Spawn(kScreens[size_t(course)], Find("CanvasPopup"))->Need<StorageScreen>();
        ShowStep();
        std::printf("storage of course %d, opened     %6.0f ms\n", int(course), Milliseconds(start));
        for (auto* tab : StorageTab::Of(course)) {
            start = Clock::now();
            screen.OpenTab(tab->name);
            ShowStep();
            std::printf("  tab %-24s%8.0f ms\n", tab->name, Milliseconds(start));
        }
    }
}

// Asks for the deletion, confirms it as a parent would and shows frames until the callback reports
// the end. It needs the packs from FillDevice.
void MeasureDeletion() {
    bool isDone = false;
    auto start = Clock::now();
    AskToDelete({StorageTab::Of(AppType::Chinese)[0]}, PackFolders::kEveryItem, [&] { isDone = true; });
    // The deletion waits for a parent's answer, so the box that is showing gets its confirming
    // click here; hidden ones are passed over.
    for (auto* box : GameManager::Instance()->object->GetAllBelow<MessageBoxBehaviour>())
        if (box->IsShowBox()) box->OnClickConfirm();
    double longest = 0;
    while (!isDone) {
        auto frame = Clock::now();
        longest = std::max(longest, MillisecondsOfFrame());
        // Keeps to 60 frames a second, as on a device. The total therefore includes these sleeps,
        // while the longest frame doesn't.
        std::this_thread::sleep_until(frame + std::chrono::microseconds(16667));
    }
    std::printf("4,800 packs deleted            %6.1f s, longest frame %.1f ms\n", Milliseconds(start) / 1000, longest);
}

}  // namespace

int main() {
    auto folder = std::filesystem::temp_directory_path() / "storage_benchmark";
    // Files left by a run that broke off would otherwise be counted in.
    std::filesystem::remove_all(folder);
    std::filesystem::create_directories(folder);
    {
        // The inner block ends the app before its folder is removed. Deletion comes last, since
        // the tabs are to be measured with all packs in place.
        BenchmarkedApp app(folder);
        SetLogLevel(LogKind::Exception);
        FillDevice();
        MeasureTabs();
        MeasureDeletion();
    }
    std::filesystem::remove_all(folder);
}
