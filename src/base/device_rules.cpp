/*
 * Turns a screen's proportions into yes-or-no answers by comparing a ratio with a fixed limit.
 */
#include "base/device_rules.h"

#include "engine/prelude.h"

double CutAspect(float aspect) {
    double cut = aspect;
    ParseNumber(NumberText(aspect).substr(0, 4), cut);
    return cut;
}

static float ShortOverLong(int width, int height) {
    // The 1 keeps a screen of 0 by 0 from dividing by zero: its ratio is 0.
    return float(std::min(width, height)) / float(std::max({width, height, 1}));
}

bool IsTabletByCutAspect(float aspect) { return CutAspect(aspect) < 1.77; }
bool IsTabletByRatio(int width, int height) { return ShortOverLong(width, height) > 0.68f; }
bool IsSpellTablet(int width, int height) { return ShortOverLong(width, height) >= 0.5625f; }
bool IsNarrowerThanWide(float aspect) { return aspect < 16.f / 9.f; }
