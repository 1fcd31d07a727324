#pragma once
#include "engine/prelude.h"

// How a page lies while a finger pulls its lower right corner to the left. Points are those of the open book, whose middle is 0.
struct PageFold {
    Vec2 corner;    // where that corner is: as near to the finger as the paper allows
    Vec2 foot;      // where the fold meets the lower edge
    float lean;     // of the fold from the upright, in degrees
    float turned;   // how far the side that comes over is turned about the corner, in degrees
};
PageFold FoldPage(Vec2 finger, Vec2 book);
