/*
 * Checks typed phone numbers and codes, and runs the button that requests a code. Send starts the
 * request and moves the focus to the code field without waiting for the reply. The coroutine
 * behind it locks the button, counts down after a success or shows a message after a failure, and
 * unlocks the button at the end of both ways.
 */
#include "account/screens/login/code_button.h"

#include "base/application_util.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/input_field.h"
#include "shell/game_manager.h"

SC_CLASS(CodeButton, Component, field, caption, textCountdown, spOn, spOff, askingSize, countingSize, unit, countdownNum)

namespace {

bool Check(bool isRight, const char* complaint) {
    if (!isRight) GameManager::Instance()->ShowMsg(complaint);
    return isRight;
}

}  // namespace

bool CheckPhoneNumber(const std::string& mobile) {
    return Check(ApplicationUtil::IsValidPhoneNumber(mobile), "请输入正确的手机号码");
}
bool CheckCode(const std::string& captcha) {
    return Check(ApplicationUtil::IsValidCodeNumber(captcha), "请输入四位数字验证码");
}

void CodeButton::Send(Task<ApiBoolValueInfo> request) {
    Start(SendAndWait(std::move(request)));
    field->Focus();
}

Task<> CodeButton::SendAndWait(Task<ApiBoolValueInfo> request) {
    // Locked before the first wait, so a second tap can't send another request.
    SetUsable(false);
    ShowState("正在获取", askingSize);
    auto sent = co_await request;
    if (sent.Code != 0) GameManager::Instance()->ShowMsg(sent.ErrMsg.empty() ? "获取验证码失败" : sent.ErrMsg);
    else
        for (countdownNum = 59; countdownNum > 0; --countdownNum) {
            // Shows 59 down to 1, one second each, so the lock lasts about 59 seconds after the
            // reply.
            ShowState(std::to_string(countdownNum) + unit, countingSize);
            co_await Seconds(1);
        }
    SetUsable(true);
}

void CodeButton::SetUsable(bool isUsable) {
    Need<Button>()->interactable = isUsable;
    Need<Image>()->sprite = isUsable ? spOn : spOff;
    caption->SetActive(isUsable);
    textCountdown->object->SetActive(!isUsable);
}

void CodeButton::ShowState(const std::string& text, float fontSize) {
    textCountdown->text = text;
    textCountdown->fontSize = fontSize;
}
