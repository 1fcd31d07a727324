/*
 * Stores a day and a count as one text per user, and trusts the count only while the stored day is
 * today's.
 */
#include "progress/limits/chinese_study_time_service.h"

#include "account/membership.h"
#include "engine/io/preferences.h"
#include "progress/limits/study_limiter.h"

namespace {

// "117_4": four levels on the 117th day of the year.
std::string Key() { return "UserDefaultKey_CompleteDayAndNum_" + std::to_string(Membership::Instance().UserId()); }

}  // namespace

int ChineseStudyTimeService::GetDayCompleteNum() {
    auto parts = Split(Preferences::GetText(Key()), "_");
    int64_t day = 0, count = 0;
    // With "117_4" stored, day 118 reads 0, and the next finished level writes "118_1". An empty
    // text, as Forget leaves it, doesn't have two parts and also gives 0.
    bool isToday = parts.size() == 2 && ParseNumber(parts[0], day) && day == DayOfYear() && ParseNumber(parts[1], count);
    return isToday ? int(count) : 0;
}
void ChineseStudyTimeService::SetLastCompleteTime() {
    Preferences::SetText(Key(), std::to_string(DayOfYear()) + "_" + std::to_string(GetDayCompleteNum() + 1));
}
void ChineseStudyTimeService::Forget() { Preferences::SetText(Key(), ""); }
