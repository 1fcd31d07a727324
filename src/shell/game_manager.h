#pragma once
#include "shell/course_host.h"
#include "shell/course_screens.h"

class TransitionBehaviour;

// The host of all courses but Pinyin. On the way into a course, `currentAppType` is set first, then `DestoryInstance`
// and `Instance` are called, so that the new host has that course's look.
class GameManager : public CourseHost {
public:
    static GameManager* Instance();  // made on first use, from the template of the open course
    static GameManager* GetInstance() { return Instance(); }
    static void DestoryInstance();
    void Init() {}  // for callers that only need the instance to exist

    // The gate's second form.
    void ShowParentalgate2(Action correctAction, Action cancelAction = {}, const std::string& msg = {},
                           const std::string& txt = {});
    using CourseHost::UpdateProgress;
    void UpdateProgress(float progress, int64_t downloadLength, int64_t totalLength);  // in bytes

    // One at a time: a second alert is dropped. With a key, parents can tick not to be reminded again; the caller must
    // check the key first.
    void ShowNetworkAlert(const std::string& msg, const std::string& alertSettingKey = {}, Action actionConfirm = {},
                          const std::string& audio = {}, TextAlign textAlign = TextAlign::MiddleCenter,
                          const std::string& confirmTitle = {}, const std::string& title = {});

    // Covers the screen, then starts the current controller of `LoadingCtrl`. The transition hides by itself when the
    // new scene is ready (MsgConst::LoadSceneComplete).
    void ShowTransition(bool autoTranstion, LoadingType loadingType);
    void HideTransition();
    bool IsShowTransition = false;

    void BackIsInstallation(const std::string&) {}

    void OnWake() override;
    void OnStart() override;

protected:
    float ScaleFactor() const override;
    const char* FirstInstallKey() const override;
    CrashReporter* NewReporter() const override { return object->Add<ExceptionBehaviour>(); }
    StudyTime* Study() const override;
    bool PausesCount() const override;
    void CheckPlayTime() override;

private:
    SC_PRIVATE;
    TransitionBehaviour* ShownTransition() const;
    void TakeTransition(SceneObject* screen);

    static Ref<GameManager> _instance;
    static Ref<SceneObject> handedOn;  // the last host's transition, until the next host exists
    Ref<SceneObject> transition;
    AppType counted = currentAppType;  // the course whose play time was checked last
};
