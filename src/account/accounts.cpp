/*
 * Joins the account layer to the code that asks for accounts. The session adapters hold no data of
 * their own: each call goes through to the membership object, so a login or logout shows there at
 * once. `OpenAccounts` registers one adapter for each course and then fills two hooks, one that
 * lists accounts for the built-in servers and one that sends activation events.
 */
#include "account/accounts.h"

#include "account/login_supplies.h"
#include "account/membership.h"
#include "account/user_api.h"
#include "base/activation.h"
#include "shell/loading_ctrl.h"
#include "standin/standin.h"

namespace {

// A course's account, as the rooms below see it.
struct SessionOfCourse : CourseSession {
    // The reference is looked up once, so the membership object must outlive this adapter.
    explicit SessionOfCourse(AppType type) : account(CourseMembership::Of(type)) {}
    std::string UserId() const override { return std::to_string(account.UserId()); }
    std::string UserToken() const override { return account.UserToken(); }
    std::string Mobile() const override { return account.Mobile(); }
    bool IsLogin() const override { return account.IsLogin(); }
    void Loginout() override { account.Loginout(); }

    CourseMembership& account;
};
struct SessionOfPinyin : CourseSession {
    std::string UserId() const override { return MembershipPinYin::Instance().UserId(); }
    std::string UserToken() const override { return MembershipPinYin::Instance().UserToken(); }
    std::string Mobile() const override { return MembershipPinYin::Instance().Mobile(); }
    bool IsLogin() const override { return MembershipPinYin::Instance().IsLogin; }
    void Loginout() override { MembershipPinYin::Instance().Forget(); }
    void Leave() override { MembershipPinYin::Instance().Leave(); }
};

// Takes its texts by value, because the task outlives the references that the hook receives.
// `accepted` runs only after a success; a refusal ends without a call.
Task<> ReportActivation(std::string channel, std::string event, std::string oaid, std::function<void(bool)> accepted) {
    if (co_await Make<MathUserDal>()->Activate(channel, event, oaid)) accepted(true);
}

// The accounts for the built-in servers, with their coins except those that still have to be reported.
std::vector<Standin::Account> KnownAccounts() {
    std::vector<Standin::Account> accounts;
    for (auto type : {AppType::Chinese, AppType::English, AppType::Math, AppType::Knowledge}) {
        auto& session = CourseMembership::Of(type);
        // Only literacy passes on coins: gold of 50 with 8 in `Coins::count(0)` gives 42, and
        // other courses give 0.
        int64_t coins = type == AppType::Chinese ? session.Gold() - Coins::count(0) : 0;
        if (session.IsLogin()) accounts.push_back({session.UserId(), session.Mobile(), session.UserToken(), coins});
    }
    return accounts;
}

}  // namespace

void OpenAccounts() {
    // Static, because `SetSession` gets bare addresses that must stay valid after this function
    // returns.
    static SessionOfCourse literacy(AppType::Chinese), english(AppType::English), math(AppType::Math), knowledge(AppType::Knowledge);
    static SessionOfPinyin pinyin;
    CourseOf(AppType::Chinese).SetSession(&literacy);
    CourseOf(AppType::English).SetSession(&english);
    CourseOf(AppType::Math).SetSession(&math);
    CourseOf(AppType::Knowledge).SetSession(&knowledge);
    CourseOf(AppType::Spell).SetSession(&pinyin);

    // Hands over the function rather than a list, so the accounts are read when somebody asks.
    Standin::known = &KnownAccounts;
    AndroidRequestObject::send = [](auto& maker, auto& event, auto& oaid, auto accepted) {
        StartTask(LoadingCtrl::getInstance(), ReportActivation(maker, event, oaid, accepted));  // hosts change on the way to the hub
    };
}
