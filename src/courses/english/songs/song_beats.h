#pragma once
#include "engine/base/result.h"
#include "engine/prelude.h"

// When the left and the right hand have something to tap: seconds into a song's video, in ascending order.
struct SongBeats {
    std::vector<double> left, right;

    // The first line of a pack's config.txt: {"R":"0:12,0:13.5","L":"0:12.5"}.
    static Result<SongBeats> Read(std::string_view config);
};
