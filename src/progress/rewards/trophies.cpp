/*
 * Works out which medal a number of learned characters earns, and keeps one preference flag per
 * medal. Questions about medals are answered from these flags; setting one also sends a report in
 * the background, whose result is dropped. Two more flags note that the first silent award and the
 * first fetch are done. A static object hooks the fetch and the wipe into `CharacterKnowledge` at
 * program start.
 */
#include "progress/rewards/trophies.h"

#include "account/login_step.h"
#include "account/login_supplies.h"
#include "account/membership.h"
#include "engine/io/preferences.h"
#include "net/api.h"

namespace {

constexpr char kHas[] = "Trophy_Status: item", kSignal[] = "Trophy_signal", kFirstSync[] = "Trophy_firstSync";
constexpr int kThresholds[] = {2, 5, 10, 20, 50, 100, 200, 300, 400, 600};  // characters, by medal

std::string KeyOf(int id) { return kHas + std::to_string(id); }
bool IsSet(const std::string& key) { return Preferences::GetText(key, "false") == "true"; }

// The answer doesn't matter.
Task<> SaveStatus(int user, int id, bool has) {
    (void)co_await Api(CourseOf(AppType::Chinese)).Get("v1/medal-status/save",
        {{"user_id", std::to_string(user)}, {"medal_id", std::to_string(id)}, {"status", has ? "1" : "0"}});
}
void SaveStatusInBackground(int id, bool has) { RunInBackground(SaveStatus(Membership::Instance().UserId(), id, has)); }

struct Installation {
    Installation() {
        CharacterKnowledge::fetchMedals = [] { RunInBackground(Trophies::IRequestServer()); };
        CharacterKnowledge::forgetMedals = &Trophies::DeleteAllKey;
    }
} installation;

}  // namespace

void TrophyListModel::JsonMap(const Json& reply) {
    user_id = JsonDataConverter::GetString(reply, "user_id");
    medal_id = JsonDataConverter::GetInt(reply, "medal_id");
    status = JsonDataConverter::GetInt(reply, "status");
}

// Counts the thresholds that are not above `characters`: 7 has passed 2 and 5, so the result is 2;
// 1 gives 0, and 600 or more gives 10, so the last medal can't come from here.
int Trophies::GetId(int characters) { return int(std::upper_bound(std::begin(kThresholds), std::end(kThresholds), characters) - kThresholds); }
int Trophies::Threshold(int id) { return id >= 1 && id < kNextDay ? kThresholds[id - 1] : 0; }

bool Trophies::GetCache(int id) { return IsSet(KeyOf(id)); }
void Trophies::SetCache(int id) {
    // An id in a server's reply may lie outside 1 to 11; it must not create a key that
    // `DeleteAllKey` wouldn't remove.
    if (id < 1 || id > kCount) return;
    Preferences::SetText(KeyOf(id), "true");
    SaveStatusInBackground(id, true);
}
void Trophies::DeleteAllKey() {
    for (int id = 1; id <= kCount; ++id) Preferences::Delete(KeyOf(id));
    for (auto* key : {kSignal, kFirstSync}) Preferences::Delete(key);
}
void Trophies::DeleteCache() {
    for (int id = 1; id <= kCount; ++id) SaveStatusInBackground(id, false);
    DeleteAllKey();
}

bool Trophies::CheckUpdateOrOldUser() { return IsSet(kSignal); }
void Trophies::GetLocalData(int characters) {
    Preferences::SetText(kSignal, "true");
    for (int id = 1; id <= GetId(characters); ++id)
        if (!GetCache(id)) SetCache(id);
}

Task<> Trophies::IRequestServer() {
    if (IsSet(kFirstSync)) co_return;
    int user = Membership::Instance().UserId();
    auto reply = (co_await Api(CourseOf(AppType::Chinese)).Get("v1/medal-status/list", {{"user_id", std::to_string(user)}})).List<TrophyListModel>();
    // Another child may have logged in during the wait; the medals must not go into that child's
    // flags.
    if (user != Membership::Instance().UserId()) co_return;
    if (reply.Code != 0) {
        Log("IRequestServer json解析异常");
        co_return;
    }
    for (auto& medal : reply.Data)
        if (medal.HaveGotTrophy()) SetCache(medal.Id());
    // Set last, so that a failed request is tried again at the next call.
    Preferences::SetText(kFirstSync, "true");
}
