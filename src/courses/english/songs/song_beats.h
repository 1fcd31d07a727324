#pragma once
#include "engine/base/result.h"
#include "engine/prelude.h"

// When the two hands have something to tap, in seconds of a song's video, in the order of time.
struct SongBeats {
    std::vector<double> left, right;

    // The first line of a pack's config.txt: {"R":"0:12,0:13.5","L":"0:12.5"}.
    static Result<SongBeats> Read(std::string_view config);
};
