#pragma once
#include "courses/level/level_scene_helper.h"

// What makes the way through a level differ from course to course: a row for each in level_way.cpp. What a course doesn't
// have is empty, and asking for it does nothing.
struct LevelSceneHelper::Way {
    static const Way& Current();

    LoadingType transition;
    bool oneAtATime = false;        // what is asked for while a scene is on its way is dropped
    bool hasBackButton = false;     // that of the host; else the level has a tool bar
    bool skipsMissingFilms = false;
    bool countsScenes = false;      // coins and progress of each, until the level ends
    bool namesTests = false;        // a scene that is named alone is one of a test

    std::string (*films)() = nullptr;                                  // their folder
    void (*open)(const std::string& scene, LoadingType) = nullptr;     // of the open level
    void (*begin)() = nullptr;
    void (*again)() = nullptr;
    void (*before)() = nullptr;                                        // the arrows of the tool bar
    void (*next)() = nullptr;
    std::string (*cameFrom)() = nullptr;                               // the scene; empty for the literacy map
    void (*complete)() = nullptr;
    void (*showOver)() = nullptr;

    bool IsHeld() const { return oneAtATime && LoadingCtrl::getInstance().IsLoading; }
};

int SceneNumber(const std::string& sceneName);  // "scene_3" is 3; others are 0

// Where a scene and what it needs lie. What is empty isn't loaded.
struct SceneFiles {
    std::string scene, assets, code;
};

// Puts what leads to a scene on the way, with the ways out of it.
void AddToWay(Shared<BaseLoadCtrl> way, LoadingType);

template <class Controller>
void OpenPackScene(const std::string& sceneName, const SceneFiles& files, const std::string& module, LoadingType type, bool clearsFigures,
                   bool showsBackButton = false) {
    auto way = Make<Controller>();
    way->ModuleName = module;
    way->LevelId = LevelSceneHelper::LevelId;
    way->AssemblyPath = files.code, way->AssetPath = files.assets, way->ScenePath = files.scene;
    way->SceneName = sceneName;
    way->clearMainResources = clearsFigures;
    way->NoAddBackButton = !showsBackButton;
    AddToWay(way, type);
    LevelSceneHelper::GoLoading();
}
