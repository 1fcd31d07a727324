/*
 * A scene for trying things by hand: its methods start a loading that returns to this same scene,
 * switch the course, or show one of the host's panels.
 */
#include "base/message_keys.h"
#include "shell/game_manager.h"
#include "shell/loading_ctrl.h"
#include "ui/messenger.h"

// Buttons for every way between two scenes, and for everything that the host can show.
class WaysSample : public Component {
public:
    // From this scene to itself.
    void Go(LoadingType type) {
        auto way = Make<LoadPackageSceneCtrl>();
        way->sceneName = "Ways";
        way->LoadSceneType = type;
        // With this action set, LoadingCtrl::GoBack returns here instead of opening the literacy
        // map.
        way->ActionBack = [] { LoadScene("Ways"); };
        auto& loading = LoadingCtrl::getInstance();
        loading.AddScene(way);
        loading.GoLoading();
    }
    void Enter(AppType course) {
        // Changed before the host is dropped, so that the Instance() call that follows already
        // sees the new course.
        currentAppType = course;
        GameManager::DestoryInstance();
        GameManager::Instance()->ShowMsg("这里是" + CurrentCourse().name);
    }
    void Ask() {
        GameManager::Instance()->ShowConfirmBox("真的要删除这一课吗？",
                                                [] { GameManager::Instance()->ShowMsg("已经删除了。"); });
    }
    void Wait() { GameManager::Instance()->ShowLoading(); }
    void Alert() { GameManager::Instance()->ShowNetworkAlert("当前不是WiFi网络，请注意流量。", "Sample_NetworkAlert"); }
    void ShowBack(bool canPlayAgain) {
        auto leave = [] { GameManager::Instance()->ShowMsg("离开了。"); };
        // Without playing again, an empty Action is passed as the reset action.
        GameManager::Instance()->ShowBtnBack(leave, canPlayAgain ? Action(leave) : Action());
    }

    // LoadPackageSceneCtrl, which Go uses, doesn't broadcast this on arrival, so the scene does
    // it.
    void OnStart() override { Messenger::Broadcast(MsgConst::LoadSceneComplete); }
};
SC_CLASS(WaysSample, Component, Go, Enter, Ask, Wait, Alert, ShowBack)
