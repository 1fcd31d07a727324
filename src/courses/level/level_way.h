#pragma once
#include "courses/level/level_scene_helper.h"

// How the way through a level differs between courses, with a row for each in level_way.cpp. A function that a course
// doesn't need is null, and requests for it are ignored.
struct LevelSceneHelper::Way {
    static const Way& Current();
    static const Way kLiteracy, kMath, kEnglish, kPinyin;

    LoadingType transition;
    bool oneAtATime = false;        // requests are dropped while a scene is loading
    bool hasBackButton = false;     // the host's back button; otherwise the level has a tool bar
    bool skipsMissingFilms = false;
    bool countsScenes = false;      // keeps coins and progress for each scene until the level ends
    bool namesTests = false;        // scenes opened by their name alone belong to a test

    std::string (*films)() = nullptr;                                  // their folder
    void (*open)(const std::string& scene, LoadingType) = nullptr;     // of the open level
    void (*begin)() = nullptr;
    void (*again)() = nullptr;
    void (*before)() = nullptr;                                        // the arrows of the tool bar
    void (*next)() = nullptr;
    std::string (*cameFrom)() = nullptr;                               // the scene to go back to; empty for the literacy map
    void (*complete)() = nullptr;
    void (*showOver)() = nullptr;

    bool IsHeld() const { return oneAtATime && LoadingCtrl::getInstance().IsLoading; }
};

int SceneNumber(const std::string& sceneName);  // "scene_3" is 3; others are 0

// The files of a scene and what it needs. Empty ones aren't loaded.
struct SceneFiles {
    std::string scene, assets, code;
};

// Queues a scene for loading, with the level's ways to leave and restart it.
void AddToWay(Shared<BaseLoadCtrl> way, LoadingType);

template <class Controller>
void OpenPackScene(const std::string& sceneName, const SceneFiles& files, const std::string& module, LoadingType type, bool clearsFigures,
                   bool showsBackButton = false) {
    auto way = Make<Controller>();
    way->ModuleName = module;
    way->LevelId = LevelSceneHelper::LevelId;
    way->AssemblyPath = files.code;
    way->AssetPath = files.assets;
    way->ScenePath = files.scene;
    way->SceneName = sceneName;
    way->clearMainResources = clearsFigures;
    way->NoAddBackButton = !showsBackButton;
    AddToWay(way, type);
    LevelSceneHelper::GoLoading();
}
