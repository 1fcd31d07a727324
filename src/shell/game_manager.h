#pragma once
#include "shell/course_host.h"
#include "shell/course_screens.h"

class TransitionBehaviour;

// The host of all courses but Pinyin. A course entry sets the course type, calls `DestoryInstance`, and then
// `Instance`, so that the new host wears the course's dress.
class GameManager : public CourseHost {
public:
    static GameManager* Instance();  // made on first use, from the template of the course that is open then
    static GameManager* GetInstance() { return Instance(); }
    static void DestoryInstance();
    void Init() {}  // for those who only want it to be there

    // The gate's second form.
    void ShowParentalgate2(Action correctAction, Action cancelAction = {}, const std::string& msg = {},
                           const std::string& txt = {});
    using CourseHost::UpdateProgress;
    void UpdateProgress(float progress, int64_t downloadLength, int64_t totalLength);  // in bytes

    // One at a time: a second one is dropped. With a key, the parent can tick not to be reminded; whoever asks for the
    // alert reads the key before.
    void ShowNetworkAlert(const std::string& msg, const std::string& alertSettingKey = {}, Action actionConfirm = {},
                          const std::string& audio = {}, TextAlign textAlign = TextAlign::MiddleCenter,
                          const std::string& confirmTitle = {}, const std::string& title = {});

    // Covers the screen, and then starts the controller that `LoadingCtrl` has in hand. It hides by itself when the new
    // scene tells that it is ready (MsgConst::LoadSceneComplete).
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
    static Ref<SceneObject> handedOn;  // the transition of the last host, until the next one is there
    Ref<SceneObject> transition;
    AppType counted = currentAppType;  // whose time was looked at last
};
