#pragma once
#include "net/api_reply.h"
#include "progress/stats/daily_counts.h"

// Test results of the current English account on the servers. A failure has a text for people.
struct EvaluationCountSet {
    static Task<ApiModelListInfo<EvaluationCountList>> GetEvaluationList();
    static Task<Result<>> SyncApiCount(int scene_id, std::vector<int> receiptList);  // how often each item was scored
    // For each item, `result` is 1 if the answer was right, and `api` is how often it was scored.
    static Task<Result<>> Saveresult(int scene_id, std::vector<int> result, std::vector<int> api);
};

using listltemlnfonew = EvaluationCountList;

// Compares two counts: they are equal when they are for the same item.
struct duibinew {
    static bool Equals(const EvaluationCountList* a, const EvaluationCountList* b) { return a && b ? a->scene_id == b->scene_id && a->sn == b->sn : a == b; }
    static int GetHashCode(const EvaluationCountList* a) { return a ? a->scene_id : 0; }
};
