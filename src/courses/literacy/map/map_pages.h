#pragma once
#include "progress/level_lists.h"

// The layout of the literacy map: twelve pages in three stages, each page with 100 characters and their 20 tests. Serial
// numbers count the study levels from 0 and leave out the tests.
struct MapPages {
    static constexpr int kPages = 12, kItems = 100;

    static constexpr int First(int page) { return LevelListInfoService::kLevelsOfPage * page + 1; }
    static constexpr int Last(int page) { return LevelListInfoService::kLevelsOfPage * (page + 1); }
    static constexpr bool Has(int page, int levelId) { return levelId >= First(page) && levelId <= Last(page); }
    static constexpr int Of(int levelId) {  // the first page for anything that isn't a level
        return levelId < 1 || levelId > Last(kPages - 1) ? 0 : (levelId - 1) / LevelListInfoService::kLevelsOfPage;
    }
    struct StageRow {
        int first, pages;
    };
    static constexpr StageRow kStages[] = {{0, 2}, {2, 4}, {6, 6}};
    static constexpr int Stage(int page) { return page < kStages[1].first ? 1 : page < kStages[2].first ? 2 : 3; }  // from 1

    // Levels 1, 5 and 7 have the numbers 0, 4 and 5. A test has the number of the character before it.
    static constexpr int SerialNumber(int levelId) { return levelId - 1 - levelId / LevelListInfoService::kLevelsOfBlock; }
};

// Where a page's levels are: evenly spaced along a road that goes gently up and down, differently on each page.
struct ItemListData {
    static Vec3 Position(bool isPad, int page, int index);
    static constexpr float kFirst = -1360, kStep = 159.2f;
};
