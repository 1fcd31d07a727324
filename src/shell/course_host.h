#pragma once
#include "net/crash_reporter.h"
#include "shell/services.h"
#include "ui/boxes/message_box.h"

class GameBackBehaviour;
class LoadingBehaviour;

// The one scene object that outlives the scenes of its course. It owns everything that may appear in front of any
// screen (boxes, loading panel, parental gate, download progress, back button), and runs tasks that must survive the
// scene change which they cause:
//
//   GameManager::Instance()->ShowMsg("网络不好，请联系家长。");
//   GameManager::Instance()->Start(FetchList(callback));
//
// Tasks end silently with the host, and there is a new host whenever the child enters another course. `GameManager` is
// the host of all courses but Pinyin, which has `GameManagerSpell`.
class CourseHost : public Component {
public:
    // ---------- Boxes: one message and one question at a time; a new one replaces the old
    void ShowMsg(const std::string& msg, Action actionCancel = {}, TextAlign textAlign = TextAlign::MiddleCenter,
                 const std::string& cancelTitle = {}, const std::string& title = {});
    void HideMsg();  // when the message is no longer true
    // The left button confirms, the right one cancels.
    void ShowConfirmBox(const std::string& msg, Action actionConfirm = {}, Action actionCancel = {},
                        TextAlign textAlign = TextAlign::MiddleCenter, const std::string& leftButtonTitle = {},
                        const std::string& rightButtonTitle = {}, const std::string& title = {});
    // For children who can't read the question: a picture shows what will be done, a triangle continues what they were doing.
    void AskChild(const std::string& msg, const char* picture, Action actionConfirm, Action actionCancel = {},
                  const char* pictureOfCancel = "ui/play");
    void AskToLeave(Action leave);  // asks aloud, since a child can't read the question

    // `givenUp` runs when somebody cancels the wait.
    void ShowLoading(const std::string& title = "正在加载...", Action givenUp = {});
    void HideLoading();

    // On a host without a gate, `cancelAction` runs at once.
    void ShowParentalgate(Action correctAction, Action cancelAction = {}, const std::string& msg = {});

    void ShowProgress(const std::string& title, const std::string& msg, bool isloading = false);
    void UpdateProgress(float progress);  // 0 to 1
    void CloseProgress();

    bool HavePopupCanvas() const;  // whether any of these is showing

    // ---------- Back button: the overloads without actions keep the previous ones
    using CustomAction = std::function<void(SceneObject* button)>;
    void ShowBtnBack() { ShowBtnBack(false); }
    void ShowBtnBack(bool noAlertMsg);
    void ShowBtnBack(Action actionBack, Action actionReset, bool noAlertMsg = false, CustomAction actionCustom = {});
    void SetBtnBackCustom(const CustomAction& actionCustom);
    void HideBtnBack();
    void HideBtnBackNoStatus();  // temporarily: `GetIsShowStatus` still says whether it is wanted
    bool GetIsShowStatus() const;

    // Counts game time: a paused level delays the call.
    TaskHandle WaitAction(float second, Action actionCallback) { return After(second, std::move(actionCallback)); }
    CrashReporter* GetExceptionBehaviour() const { return exceptionBehaviour; }

    void OnWake() override;
    void OnStart() override;
    void OnFrame() override;
    void OnAppFocus(bool hasFocus) override;
    void OnAppPause(bool isPaused) override;

protected:
    SC_PRIVATE;
    virtual float ScaleFactor() const = 0;
    virtual const Course& OwnCourse() const { return CurrentCourse(); }
    virtual const char* FirstInstallKey() const = 0;
    virtual CrashReporter* NewReporter() const = 0;
    virtual StudyTime* Study() const = 0;         // of the open course; may be null
    virtual bool PausesCount() const { return true; }
    virtual void CheckPlayTime() = 0;             // once a second

    void TellNotSaved(const std::string& reason);

    template <class T> T* FindPanel(const char* name) const {
        auto* child = object->Find(name);
        return child ? child->Get<T>() : nullptr;
    }

    Ref<CrashReporter> exceptionBehaviour;
    MessageBoxBehaviour& QuestionBox() const;
    Ref<MessageBoxBehaviour> messageBoxBehaviour, confirmBoxBehaviour;
    Ref<LoadingBehaviour> loadingBehaviour;
    Ref<GameBackBehaviour> gameBackBehaviour;
    Ref<ParentalGate> parentalgateUI;
    Ref<ProgressPanel> progressUI;
    float triggerTimer = 0;  // until the next check of the play time

    static constexpr float intervalTime = 1;
};

// The title and the hubs belong to no course: time there doesn't count as play, and no rest begins.
bool IsOutsideCourses(const std::string& sceneName);
