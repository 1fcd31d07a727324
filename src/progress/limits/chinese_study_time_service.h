#pragma once
#include "content/service.h"

// How many new levels of the literacy course a child does in a day.
class ChineseStudyTimeService : public Service<ChineseStudyTimeService> {
public:
    void SetLastCompleteTime();  // one more new level was finished today
    int GetDayCompleteNum();
    void Forget();  // the course starts over
};
