/*
 * Runs the app without a player and prints how long its scenes take to open, what frames cost
 * while lists scroll, and how much memory the dictionary adds. The main function fetches the lists
 * first, then calls one function for each measurement. They share one running app, its current
 * course and its stored progress, so their order matters: some overwrite what earlier ones saved,
 * and the last shuts the world down.
 */
#include <unistd.h>

#include <fstream>

#include "account/login_supplies.h"
#include "benchmarked_app.h"
#include "content/level_catalogues.h"
#include "courses/level/level_scene_helper.h"
#include "engine/gfx/painter.h"
#include "engine/ui/button.h"
#include "engine/ui/scroll_view.h"
#include "progress/characters/chinese_dictionary_service.h"
#include "progress/characters/chinese_skip_service.h"
#include "progress/stores/study_progress_service.h"

// How long a child waits for the literacy map and for the dictionary, and what a frame costs while all characters scroll past.

namespace {

void ScrollThrough(Ref<ScrollView> view) {
    constexpr int kFrames = 600;
    double all = 0, slowest = 0;
    for (int i = 0; i < kFrames; ++i) {
        float part = float(i) / kFrames;
        // A vertical list starts at 1 and moves towards 0, a horizontal one the other way. The
        // direction that the view doesn't scroll in stays at 0.
        view->SetPosition({view->horizontal ? part : 0, view->vertical ? 1 - part : 0});
        double frame = MillisecondsOfFrame();
        all += frame;
        slowest = std::max(slowest, frame);
    }
    std::printf("frame while it scrolls         %6.2f ms, %.1f at worst\n", all / kFrames, slowest);
}

// The requests run one after another. Their results are dropped, so a failure that is only
// returned doesn't show here.
Task<> FetchLists() {
    (void)co_await CacheTimeService::Of(AppType::Chinese).RequestCacheTime();
    (void)co_await LevelResService::getInstance().RequestResList();
    (void)co_await HubLists::levels.refresh(true);
    (void)co_await CharacterKnowledge::updateCharacters();
}

// Marks characters as learned and skipped, as for a child who is far ahead in the course.
void LearnManyCharacters() {
    constexpr int kLearned = 1000, kSkipped = 500;
    std::vector<ChineseDictionaryUserInfo> learned;
    std::vector<std::string> skipped;
    for (int word = 1; word <= kLearned; ++word) learned.push_back(ChineseDictionaryUserInfo::AllDone(word, 0));
    // Skips the even numbers from 2 to 1000, all of which are also among the learned ones.
    for (int word = 1; word <= kSkipped; ++word) skipped.push_back(std::to_string(2 * word));
    ChineseDictionaryService::getInstance().UpdateStatus(learned);
    ChineseSkipService::getInstance().SaveStringConfig(Join(skipped, ","));
}

// The program's own memory. The pages of the font's file belong to the system, which takes them back when it needs them.
double Megabytes() {
    std::ifstream file("/proc/self/statm");
    long all = 0, resident = 0, ofFiles = 0;
    // The file counts in pages: the whole size, the resident part, and the part of that which is
    // shared or backed by files. With 5000 resident pages, 2000 of them of files, and pages of
    // 4096 bytes, the result is 3000 * 4096 / 1e6 = 12.3 MB. If the file can't be read, it is 0.
    file >> all >> resident >> ofFiles;
    return double(resident - ofFiles) * double(sysconf(_SC_PAGESIZE)) / 1e6;
}

void MeasureDictionary() {
    LearnManyCharacters();
    std::printf("dictionary                     %6.0f ms\n", MillisecondsToOpen("ChineseDictionaryScene"));
    // Leaves the dictionary, so that the next line measures opening it again.
    MillisecondsToOpen("ComingSoonScene");
    std::printf("dictionary again               %6.0f ms\n", MillisecondsToOpen("ChineseDictionaryScene"));
    // Lets the scene settle before the first reading of memory, so that the difference comes from
    // the scrolling.
    for (int i = 0; i < 60; ++i) PlayStep(kStepSeconds);
    double before = Megabytes();
    Ref tabs = Find("Grid/Tabs");
    Ref<ScrollView> grid = Find("Grid/Panel")->Get<ScrollView>();
    for (auto* tab : tabs->Children()) {
        tab->Get<Button>()->Click();
        ScrollThrough(grid);
    }
    std::printf("all characters seen            %+6.1f MB\n", Megabytes() - before);
}

// Counts from when the old scene is covered.
void MeasureModule() {
    LevelSceneHelper::LevelId = 1;
    LevelSceneHelper::LoadRecognizeScene();
    auto waitFor = [](const char* scene) {
        // Gives up after 1000 steps, so a scene that never comes can't hang the run.
        for (int i = 0; i < 1000 && ActiveSceneName() != scene; ++i) ShowStep();
    };
    waitFor("TransitionScene");
    auto start = Clock::now();
    waitFor("recognizescene");
    std::printf("module, from covered to shown  %6.0f ms\n", Milliseconds(start));
    // Nothing can be shown after this, so this measurement has to be the last.
    World::Shutdown();
}

// Asks the store what the map and each cell of the dictionary ask.
void MeasureStore() {
    std::vector<StudyProgressInfo> all;
    // Levels 1 to 1199 have Game set, and the rest are stored without it.
    for (int level = 1; level <= LiteracyProgressRow::levels; ++level) all.push_back({.LevelId = level, .Game = level < 1200});
    StudyProgressService::getInstance().SetList(all);
    std::vector<std::string> skipped;
    for (int word = 1; word <= 1000; ++word) skipped.push_back(std::to_string(word));
    ChineseSkipService::getInstance().SaveStringConfig(Join(skipped, ","));
    // Drops the instance that has just been filled, so that the time below includes setting up the
    // store again.
    StudyProgressService::DestoryInstance();
    auto start = Clock::now();
    auto& store = StudyProgressService::getInstance();
    auto count = store.GetList().size();
    std::printf("store of %4zu levels, read     %6.2f ms\n", count, Milliseconds(start));
    start = Clock::now();
    for (int i = 0; i < 100; ++i) (void)store.StudyingLevel();
    std::printf("next level, 100 times          %6.2f ms\n", Milliseconds(start));
}

void MeasureMathMap() {
    currentAppType = AppType::Math;
    // This first opening isn't printed. It only starts the loading of the lists, so the printed
    // time is for a map that has them.
    MillisecondsToOpen("MathMainScene");
    for (int i = 0; i < 120; ++i) PlayStep(kStepSeconds);  // meanwhile its lists arrive
    MillisecondsToOpen("ComingSoonScene");
    std::printf("maths map                      %6.0f ms\n", MillisecondsToOpen("MathMainScene"));
    for (int i = 0; i < 120; ++i) PlayStep(kStepSeconds);
    ScrollThrough(Find("CanvasLevel/Scroll View")->Get<ScrollView>());
}

// Opens the Pinyin course's main screen, through the scene that clears up before it.
void MeasurePinyinMap() {
    currentAppType = AppType::Spell;
    // Both rounds do the same; only the printed label differs, so the second shows what is gained
    // once things have been loaded.
    for (auto* text : {"Pinyin                         %6.0f ms\n", "Pinyin again                   %6.0f ms\n"}) {
        MillisecondsToOpen("ComingSoonScene");
        auto start = Clock::now();
        LoadScene("MainLoadingScene");
        for (int i = 0; i < 1000 && !ActiveSceneName().starts_with("SpellMainScene"); ++i) ShowStep();
        // One more step, so that the time includes a frame after the scene became active.
        ShowStep();
        std::printf(text, Milliseconds(start));
        for (int i = 0; i < 60; ++i) PlayStep(kStepSeconds);
    }
}

}  // namespace

int main() {
    BenchmarkedApp app("/tmp/map_benchmark");
    MillisecondsToOpen("ComingSoonScene");
    // The coroutine needs a component to run on, so an object is made to carry one. The steps
    // below give the requests time to finish before the map is timed.
    NewObject("Lists")->Add(*FindType("ComponentShake"))->Start(FetchLists());
    for (int i = 0; i < 60; ++i) PlayStep(kStepSeconds);
    std::printf("map, from request to picture   %6.0f ms\n", MillisecondsToOpen("MainScene"));
    MillisecondsToOpen("ComingSoonScene");
    std::printf("map again                      %6.0f ms\n", MillisecondsToOpen("MainScene"));
    for (int i = 0; i < 60; ++i) PlayStep(kStepSeconds);
    ScrollThrough(Find("Scroll View")->Get<ScrollView>());
    MeasureMathMap();
    MeasurePinyinMap();
    // The two measurements before this left another course selected.
    currentAppType = AppType::Chinese;
    MeasureDictionary();
    // Replaces the progress and the skipped characters, so it has to come after the dictionary was
    // measured with its own.
    MeasureStore();
    MeasureModule();
}
