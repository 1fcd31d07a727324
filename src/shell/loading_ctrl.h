#pragma once
#include "engine/scene/scenes.h"
#include "shell/course_screens.h"

// A way to a scene that needs a loading or transition screen. Fill in the fields and hand it to `LoadingCtrl`:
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
    Action ActionBack;   // for the back button, also on the loading screen; none: leads to the literacy map
    Action ActionReset;  // plays the level again
    bool NoAlertMsg = false;
    std::function<void(SceneObject*)> ActionBackCustom;

    virtual void Begin() = 0;  // called once the screen is covered
    virtual void Cancel();     // the child has left meanwhile: the scene mustn't open any more

protected:
    SC_PRIVATE;
    // The task goes on when the host of the course is replaced.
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
    bool clearResources = false;  // only the figures' data
    std::string sceneName;
    bool NoAddBackButton = true;

    void Begin() override { Run(Reach()); }

private:
    Task<> Reach();
};

// The map of a course; hides the back button.
class LoadMainSceneCtrl : public BaseLoadCtrl {
public:
    bool clearResources = false;  // everything that the last level has loaded
    std::string sceneName;

    void Begin() override { Run(Reach()); }

private:
    Task<> Reach();
};

// Back from a level to where it was opened. Removes all listeners whose keys don't begin with "Main_".
class LoadBackSceneCtrl : public BaseLoadCtrl {
public:
    // Goes there at once and clears the queue. Frees what the level has loaded, and hides the back button.
    static void Return(const std::string& sceneName, LoadingType type = CurrentScreens().loading);

    bool ClearResources = false;
    std::string BackSceneName;

    void Begin() override { Run(Reach()); }

private:
    Task<> Reach();
};

// The video scene finds its list of films here, through `LoadingCtrl::GetCurrent`.
class LoadVideoSceneCtrl : public BaseLoadCtrl {
public:
    std::vector<std::string> VideoList, VideoNameList;
    int LevelId = 0;
    bool inBundle = false;
    std::string VideoSceneName;  // empty: the course's own
    bool NoAddBackButton = false;

    void Begin() override;
};

// The queue of loading controllers, and the current one.
class LoadingCtrl : public Object {
public:
    static LoadingCtrl& getInstance();

    void AddScene(Shared<BaseLoadCtrl> ctrl) { sceneQueue.push_back(std::move(ctrl)); }
    void RemoveScene() { sceneQueue.clear(); }  // keeps the current one
    bool HaveScene() const { return !sceneQueue.empty(); }

    // Makes the next controller current and shows its screen. If the queue is empty, the current one starts again.
    void GoLoading();
    void LoadScene();  // called by the screens once they cover everything
    void GoBack();     // called by their back button
    Shared<BaseLoadCtrl> GetCurrent() const { return currentItem; }

    bool IsLoading = false;  // until the scene is reached
    bool IsLeaving() const { return IsLoading && leftScene == World::SceneNumber(); }  // the open scene is about to be replaced

private:
    SC_PRIVATE;
    std::vector<Shared<BaseLoadCtrl>> sceneQueue;
    Shared<BaseLoadCtrl> currentItem;
    int leftScene = -1;
    bool hasLeft = false;  // the back button has ended this loading
};
