/*
 * The common base of a course's screen: it owns the message, question, loading, parental gate and
 * progress panels and the back button, and it keeps track of play time. OnWake finds the panels by
 * name, and nearly every other method hands its call on to one of them, so none may be called
 * before it. OnStart, the focus and pause events and a timer in OnFrame drive the play time. Hosts
 * differ in which panels they have, and some methods allow for a missing one.
 */
#include "shell/course_host.h"

#include <fmt/format.h>

#include <chrono>

#include "base/path_helper.h"
#include "engine/audio/audio_source.h"
#include "engine/io/preferences.h"
#include "engine/scene/resources.h"
#include "engine/scene/scenes.h"
#include "engine/ui/canvas.h"
#include "shell/game_back.h"
#include "shell/loading_behaviour.h"
#include "shell/loading_ctrl.h"

SC_CLASS(CourseHost, Component, ShowMsg, HideMsg, ShowConfirmBox, ShowLoading, HideLoading, ShowParentalgate, ShowProgress,
         (UpdateProgress, float), CloseProgress, HavePopupCanvas, (ShowBtnBack), (ShowBtnBack, bool),
         (ShowBtnBack, Action, Action, bool, CourseHost::CustomAction), SetBtnBackCustom, HideBtnBack,
         HideBtnBackNoStatus, GetIsShowStatus, WaitAction, GetExceptionBehaviour)
SC_DEFAULTS(CourseHost, ShowMsg, Action(), TextAlign::MiddleCenter, std::string(), std::string())
SC_DEFAULTS(CourseHost, ShowConfirmBox, Action(), Action(), TextAlign::MiddleCenter, std::string(), std::string(),
            std::string())
SC_DEFAULTS(CourseHost, ShowLoading, Action())
SC_DEFAULTS(CourseHost, ShowParentalgate, Action(), std::string())
SC_DEFAULTS(CourseHost, ShowProgress, false)
SC_DEFAULTS(CourseHost, ShowBtnBack, false, CourseHost::CustomAction())

namespace {

std::string Today() {
    using namespace std::chrono;
    // The zone offset is added before rounding down to whole days, so the date is the local one.
    // At an offset of 28800 seconds, 20:00 UTC on 3 March 2024 is already 04:00 the next day and
    // gives 2024-03-04.
    sys_seconds now(seconds(int64_t(Time::Wall()) + Time::ZoneOffset()));
    year_month_day day(floor<days>(now));
    return fmt::format("{:04}-{:02}-{:02}", int(day.year()), unsigned(day.month()), unsigned(day.day()));
}

}  // namespace

// Looks for the names anywhere in the text, so a longer scene name that contains one of them
// counts too.
bool IsOutsideCourses(const std::string& sceneName) {
    return sceneName.find("LoginScene") != sceneName.npos || sceneName.find("MainNewScene") != sceneName.npos;  // maths has its own hub
}

// ---------- Lifetime

void CourseHost::OnWake() {
    if (!object->Parent()) KeepAcrossScenes(object);
    if (auto* canvas = Get<Canvas>()) canvas->scaleFactor = ScaleFactor();
    PathHelper::InitPath(OwnCourse());
    exceptionBehaviour = NewReporter();
    // The message panel, the loading panel and the back button are used without a null check, so
    // every host needs them. The question box, the gate and the progress panel may be missing.
    messageBoxBehaviour = FindPanel<MessageBoxBehaviour>("PanelMessage");
    confirmBoxBehaviour = FindPanel<MessageBoxBehaviour>("PanelConfirm");
    loadingBehaviour = FindPanel<LoadingBehaviour>("PanelLoading");
    gameBackBehaviour = FindPanel<GameBackBehaviour>("btnGameBack");
    parentalgateUI = FindPanel<ParentalGate>("ParentalgateUI");
    if (!parentalgateUI) parentalgateUI = FindPanel<ParentalGate>("EnglishParentalgateUI");
    progressUI = FindPanel<ProgressPanel>("PanelProgress");
}

void CourseHost::OnStart() {
    Preferences::NotSaved().Add(this, &CourseHost::TellNotSaved);
    // Written only while the entry is empty, so later starts keep the first date.
    if (Preferences::GetText(FirstInstallKey()).empty()) Preferences::SetText(FirstInstallKey(), Today());
    if (auto* study = Study()) study->BeginPlay();
}

// Shows each reason once, and only when no other box is open.
void CourseHost::TellNotSaved(const std::string& reason) {
    // Shared by all hosts, so changing the course doesn't repeat a message. It holds only the
    // latest reason: after A and B, a second A is shown again.
    static std::string told;
    // Returning here leaves told unchanged, so a reason that met an open box can still be shown
    // when it is reported again.
    if (told == reason || HavePopupCanvas()) return;
    told = reason;
    ShowMsg(reason);
}

void CourseHost::OnFrame() {
    triggerTimer -= Time::Delta();
    if (triggerTimer > 0) return;
    // Starts a full interval again instead of carrying over the overshoot, so two checks are never
    // closer together than intervalTime.
    triggerTimer = intervalTime;
    CheckPlayTime();
}

void CourseHost::OnAppFocus(bool hasFocus) {
    auto* study = Study();
    // Counting resumes with the focus and stops with a pause, not the other way round. Focus can
    // come back without a pause in between, so BeginPlay has to cope with being called while play
    // is already counted.
    if (hasFocus && study && PausesCount()) study->BeginPlay();
}
void CourseHost::OnAppPause(bool isPaused) {
    auto* study = Study();
    if (isPaused && study && PausesCount()) study->PausePlay();
}

// ---------- Panels

void CourseHost::ShowMsg(const std::string& msg, Action actionCancel, TextAlign textAlign,
                         const std::string& cancelTitle, const std::string& title) {
    messageBoxBehaviour->ShowMsgBox(msg, std::move(actionCancel), textAlign, cancelTitle, title);
}

void CourseHost::HideMsg() {
    // Goes through the cancel button's handler, so closing from code takes the same path as a tap
    // on the button.
    if (messageBoxBehaviour->IsShowMsgBox()) messageBoxBehaviour->OnClickCancel();
}

void CourseHost::ShowConfirmBox(const std::string& msg, Action actionConfirm, Action actionCancel, TextAlign textAlign,
                                const std::string& leftButtonTitle, const std::string& rightButtonTitle,
                                const std::string& title) {
    QuestionBox().ShowConfirmBox(msg, std::move(actionConfirm), std::move(actionCancel), textAlign, leftButtonTitle,
                        rightButtonTitle, title);
}

// Some hosts have one box for both.
MessageBoxBehaviour& CourseHost::QuestionBox() const { return confirmBoxBehaviour ? *confirmBoxBehaviour : *messageBoxBehaviour; }

void CourseHost::AskChild(const std::string& msg, const char* picture, Action actionConfirm, Action actionCancel,
                          const char* pictureOfCancel) {
    ShowConfirmBox(msg, std::move(actionConfirm), std::move(actionCancel));
    // QuestionBox picks the same box as ShowConfirmBox did, so the pictures land on the question
    // just opened.
    QuestionBox().ShowPictures(picture, pictureOfCancel);
}

void CourseHost::AskToLeave(Action leave) {
    PlayOnce(Load<AudioClip>("Audios/Common/return"), 1, "ReturnVoice");
    // No cancel action is given: a child who stays simply closes the box.
    AskChild("确定要退出吗？", "ui/home", std::move(leave));
}

void CourseHost::ShowLoading(const std::string& title, Action givenUp) { loadingBehaviour->ShowLoading(title, std::move(givenUp)); }
void CourseHost::HideLoading() { loadingBehaviour->HideLoading(); }

void CourseHost::ShowParentalgate(Action correctAction, Action cancelAction, const std::string& msg) {
    if (parentalgateUI)
        return parentalgateUI->ShowParentalgate(std::move(correctAction), std::move(cancelAction), msg, {});
    LogWarning("this host has no parental gate");
    // Without a gate the answer counts as cancelled. Calling correctAction here would open what
    // the gate protects to a child.
    if (cancelAction) cancelAction();
}

void CourseHost::ShowProgress(const std::string& title, const std::string& msg, bool isloading) {
    // A host without a progress panel ignores all three progress calls, so callers needn't ask
    // first.
    if (progressUI) progressUI->ShowPanel(title, msg, isloading);
}
void CourseHost::UpdateProgress(float progress) {
    if (progressUI) progressUI->UpdateProgress(progress);
}
void CourseHost::CloseProgress() {
    if (progressUI) progressUI->CloseProgress();
}

// Each panel is checked for null first, so this can be asked of hosts that lack some of them.
// TellNotSaved relies on it to avoid covering an open box. The back button doesn't count as a
// popup.
bool CourseHost::HavePopupCanvas() const {
    return (messageBoxBehaviour && messageBoxBehaviour->IsShowMsgBox()) ||
           (confirmBoxBehaviour && confirmBoxBehaviour->IsShowBox()) ||
           (loadingBehaviour && loadingBehaviour->IsShowLoading()) ||
           (parentalgateUI && parentalgateUI->IsShowParentalgate()) || (progressUI && progressUI->IsShowProgress());
}

// ---------- Back button

void CourseHost::ShowBtnBack(bool noAlertMsg) {
    if (LoadingCtrl::getInstance().IsLeaving()) return;  // otherwise the button would stay over the next screen
    gameBackBehaviour->ShowBtnBack(noAlertMsg);
}
void CourseHost::ShowBtnBack(Action actionBack, Action actionReset, bool noAlertMsg, CustomAction actionCustom) {
    gameBackBehaviour->ShowBtnBack(std::move(actionBack), std::move(actionReset), noAlertMsg, actionCustom);
}
void CourseHost::SetBtnBackCustom(const CustomAction& actionCustom) {
    gameBackBehaviour->SetBtnBackCustom(actionCustom);
}
void CourseHost::HideBtnBack() { gameBackBehaviour->HideBtnBack(); }
// Share hides the button with this while its panel is open and reads GetIsShowStatus when the
// panel closes. The status must therefore survive this call, or the button would not come back.
void CourseHost::HideBtnBackNoStatus() { gameBackBehaviour->HideBtnBackNoStatus(); }
bool CourseHost::GetIsShowStatus() const { return gameBackBehaviour->GetIsShowStatus(); }
