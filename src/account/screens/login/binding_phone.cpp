/*
 * Binds a phone number to the child's account, and offers a switch when the number already belongs
 * to another one. For a guest, all courses but knowledge are logged in first and the account
 * centre then binds the number; an outside account asks its own course's server. After a success
 * the number is stored and the current course logs in again with it. If the number is taken, a
 * dialog lets the parent type another, or log in with this one, which merges the progress and
 * opens the maths hub.
 */
#include "account/screens/login/binding_phone.h"

#include "account/common_merge_manager.h"
#include "account/course_entry.h"
#include "account/login_step.h"
#include "account/login_supplies.h"
#include "account/membership.h"
#include "account/screens/login/mobile_login.h"
#include "account/user_api_spell.h"
#include "account/waiting.h"
#include "base/application_util.h"
#include "base/preference_keys.h"
#include "content/cache_times.h"
#include "engine/io/preferences.h"
#include "engine/scene/template.h"
#include "net/api.h"
#include "shell/game_manager.h"
#include "ui/fitting/canvas_fixed.h"

SC_CLASS(BindingPhone, PhoneBindingPanel, btnCode, inputMobile, inputCaptcha, textId, onClickCaptcha, BingingPhoneClick,
         CloseClick, OnClickCloseBtn, OnCallCustomerServiceBtn)
SC_CLASS(AlreadyBoundDialog, Component, OnClose, OnOrderClose, textPhone, textHint, SetPhoneNum, GoMobileLogin, OrderPhone, OnBtnClose)
SC_CLASS(BindngPhoneHint, Component, actionGoBind, textContent, GoBinding, Close)

namespace {

// The account centre, which binds a number to all guest accounts of this device.
struct BindingDal {
    static constexpr int kBoundElsewhere = 540;

    static Task<ApiBoolValueInfo> GetCaptchaBinding(std::string mobile) {
        return Ask("/v1/user/send-sms", {{"mobile", mobile}, {"scene", "user_bind"}});
    }
    static Task<ApiBoolValueInfo> GetBindMobile(std::string mobile, std::string captcha) {
        return Ask("/v1/user/bind-mobile",
                   {{"mobile", mobile}, {"captcha", captcha}, {"device_id", ApplicationUtil::GetDeviceUniqueIdentifier()}});
    }

private:
    // Path and fields are taken by value, since the coroutine must own them while it is suspended.
    static Task<ApiBoolValueInfo> Ask(std::string path, HttpFields query) {
        auto reply = co_await Api::Centre().Get(path, query);
        co_return JsonDataHelper::GetBoolValue(reply.ok, reply.text);
    }
};

// ---------- Accounts

Task<Result<>> LogInToPinyin(std::string mobile) {
    auto api = Make<UserDalSpell>();
    auto login = co_await (mobile.empty() ? api->GuestLoagin() : api->MobileLogin(mobile));
    // A failed login leaves the present user in place. The returned Result is the same either way,
    // so callers can't learn of the failure from it.
    if (login.Code == 0) MembershipPinYin::Instance().SetUser(login.Data);
    co_return Result<>();
}
// Drops the reply and returns an empty Result, so that it has the same type as the Pinyin login
// and fits into one array with it.
Task<Result<>> LogInAsGuest(AppType course) {
    (void)co_await CommonMergeManager::LogIn(course);
    co_return Result<>();
}

// Logs in to all courses but knowledge, so that each has an account to bind the number to. A course that doesn't answer is
// left out.
Task<> MakeAllAccounts() {
    // All four are created before the first wait, so they can overlap. The loop then waits for
    // each of them, and binding starts only after the last has ended.
    Async<Result<>> logins[] = {RunBeside(LogInAsGuest(AppType::Chinese)), RunBeside(LogInAsGuest(AppType::Math)),
                                RunBeside(LogInAsGuest(AppType::English)), RunBeside(LogInToPinyin({}))};
    for (auto& login : logins) (void)co_await login;
}

Task<ApiBoolValueInfo> BindGuests(std::string mobile, std::string captcha) {
    co_await MakeAllAccounts();
    // Compared after the logins, because they may have brought the account's number up to date. If
    // an earlier request did bind the number but its reply never came, the retry ends here as a
    // success, without a second request.
    bool isBound = CommonMembership::Instance().Mobile() == mobile;  // the answer to an earlier attempt was lost
    if (isBound) co_return ApiBoolValueInfo{{}, true};
    co_return co_await BindingDal::GetBindMobile(mobile, captcha);
}

// An outside account belongs to one course only. The account centre would bind the number to a guest instead, and the
// child's progress would stay behind.
bool HasOutsideAccount() { return CommonMembership::Instance().IsLogin() && !CommonMembership::Instance().Guest(); }
Shared<UserApi> OwnApi() { return Make<UserApi>(AccountCourse()); }

// Switches a course to the account that has the number now, if its server accepts that.
Task<> LogInAgain(const Course& course, std::string mobile) {
    if (course.type == AppType::Spell) {
        (void)co_await LogInToPinyin(mobile);
    } else if (auto login = co_await Make<UserApi>(course)->MobileLoginByOther(mobile); login.Code == 0) {
        // Reached only with Code 0; a refused login keeps the course's present user.
        CourseMembership::Of(course.type).SetUserInfo(login.Data);
    }
}
Task<> SwitchAccountAndMerge(const Course& course, std::string mobile) {
    // The login has to come before the merge, so that the merge works for the account that has the
    // number now. Failures of either are ignored, so one bad reply doesn't stop the switch.
    co_await LogInAgain(course, mobile);
    (void)co_await CourseProgress::Of(course.type).Merge();
    if (course.type == AppType::Chinese) (void)co_await Make<UserDal>()->GetWordNewProgress();
}

}  // namespace

// ---------- The panel

void BindingPhone::OnWake() {
    ShrinkOnTablet(object, 0.82f);
    textId->text = "ID:" + CommonMembership::Instance().UserId();
}

void BindingPhone::onClickCaptcha() {
    auto& mobile = inputMobile->GetText();
    if (!CheckPhoneNumber(mobile)) return;
    // The code must come from the server that will check it later, so this choice has to match the
    // one in Bind.
    btnCode->Send(HasOutsideAccount() ? OwnApi()->GetCaptchaBinding(mobile) : BindingDal::GetCaptchaBinding(mobile));
}

void BindingPhone::BingingPhoneClick() {
    if (!CheckPhoneNumber(inputMobile->GetText()) || !CheckCode(inputCaptcha->GetText())) return;
    // Further taps are ignored while a binding runs. Bind gets copies of both texts, so later
    // typing doesn't change the request.
    if (!binding.IsRunning()) binding = Start(Bind(inputMobile->GetText(), inputCaptcha->GetText()));
}

Task<> BindingPhone::Bind(std::string mobile, std::string captcha) {
    // Read once, before the request: BindGuests logs in to the courses, so asking again afterwards
    // could give another answer.
    bool isGuest = !HasOutsideAccount();
    auto request = isGuest ? BindGuests(mobile, captcha) : OwnApi()->GetBindMobile(mobile, captcha);
    auto bound = co_await WithLoading(GameManager::Instance(), "正在获取数据...", std::move(request));
    // Has to come before the general test of Code, or the parent might get a plain error message
    // instead of the choice to switch.
    if (bound.BusinsessCode == BindingDal::kBoundElsewhere) co_return ShowAlreadyBound(mobile, bound.ErrMsg);
    if (bound.Code != 0) co_return GameManager::Instance()->ShowMsg(bound.ErrMsg.empty() ? "绑定失败" : bound.ErrMsg);

    if (isGuest) Preferences::SetInt(UserDefaultKey::Guest, 1);
    Preferences::SetText(UserDefaultKey::Mobile, mobile);
    Preferences::SetText(UserDefaultKey::MobileLoginAgain, mobile);
    // The number is already bound and stored at this point. LogInAgain reports no failure, so
    // `bindingSuccess` and the message follow even if this login is refused.
    co_await LogInAgain(CurrentCourse(), mobile);
    if (bindingSuccess) bindingSuccess();
    GameManager::Instance()->ShowMsg("绑定成功");
    CloseClick();
}

void BindingPhone::CloseClick() {
    ApplicationUtil::mainSceneType = 0;
    DestroyNow(object);
    if (actionBack) actionBack();
}

void BindingPhone::OnCallCustomerServiceBtn() { CommonMergeManager::ShowWebService(); }

void BindingPhone::ShowAlreadyBound(const std::string& mobile, const std::string& message) {
    auto* dialog = Spawn("Prefabs/Mobile/AlreadyBoundDialog", object->Parent())->Need<AlreadyBoundDialog>();
    ShrinkOnTablet(dialog->object, 0.8f);
    dialog->SetPhoneNum(mobile, message);
    // Holds the panel's object and not `this`: the dialog is the panel's sibling, so neither goes
    // away with the other.
    dialog->OnClose = [panel = Ref(object)] { DestroyNow(panel); };
    dialog->OnOrderClose = WhileHere([this] {
        // The code is cleared too, since it was sent to the old number.
        inputMobile->SetText("");
        inputCaptcha->SetText("");
    });
}

// ---------- The number belongs to another account

void AlreadyBoundDialog::OnStart() { RunInBackground(Ignore(CacheTimeService::Of(AppType::Chinese).RequestCacheTime())); }

void AlreadyBoundDialog::SetPhoneNum(const std::string& phoneNum, const std::string& msg) {
    // The full number is kept apart from the shown text, because GoMobileLogin passes it on.
    strPhoneNum = phoneNum;
    textPhone->text = ApplicationUtil::ReturnPhoneNO(phoneNum);
    textHint->text = msg;
}

void AlreadyBoundDialog::OrderPhone() {
    if (OnOrderClose) OnOrderClose();
    Destroy(object);
}

void AlreadyBoundDialog::GoMobileLogin() {
    // Set before the login panel is spawned, so that code running as it wakes can already find the
    // number.
    ApplicationUtil::alreadyBoundPhoneNum = strPhoneNum;
    auto* panel = Spawn("MathPrefabs/MathMobile/mobileLoginBound", object->Parent())->Need<MobileLogin>();
    panel->MobileLoginCallback = WhileHere([this](const UserInfo& user) { Start(UpdateProgress(user)); });
}

Task<> AlreadyBoundDialog::UpdateProgress(UserInfo user) {
    // The parent has just logged in to maths, so that user is stored at once. If the edition's own
    // course is Chinese, for example, it then logs in with the same number and merges; if it is
    // maths, that step falls away.
    MathMembership::Instance().SetUserInfo(user);
    // The hub logs in to all courses with the number of the edition's own account, so that one switches too.
    if (auto& home = AccountCourse(); home.type != AppType::Math)
        co_await WithLoading(GameManager::Instance(), "同步学习进度", SwitchAccountAndMerge(home, user.Mobile));
    ApplicationUtil::mainSceneType = 0;  // not back to the settings that the parent came from
    co_await OpenMathHub();
    // Removes the binding panel beneath. This dialog goes last, because the coroutine still uses
    // its members.
    if (OnClose) OnClose();
    Destroy(object);
}

// ---------- The hint

void BindngPhoneHint::OnWake() {
    ShrinkOnTablet(object, 0.8f);
    textContent->text = "请记录和截图您的<color=#E95454>游客账号ID：" + CommonMembership::Instance().UserId() + "</color>";
}

void BindngPhoneHint::GoBinding() {
    // Must run before Close, which destroys this object at once, and the stored action with it.
    if (actionGoBind) actionGoBind();
    Close();
}
