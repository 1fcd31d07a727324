/*
 * Sends a name and an identity number to the server, from two forms. The first serves the settings
 * and the course logins: `moduleName` selects the request and, after success, which callback hears
 * of it. The second repeats a literacy login that lacked the name and resolves the panel's
 * `answer` with the user. Both check the input first, run one request at a time and stay open
 * after a refusal, so that the parent can try again.
 */
#include "account/screens/gates/real_name.h"

#include "account/screens/gates/consent_dialogs.h"
#include "account/user_api.h"
#include "account/waiting.h"
#include "base/preference_keys.h"
#include "engine/input/input.h"
#include "engine/io/preferences.h"
#include "engine/scene/template.h"
#include "shell/game_manager.h"
#include "ui/fitting/canvas_fixed.h"

SC_CLASS(RealNameManager, Component, postCallback, moduleName, tempMobile, tempCaptcha, tempSnsInfo, tempToken, tempLoginType, course,
         nameInput, numInput, protocolSelectState, selectOn, selectOff, tips, OnNameEndEdit, OnNumEndEdit, OnSelectState,
         OnProtocolBtn, OnConfirmBtn, OnTipsBtn, OnCancelBtn)
SC_ALIAS("MathRealNameManager", RealNameManager)
SC_ALIAS("EnglishRealNameManager", RealNameManager)
SC_CLASS(ReadNameLogin, LoginPanel, inputTrueName, inputIdCard, ClickSave, ClickClose)

namespace {

constexpr size_t kNumberLength = 18;
constexpr char kChecking[] = "正在验证...", kRefused[] = "真实身份验证失败";
constexpr double kPause = 0.5;        // before the agreement opens
constexpr Vec3 kAgreementPlace{0, 22, 0};

// Only the length is tested here, in characters rather than bytes; the server judges the number
// itself.
bool IsNumber(const std::string& text) { return CharacterCount(text) == kNumberLength; }
std::string Reason(const std::string& message) { return message.empty() ? kRefused : message; }

}  // namespace

// ---------- In the settings, and at the login of a course

void RealNameManager::OnWake() {
    if (course != AppType::English) ShrinkOnTablet(object, 0.8f);
    // Starts with the answer stored by an earlier consent dialog or form.
    Agree(Preferences::GetInt(UserDefaultKey::ProtocolIndex) != 0);
}

void RealNameManager::OnNameEndEdit() {
    if (Name().empty()) Start(Complain("请正确输入姓名！"));
}
void RealNameManager::OnNumEndEdit() {
    if (!IsNumber(Number())) Start(Complain("请正确输入18位身份证号！"));
}

// Waits while the finger that left the field is down: it may be about to close the form.
Task<> RealNameManager::Complain(std::string message) {
    while (Input::PointerIsHeld()) co_await NextFrame();
    // One more frame after the release lets a tap on a button take effect before the message
    // appears.
    co_await NextFrame();
    Tell(message);
}

void RealNameManager::Tell(const std::string& message, Action afterwards) {
    // Forms without their own tips box use the host's message. In both cases `afterwards` is
    // handed on, not run here.
    if (!tips) return GameManager::Instance()->ShowMsg(message, std::move(afterwards));
    Ref(tips->GetBelow<Text>())->text = message;
    tips->SetActive(true);
    afterTips = std::move(afterwards);
}
void RealNameManager::OnTipsBtn() {
    tips->SetActive(false);
    // Emptied before the call, so it runs once, and an action that calls Tell() again can leave a
    // new one.
    if (auto action = std::exchange(afterTips, {})) action();
}

void RealNameManager::OnConfirmBtn() {
    if (registering.IsRunning()) return;
    if (Name().empty() || !IsNumber(Number())) return Tell("请正确输入信息！");
    registering = Start(Register());
}

// The temp fields must be filled to suit `moduleName`: phone number and captcha for "login", these
// plus the account's data for "binding", the token for "onelogin". With another name, the person
// is registered without a login.
Task<RealNameReply> RealNameManager::Ask() const {
    auto api = Make<UserApi>(CourseOf(course));
    if (moduleName == "login") return api->PostRealNameLogin(Name(), Number(), tempMobile, tempCaptcha);
    if (moduleName == "binding")
        return api->PostRealNameBinding(Name(), Number(), tempMobile, tempCaptcha, tempLoginType, tempSnsInfo);
    if (moduleName == "onelogin") return api->PostRealNameOneLogin(tempToken, Name(), Number());
    return api->PostRealName(Name(), Number());
}

Task<> RealNameManager::Register() {
    auto reply = co_await WithLoading(GameManager::Instance(), kChecking, Ask());
    // A reply without an error isn't enough: the server must also confirm the name with
    // real_verify 1.
    if (reply.Code != 0 || reply.Data.real_verify != 1) {
        Tell(Reason(reply.ErrMsg));
        co_return;
    }
    // Runs once the message is dismissed, when this coroutine has ended, so it keeps its own copy
    // of the login. WhileHere() drops it if the form has gone by then.
    Tell("实名认证成功！", WhileHere([this, login = reply.login] {
        if (moduleName.empty()) {
            if (postCallback) postCallback();
        } else if (loginCallback) {
            // The login has a result of its own, which may be an error although the name was
            // accepted.
            loginCallback(login.Code == 0, login.ErrMsg, login.Data);
        }
        // The callback may already have removed the form.
        if (!IsGone()) Destroy(object);
    }));
}

// ---------- The agreement

void RealNameManager::Agree(bool agrees) {
    protocolSelectState->sprite = agrees ? selectOn : selectOff;
}

void RealNameManager::OnSelectState() {
    // Reads the stored value and turns it round: 0 becomes 1, anything else 0.
    bool agrees = Preferences::GetInt(UserDefaultKey::ProtocolIndex) == 0;
    Preferences::SetInt(UserDefaultKey::ProtocolIndex, agrees);
    Agree(agrees);
}

void RealNameManager::OnProtocolBtn() {
    After(kPause, [this] {
        // Tested after the pause, so two taps within half a second still open one dialog.
        if (agreement) return;
        auto* opened = Spawn(course == AppType::Math ? "MathPrefabs/MathLogin/Protocol1" : "Prefabs/Login/Protocol1", object->Parent());
        agreement = opened;
        opened->Stretch();
        opened->SetLocalPosition(kAgreementPlace);
        // The dialog is the form's sibling and can outlive it. The answer is stored in any case,
        // but the tick is redrawn only while the form exists.
        auto answer = [self = Ref(this)](bool agrees) {
            Preferences::SetInt(UserDefaultKey::ProtocolIndex, agrees);
            if (self) self->Agree(agrees);
        };
        auto* dialog = opened->Need<ProtocolOne>();
        dialog->actionConfirm = [answer] { answer(true); };
        dialog->actionCancel = [answer] { answer(false); };
    });
}

// ---------- In a literacy login

void ReadNameLogin::ClickSave() {
    if (saving.IsRunning()) return;
    std::string name(Trim(inputTrueName->GetText())), number(Trim(inputIdCard->GetText()));
    if (name.empty()) return GameManager::Instance()->ShowMsg("请输入正确的姓名！");
    if (!IsNumber(number)) return GameManager::Instance()->ShowMsg("请输入正确的身份证号！");
    saving = Start(Save(name, number));
}

// Takes copies, because the coroutine goes on after ClickSave() and its local strings are gone.
Task<> ReadNameLogin::Save(std::string name, std::string number) {
    auto login = co_await WithLoading(GameManager::Instance(), kChecking, LogIn(name, number));
    // Only success resolves `answer`. After a refusal the login keeps waiting, and ClickSave() can
    // start another attempt.
    if (login.Code == 0) answer.Resolve({.kind = LoginAnswer::Accepted, .user = login.Data});
    else GameManager::Instance()->ShowMsg(Reason(login.ErrMsg));
}

// Repeats the login that wanted the name, in its own way: by phone number, by the carrier's token, or by an outside account.
Task<LoginReply> ReadNameLogin::LogIn(std::string name, std::string number) const {
    auto api = Make<UserDal>();
    auto& begun = login;
    // A phone number takes precedence over the login type, and its captcha is sent again with it.
    if (!begun.Mobile.empty())
        co_return co_await api->BindingReadNameForMobile(name, number, begun.Mobile, begun.Captcha, begun.LoginType, begun.LoginSnsData);
    // Type Mobile without a phone number means the carrier's login, whose token is in
    // LoginSnsData. For other types that field holds the outside account's data, and the phone
    // fields stay empty.
    auto reply = co_await (begun.LoginType == LoginType::Mobile
                               ? api->PostRealNameOneLogin(begun.LoginSnsData, name, number)
                               : api->PostRealNameBinding(name, number, {}, {}, begun.LoginType, begun.LoginSnsData));
    // Passes on the login inside the reply, whose own code Save() still has to check.
    if (reply.Code == 0 && reply.Data.real_verify == 1) co_return reply.login;
    // The -1 makes Save() report a failure even when the server sent code 0 but didn't confirm the
    // name.
    co_return LoginReply{{{-1, reply.ErrMsg}}};
}
