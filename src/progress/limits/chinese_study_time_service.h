#pragma once
#include "content/service.h"

// How much of the literacy course a child does in a day.
class ChineseStudyTimeService : public Service<ChineseStudyTimeService> {
public:
    void SetLastCompleteTime();  // one more new level was done today
    int GetDayCompleteNum();
    void Forget();  // the course begins anew
};
