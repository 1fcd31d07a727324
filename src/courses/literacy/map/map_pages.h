#pragma once
#include "progress/level_lists.h"

// How the levels lie on the literacy map: twelve pages, each with 100 characters and the 20 tests of them, in three
// stages. Study levels count from 0 here, without the tests between them.
struct MapPages {
    static constexpr int kPages = 12, kItems = 100;

    static constexpr int First(int page) { return LevelListInfoService::kLevelsOfPage * page + 1; }
    static constexpr int Last(int page) { return LevelListInfoService::kLevelsOfPage * (page + 1); }
    static constexpr bool Has(int page, int levelId) { return levelId >= First(page) && levelId <= Last(page); }
    static constexpr int Of(int levelId) {  // of what isn't a level: the first page
        return levelId < 1 || levelId > Last(kPages - 1) ? 0 : (levelId - 1) / LevelListInfoService::kLevelsOfPage;
    }
    struct StageRow {
        int first, pages;
    };
    static constexpr StageRow kStages[] = {{0, 2}, {2, 4}, {6, 6}};
    static constexpr int Stage(int page) { return page < kStages[1].first ? 1 : page < kStages[2].first ? 2 : 3; }  // from 1

    // Level 1 is 0, 5 is 4, 7 is 5. Of a test: the character before it.
    static constexpr int SerialNumber(int levelId) { return levelId - 1 - levelId / LevelListInfoService::kLevelsOfBlock; }
};

// Where a page's levels stand: in even steps along a road that goes gently up and down, on each page in a wave of its own.
struct ItemListData {
    static Vec3 Position(bool isPad, int page, int index);
    static constexpr float kFirst = -1360, kStep = 159.2f;
};
