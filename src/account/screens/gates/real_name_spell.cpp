/*
 * Checks a parent's name and identity number for the Pinyin course, in the settings or in the
 * middle of a login. Both forms first make sure that neither field is blank, and they share one
 * server request whose follow-up action runs only after a success. The settings form also insists
 * on the ticked agreement. The login form hands the typed text to a callback, and asks the server
 * itself only for a one-key login.
 */
#include "account/screens/gates/real_name_spell.h"

#include "account/screens/gates/parent_pages.h"
#include "account/user_api_spell.h"
#include "account/waiting.h"
#include "base/app_const.h"
#include "engine/io/preferences.h"
#include "engine/scene/resources.h"
#include "shell/game_manager.h"
#include "shell/game_manager_spell.h"

SC_CLASS(SpellRealName, Component, inputName, inputIdCard)
SC_CLASS(SettingVerify, SpellRealName, BindingCallback, CancelBindingCallback, protocolBtn, objectShake, privateTipsObj, protocolOn,
         protocolOff, isPad, setPad, onClickVerify, onClickCheckBox, onClose, ClickPrivacyText)
SC_CLASS(LoginVerify, SpellRealName, CancelVerifyCallback, isOneKeyLogin, onClickVerify, onClose)

namespace {

constexpr double kTimeToRead = 1;  // the hint, in seconds

// The Pinyin course's own manager may be absent; the general one then shows the messages.
CourseHost* Host() {
    auto* own = GameManagerSpell::Instance();
    return own ? own : static_cast<CourseHost*>(GameManager::Instance());
}

}  // namespace

bool SpellRealName::IsFilledIn() const {
    bool hasName = !Trim(inputName->GetText()).empty(), hasNumber = !Trim(inputIdCard->GetText()).empty();
    // With both fields blank only the name is asked for; the number's turn comes at the next tap.
    if (!hasName || !hasNumber) Host()->ShowMsg(hasName ? "请输入身份证号" : "请输入姓名");
    return hasName && hasNumber;
}

void SpellRealName::Verify(Action verified) {
    // A tap during a running request is dropped together with its `verified`, so the same form
    // can't register twice at once.
    if (!asking.IsRunning()) asking = Start(Ask(std::move(verified)));
}

Task<> SpellRealName::Ask(Action verified) {
    std::string name(Trim(inputName->GetText())), number(Trim(inputIdCard->GetText()));
    auto reply = co_await WithLoading(Host(), "正在验证...", Make<UserDalSpell>()->CheckRealVerify(name, number));
    // Both must hold: the request worked and the person counts as verified. A reply with Code 0
    // but another `real_verify` than 1 gets the general message, even if ErrMsg has text.
    if (reply.Code != 0 || reply.Data.real_verify != 1) {
        Host()->ShowMsg(reply.Code != 0 && !reply.ErrMsg.empty() ? reply.ErrMsg : "实名验证失败");
        co_return;
    }
    // Stored before the message shows, so the result doesn't depend on the parent closing it.
    Preferences::SetInt(AppConstSpell::UserDefault_RealVerify, 1);
    Host()->ShowMsg("实名验证成功", WhileHere(std::move(verified)));
}

// ---------- In the settings

void SettingVerify::onClickVerify() {
    if (!IsFilledIn()) return;
    if (isCheck) return Verify([this] { ShowVerified(); });
    privateTipsObj->SetActive(true);
    // The action must be in place before the shake is enabled. Once it runs, the hint stays for
    // one more second.
    objectShake->action = [this] { After(kTimeToRead, [this] { privateTipsObj->SetActive(false); }); };
    objectShake->isEnable = true;
}

void SettingVerify::ShowVerified() {
    if (auto* button = Find("btnVerify")) {
        if (auto* image = button->Get<Image>()) image->sprite = Load<Sprite>("Sprites/Setting/verify6");
        if (auto* words = button->Find("Text")) words->Need<Text>()->text = "已认证";
    }
    // Runs while the form still exists. Destroying it directly, not through onClose, keeps
    // CancelBindingCallback from running after a success.
    if (BindingCallback) BindingCallback();
    Destroy(object);
}

void SettingVerify::onClickCheckBox() {
    isCheck = !isCheck;
    protocolBtn->sprite = isCheck ? protocolOn : protocolOff;
}

void SettingVerify::onClose() {
    if (CancelBindingCallback) CancelBindingCallback();
    Destroy(object);
}

void SettingVerify::ClickPrivacyText(bool isPrivate) {
    auto& page = isPrivate ? kPrivacyPolicy : kUserAgreement;
    auto* canvas = Canvas::Of(*object);
    if (canvas) ProtocolWebView::Open(canvas->Root().object, page.Address("pinyin"), page.title, ProtocolWebView::SpellPanel(isPad));
}

// ---------- At a login

void LoginVerify::onClickVerify() {
    if (!IsFilledIn()) return;
    auto pass = [this] {
        if (VerifyCallback) VerifyCallback(std::string(Trim(inputName->GetText())), std::string(Trim(inputIdCard->GetText())));
    };
    // An ordinary login gets the text at once and the form stays open. A one-key login gets it
    // only after the server's yes, and the form then closes itself.
    if (!isOneKeyLogin) return pass();
    Verify([this, pass] {
        pass();
        Destroy(object);
    });
}

// Takes over both callbacks, so any set before are lost. The copies of `typed` in them stand for
// the same pending answer that the caller awaits.
Async<std::optional<LoginVerify::Person>> LoginVerify::WaitForInput() {
    Async<std::optional<Person>> typed;
    VerifyCallback = [typed](auto& name, auto& idCard) { typed.Resolve(Person{name, idCard}); };
    CancelVerifyCallback = [typed] { typed.Resolve(std::nullopt); };
    return typed;
}

void LoginVerify::onClose() {
    if (CancelVerifyCallback) CancelVerifyCallback();
    Destroy(object);
}
