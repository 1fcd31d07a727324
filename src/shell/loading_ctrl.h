#pragma once
#include "engine/scene/scenes.h"
#include "shell/course_screens.h"

// One way of reaching a scene that needs a loading or transition screen. Fill in the fields, hand it to `LoadingCtrl`:
//
//   auto way = Make<LoadPackageSceneCtrl>();
//   way->sceneName = "BookScene";
//   way->LoadSceneType = LoadingType::TransitionCard;
//   LoadingCtrl::getInstance().AddScene(way);
//   LoadingCtrl::getInstance().GoLoading();
class BaseLoadCtrl : public Object {
public:
    LoadingType LoadSceneType = CurrentScreens().loading;
    bool AutoTranstion = false;
    Action ActionBack;   // of the back button, that of the loading screen included; none leads to the literacy map
    Action ActionReset;  // plays the level again
    bool NoAlertMsg = false;
    std::function<void(SceneObject*)> ActionBackCustom;

    virtual void Begin() = 0;  // called when the screen covers everything
    virtual void Cancel();     // the child has left meanwhile: the scene must not open any more

protected:
    SC_PRIVATE;
    // In a task that goes on when the host of the course changes.
    void Run(Task<> way);
    Task<> Open(std::string sceneName, ScenesOf first = ScenesOf::Program);
    void ShowBtnBack() const;
    static void Arrived();

private:
    TaskHandle running;
    Shared<SceneLoad> load;
};

// A scene of the program, or of a pack that is loaded already.
class LoadPackageSceneCtrl : public BaseLoadCtrl {
public:
    bool clearResources = false;  // data of figures only
    std::string sceneName;
    bool NoAddBackButton = true;

    void Begin() override { Run(Reach()); }

private:
    Task<> Reach();
};

// The map of a course; the back button goes.
class LoadMainSceneCtrl : public BaseLoadCtrl {
public:
    bool clearResources = false;  // all that the last level has loaded
    std::string sceneName;

    void Begin() override { Run(Reach()); }

private:
    Task<> Reach();
};

// Back from a level to where it was opened. Listeners whose keys don't begin with "Main_" end here.
class LoadBackSceneCtrl : public BaseLoadCtrl {
public:
    // At once, whatever was still to come. What the level has loaded goes, and so does the back button.
    static void Return(const std::string& sceneName, LoadingType type = CurrentScreens().loading);

    bool ClearResources = false;
    std::string BackSceneName;

    void Begin() override { Run(Reach()); }

private:
    Task<> Reach();
};

// The video scene reads what it shall play from here, through `LoadingCtrl::GetCurrent`.
class LoadVideoSceneCtrl : public BaseLoadCtrl {
public:
    std::vector<std::string> VideoList, VideoNameList;
    int LevelId = 0;
    bool inBundle = false;
    std::string VideoSceneName;  // none: that of the course
    bool NoAddBackButton = false;

    void Begin() override;
};

// The queue of loading controllers, and the one in hand.
class LoadingCtrl : public Object {
public:
    static LoadingCtrl& getInstance();

    void AddScene(Shared<BaseLoadCtrl> ctrl) { sceneQueue.push_back(std::move(ctrl)); }
    void RemoveScene() { sceneQueue.clear(); }  // the one in hand stays
    bool HaveScene() const { return !sceneQueue.empty(); }

    // Takes the next one and shows its screen. With an empty queue the last one is tried again.
    void GoLoading();
    void LoadScene();  // the screens call this when they cover everything
    void GoBack();     // their back button
    Shared<BaseLoadCtrl> GetCurrent() const { return currentItem; }

    bool IsLoading = false;  // until the scene is reached
    bool IsLeaving() const { return IsLoading && leftScene == World::SceneNumber(); }  // the open scene, for another one

private:
    SC_PRIVATE;
    std::vector<Shared<BaseLoadCtrl>> sceneQueue;
    Shared<BaseLoadCtrl> currentItem;
    int leftScene = -1;
    bool hasLeft = false;  // the back button has ended this load
};
