/*
 * Keeps the coin balance in step with a ledger of awards the servers haven't confirmed. Earn
 * writes the ledger and raises the balance; Upload sends the ledger as one batch and removes what
 * was taken. Server balances pass through Count, which adds the unsent records and never falls
 * below the highest count so far. `sent` and `highest` are the state that these paths share.
 */
#include "progress/rewards/gold_service.h"

#include "account/login_supplies.h"
#include "account/membership.h"
#include "base/message_keys.h"
#include "engine/io/preferences.h"
#include "engine/run/window.h"
#include "net/api.h"
#include "ui/messenger.h"

SC_RECORD(GoldRecordInfo, num, type, sn)
SC_CLASS(GoldService, Object, getInstance, DestoryInstance, AddRecord, CanRewardGold, UpdateToClound)

namespace {

constexpr int kMostAtOnce = 1000;  // coins of one award

const Course& Literacy() { return CourseOf(AppType::Chinese); }

std::string NameOf(AddGoldType type) {
    switch (type) {
        case AddGoldType::Game: return "game";
        case AddGoldType::Exam: return "test";
        case AddGoldType::Stroke: return "stroke";
        default: return "";
    }
}

// Both ends are included: 0 and 1000 pass, -1 and 1001 don't.
bool IsGood(int coins) { return coins >= 0 && coins <= kMostAtOnce; }

struct Installation {
    Installation() {
        // Set while the program's static objects are built, so balances counted through this hook
        // include the ledger without that code knowing this service.
        Coins::count = [](int balance) { return GoldService::getInstance().Count(balance); };
    }
} installation;

}  // namespace

GoldService::GoldService() : file(FileOf("Gold")) {
    std::vector<GoldRecordInfo> stored;
    // Stored records get the same range check as new ones, so a damaged amount reaches neither the
    // balance nor an upload.
    for (auto& record : file.Get())
        if (IsGood(record->num)) stored.push_back(*record);
    file.Set(std::move(stored));
}

void GoldService::Earn(AddGoldType type, int coins, int levelId) {
    if (!IsGood(coins)) return;
    AddRecord(type, coins, levelId);
    // Raised together with the balance, so a server answer that doesn't know these coins yet can't
    // lower it. With 50 coins, an award of 10 makes both 60.
    highest = Membership::Instance().Gold() + coins;
    Show(highest);
}
void GoldService::AddRecord(AddGoldType addGoldType, int goldNum, int levelId) {
    if (!IsGood(goldNum)) return;
    file.Add(std::make_shared<GoldRecordInfo>(GoldRecordInfo{goldNum, NameOf(addGoldType), levelId}));
    // If the folder can't be prepared, the record still counts in memory and may be written by a
    // later save.
    if (PathHelper::InitPath(Literacy())) (void)file.Save();
}

int GoldService::Count(int balance) {
    // Skips the records now being sent, as the server may have included them. With records of 5,
    // 10 and 3, of which two are being sent, a balance of 100 counts as 103; with nothing being
    // sent it counts as 118.
    for (size_t i = sent; i < GetList().size(); ++i) balance += GetList()[i]->num;
    return highest = std::max(highest, balance);
}
void GoldService::TakeBalance(int balance) {
    // An answer can arrive after a change of child and must not touch the other one's coins.
    if (!BelongsToCurrentChild()) return;
    Show(std::max(Membership::Instance().Gold(), Count(balance)));
}
// Saved at once: coins that a child has seen must survive if the program is killed the next moment.
void GoldService::Show(int balance) {
    if (balance == Membership::Instance().Gold()) return;
    Membership::Instance().SetGold(balance);
    Preferences::Save();
}
void GoldService::TellBalance() {
    Messenger::Broadcast(MsgConst::UpdateGold, Membership::Instance().Gold(), MessengerMode::DONT_REQUIRE_LISTENER);
}

void GoldService::UpdateToClound() {
    if (!uploading.IsRunning() && !GetList().empty()) uploading = StartTask(*this, Upload());
}

// Keeps the program open until the answer is here: otherwise the next start would send the same coins again.
Task<> GoldService::Upload() {
    Window::HeldOpen untilTaken;
    std::vector<std::string> records;
    for (auto& record : GetList()) records.push_back(ToJson(*record));
    // Marks the end of the batch before the wait; awards earned meanwhile are added behind it.
    sent = records.size();
    auto answer = co_await GoldDal::BatchAdd("[" + Join(records, ",") + "]");
    // Reset for failures too, so that kept records count as unsent again.
    size_t taken = std::exchange(sent, 0);
    if (!answer.ok || answer.num < 1) co_return;
    // Coins earned meanwhile stay in the ledger.
    std::vector<GoldRecordInfo> rest;
    // If 3 records were sent and 2 were added during the wait, indexes 3 and 4 remain.
    for (size_t i = taken; i < GetList().size(); ++i) rest.push_back(*GetList()[i]);
    file.Set(std::move(rest));
    (void)file.Save();
    // The ledger is already settled here; only the visible balance depends on the answer and the
    // current child.
    if (!answer.balance || !BelongsToCurrentChild()) co_return;
    TakeBalance(*answer.balance);
    TellBalance();
}

// ---------- The server calls

static GoldDal::Reward ReadReward(const ApiReply& reply) {
    GoldDal::Reward reward;
    auto read = JsonDataHelper::GetSingleValue<int>(reply.ok, reply.text, [&](auto&, const Json& data) {
        reward.num = JsonDataConverter::GetInt(data, "num");
        // The balance stays unset unless coins were credited and the field is present, so callers
        // can tell "no balance" from a balance of 0.
        if (reward.num > 0 && !data["balance"].IsMissing()) reward.balance = JsonDataConverter::GetInt(data, "balance");
    });
    reward.ok = read.Code == 0;
    return reward;
}

Task<GoldDal::Reward> GoldDal::BatchAdd(std::string strJson) {
    HttpForm form;
    form.Add("user_id", Literacy().Session().UserId());
    form.Add("data", strJson);
    co_return ReadReward(co_await Api(Literacy()).Post("v1/credit/batch", form));
}
Task<GoldDal::Reward> GoldDal::AddGold(std::string type, int levelId) {
    // The request names no amount; the number credited is read from the reply.
    HttpFields claim = {{"user_id", Literacy().Session().UserId()}, {"type", type}, {"sn", std::to_string(levelId)}};
    co_return ReadReward(co_await Api(Literacy()).Get("v1/credit/add", claim));
}
Task<GoldDal::Reward> GoldDal::AddGoldNumber(std::string type, int levelId, int number) {
    HttpFields claim = {{"user_id", Literacy().Session().UserId()}, {"type", type}, {"sn", std::to_string(levelId)},
                        {"number", std::to_string(number)}};
    co_return ReadReward(co_await Api(Literacy()).Get("v1/credit/add-number", claim));
}
