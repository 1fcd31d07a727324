#pragma once
#include "engine/prelude.h"
#include "engine/scene/scenes.h"
#include "hotfix/load_queue.h"

// Loads the next scene of a Pinyin level, with the code and pictures of its pack, and then changes to it. It sits on the
// loading scene, on the scene that plays the films meanwhile, or on the course's host behind its clouds. If loading fails, it
// says so once and returns to the main screen.
class LevelBehaviour : public Component {
public:
    void ChangeSceneForLoadingScene();  // does nothing until everything has loaded
    void ChangeSceneForVideoScene();    // called after the films; if something is still missing, the loading scene takes over

    void OnStart() override { Start(Load()); }
    void OnDestroy() override;

private:
    SC_PRIVATE;
    Task<> Load();
    Task<std::string> LoadSceneOfPack(std::string name);  // returns the error message, if any
    void ChangeScene();

    Shared<SceneLoad> nextScene;  // activated only by the change of scene
    std::string failure;
    bool isReady = false, isChangingScene = false;
};

// The loading scene, which changes to the level as soon as it has loaded.
class LoadingSceneBehaviour : public Component {
public:
    void OnStart() override;
};
