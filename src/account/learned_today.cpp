/*
 * Stores the count together with its day, so that a count from another day reads as 0 without any
 * reset at midnight.
 */
#include "account/learned_today.h"

#include "base/preference_keys.h"
#include "engine/io/preferences.h"

namespace {

constexpr const char* kDay = "kUserDefaultsKey_LearnTodayDay";  // the day of the count

// Adding the zone offset first makes the number change at local midnight.
int Today() { return int((Time::Wall() + Time::ZoneOffset()) / (24 * 60 * 60)); }

}  // namespace

int LearnedToday() { return Preferences::GetInt(kDay) == Today() ? Preferences::GetInt(UserDefaultKey::LearnTodayCount) : 0; }

void SetLearnedToday(int characters) {
    Preferences::SetInt(UserDefaultKey::LearnTodayCount, characters);
    Preferences::SetInt(kDay, Today());
}
