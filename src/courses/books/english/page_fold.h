#pragma once
#include "engine/prelude.h"

// How a page lies while a finger pulls its lower right corner to the left. Points are relative to the middle of the open book.
struct PageFold {
    Vec2 corner;    // where that corner is: as near to the finger as the paper allows
    Vec2 foot;      // where the fold meets the lower edge
    float lean;     // of the fold from the vertical, in degrees
    float turned;   // rotation of the page's back about the corner, in degrees
};
PageFold FoldPage(Vec2 finger, Vec2 book);
