/*
 * Computes the place of a level on its page from a table of heights that repeats every ten levels.
 */
#include "courses/literacy/map/map_pages.h"

namespace {

constexpr int kWave = 10;
struct Wave {
    float heights[kWave], last;
};
// For phones and for tablets: the wave of the first page, then three that take turns.
constexpr Wave kWaves[2][4] = {
    {{{-2, 7, 13, 12, 7, -3, -14, -14, -15, -14}, 4},
     {{-13, -15, -11, -7, -4, -6, -9, -14, -15, -19}, -10},
     {{-18, -12, -4, 5, 11, 12, 6, -3, -12, -19}, -17},
     {{-14, -6, 3, 9, 8, 1, -8, -16, -21, -20}, -15}},
    {{{0, 7, 13, 10, 3, -6, -15, -13, -15, -13}, 4},
     {{-16, -18, -16, -14, -10, -8, -10, -12, -16, -22}, -22},
     {{-21, -14, -5, 4, 10, 11, 5, -5, -14, -22}, -20},
     {{-17, -8, 1, 7, 6, -1, -10, -18, -24, -23}, -20}},
};

}  // namespace

Vec3 ItemListData::Position(bool isPad, int page, int index) {
    // Page 0 has a row of its own; pages 1, 2 and 3 use rows 1, 2 and 3, and page 4 starts again
    // with row 1.
    int row = page == 0 ? 0 : page >= MapPages::kPages ? 3 : (page - 1) % 3 + 1;
    auto& wave = kWaves[isPad][row];
    // Index 10 is at x = 232 and reuses the first height. Index 99 takes `last` instead of the
    // tenth height.
    return {kFirst + kStep * float(index), index == MapPages::kItems - 1 ? wave.last : wave.heights[index % kWave], 0};
}
