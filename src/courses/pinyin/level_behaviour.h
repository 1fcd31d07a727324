#pragma once
#include "engine/prelude.h"
#include "engine/scene/scenes.h"
#include "hotfix/load_queue.h"

// Brings the next scene of a Pinyin level into memory, with the code and pictures of its pack, and then changes to it. It sits
// on the loading scene, on that of the films, which play meanwhile, or on the course's host behind its clouds. What can't be
// loaded is told once, and leads to the main screen.
class LevelBehaviour : public Component {
public:
    void ChangeSceneForLoadingScene();  // when all is there; nothing before that
    void ChangeSceneForVideoScene();    // the films are over: what is still missing comes in the loading scene

    void OnStart() override { Start(Load()); }
    void OnDestroy() override;

private:
    SC_PRIVATE;
    Task<> Load();
    Task<std::string> LoadSceneOfPack(std::string name);  // comes back with what has gone wrong
    void ChangeScene();

    Shared<SceneLoad> nextScene;  // held back until the change
    std::string failure;
    bool isReady = false, isChangingScene = false;
};

// The loading scene: on to the level as soon as it is there.
class LoadingSceneBehaviour : public Component {
public:
    void OnStart() override;
};
