/*
 * Filters the literacy levels by category and translates between levels and characters through an
 * index that is built on demand. At program start, it also hands the hub the functions that check,
 * refresh and delete the level and category lists.
 */
#include "progress/level_lists.h"

#include "account/login_supplies.h"
#include "base/url_hash.h"

std::vector<LevelListInfoService::Item> LevelListInfoService::GetListInfo(int categoryId) {
    std::vector<Item> found;
    for (auto& level : GetList())
        if (level->categoryId == categoryId) found.push_back(level);
    return found;
}

const LevelListInfoService::Index& LevelListInfoService::GetIndex() {
    // GetList comes before Version, since reading the stored list can change the version.
    auto& levels = GetList();
    // The index is rebuilt only after the list's version has changed, so repeated lookups don't
    // walk the whole list.
    if (index.version == Version()) return index;
    index = {Version(), {}, {}};
    for (auto& level : levels) {
        int64_t wordId = 0;
        // Rows outside levels 1 to 1439, or whose wordId isn't a number, stay out of the index;
        // lookups for them give 0.
        if (level->LevelId < 1 || level->LevelId > kLevels || !ParseNumber(level->wordId, wordId)) continue;
        // try_emplace keeps the first entry: if levels 3 and 9 name the same character,
        // LevelOfWord gives 3, while WordOfLevel still answers for both.
        index.levelOfWord.try_emplace(int(wordId), level->LevelId);
        index.wordOfLevel.try_emplace(level->LevelId, int(wordId));
    }
    return index;
}
int LevelListInfoService::LevelOfWord(int wordId) {
    auto& levels = GetIndex().levelOfWord;
    auto found = levels.find(wordId);
    return found != levels.end() ? found->second : 0;
}
int LevelListInfoService::WordOfLevel(int levelId) {
    auto& words = GetIndex().wordOfLevel;
    auto found = words.find(levelId);
    return found != words.end() ? found->second : 0;
}

std::string SceneCategorytService::GetFileName(const std::string& url) const { return std::to_string(UrlHash(url)) + ".png"; }

// ---------- The hub doesn't open without these

namespace {

// The lambda keeps only the pointer, so the path must live as long as the hook; string literals
// do.
template <class S, Stamp stamp> HubList Serve(const char* path) {
    return {[] { return !S::getInstance().GetList().empty(); },
            [path](bool always) { return S::getInstance().Refresh(stamp, path, always); },
            [] { S::getInstance().DeleteConfig(); }};
}
struct Installation {
    Installation() {
        HubLists::levels = Serve<LevelListInfoService, Stamp::Scene>("v1/scene-new/list");
        HubLists::sceneCategories = Serve<SceneCategorytService, Stamp::SceneCategory>("v1/scene-new/category");
    }
} installation;

}  // namespace
