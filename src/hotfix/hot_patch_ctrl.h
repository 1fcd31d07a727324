#pragma once
#include "hotfix/load_queue.h"
#include "shell/loading_ctrl.h"

// Loads and opens a scene whose code and resources come from a pack:
//
//   auto way = Make<LoadHotPatchCtrl>();
//   way->ModuleName = packs.ModuleName();
//   way->LevelId = 7;
//   way->AssemblyPath = packs.GetDllFilePath(7);
//   way->AssetPath = packs.GetAssetBundleFilePath(7, "levelresources");
//   way->ScenePath = packs.GetAssetBundleFilePath(7, "scene_1");
//   way->SceneName = "scene_1";
//
// Empty fields are skipped. If something can't be loaded, a message says so and the child is led back.
class LoadHotPatchCtrl : public BaseLoadCtrl {
public:
    bool clearMainResources = false;  // clears only the data of figures
    std::string ModuleName;
    int LevelId = 0;
    std::string AssemblyPath, AssetPath, ScenePath;
    std::vector<std::string> ScenePathList;  // further scenes
    std::string SceneName;
    std::string SkeletonCacheFilePath;
    bool NoAddBackButton = false;

    void Begin() override { Run(Reach()); }
    void Cancel() override;

protected:
    virtual void LoadSceneComplete();

private:
    Task<> Reach();
    Shared<LoadQueue> NewQueue() const;
    static void TellFailure(const std::string& message);

    Shared<LoadQueue> queue;
};

// Opens a level of a course, which has its own tools instead of the back button.
class LevelHotPatchCtrl : public LoadHotPatchCtrl {
protected:
    void LoadSceneComplete() override;
};
