#pragma once
#include "progress/stats/daily_counts.h"

// What the servers keep of the tests of the open English account.
struct EvaluationCountSet {
    // Of each item whether it was right, and how often it was scored. A failure has its text for people.
    static Task<Result<>> Saveresult(int scene_id, std::vector<int> result, std::vector<int> api);
};
