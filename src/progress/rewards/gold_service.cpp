#include "progress/rewards/gold_service.h"

#include "account/login_step.h"
#include "account/membership.h"
#include "base/message_keys.h"
#include "net/api.h"
#include "ui/messenger.h"

SC_RECORD(GoldRecordInfo, num, type, sn)

namespace {

std::string NameOf(AddGoldType type) {
    switch (type) {
        case AddGoldType::Game: return "game";
        case AddGoldType::Exam: return "test";
        case AddGoldType::Stroke: return "stroke";
        default: return "";
    }
}

}  // namespace

void GoldService::Earn(AddGoldType type, int coins, int levelId) {
    AddRecord(type, coins, levelId);
    Membership::Instance().SetGold(Membership::Instance().Gold() + coins);
}
void GoldService::AddRecord(AddGoldType addGoldType, int goldNum, int levelId) {
    file.Add(std::make_shared<GoldRecordInfo>(GoldRecordInfo{goldNum, NameOf(addGoldType), levelId}));
    if (PathHelper::InitPath(CourseOf(AppType::Chinese))) (void)file.Save();
}

int GoldService::Waiting() {
    int coins = 0;
    for (auto& record : GetList()) coins += record->num;
    return coins;
}

void GoldService::UpdateToClound() {
    if (!isUploading && !GetList().empty()) RunInBackground(Upload());
}

Task<> GoldService::Upload() {
    isUploading = true;
    auto sent = GetList();
    std::vector<std::string> records;
    for (auto& record : sent) records.push_back(ToJson(*record));
    HttpForm form;
    form.Add("user_id", UserId());
    form.Add("data", "[" + Join(records, ",") + "]");
    auto reply = co_await Api(CourseOf(AppType::Chinese)).Post("v1/credit/batch", form);
    isUploading = false;

    int taken = 0;
    std::optional<int> balance;
    auto answer = JsonDataHelper::GetSingleValue<int>(reply.ok, reply.text, [&](auto&, const Json& data) {
        taken = JsonDataConverter::GetInt(data, "num");
        if (!data["balance"].IsMissing()) balance = JsonDataConverter::GetInt(data, "balance");
    });
    if (answer.Code != 0 || taken < 1) co_return;
    // What was earned meanwhile stays.
    std::vector<GoldRecordInfo> rest;
    for (size_t i = sent.size(); i < GetList().size(); ++i) rest.push_back(*GetList()[i]);
    file.Set(std::move(rest));
    (void)file.Save();
    if (!balance || !IsOfWhoPlaysNow()) co_return;
    Membership::Instance().SetGold(*balance + Waiting());
    Messenger::Broadcast(MsgConst::UpdateGold, Membership::Instance().Gold(), MessengerMode::DONT_REQUIRE_LISTENER);
}
