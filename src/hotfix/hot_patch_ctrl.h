#pragma once
#include "hotfix/load_queue.h"
#include "shell/loading_ctrl.h"

// The way to a scene whose code and resources come from a pack:
//
//   auto way = Make<LoadHotPatchCtrl>();
//   way->ModuleName = packs.ModuleName();
//   way->LevelId = 7;
//   way->AssemblyPath = packs.GetDllFilePath(7);
//   way->AssetPath = packs.GetAssetBundleFilePath(7, "levelresources");
//   way->ScenePath = packs.GetAssetBundleFilePath(7, "scene_1");
//   way->SceneName = "scene_1";
//
// What is left empty isn't loaded. When something can't be loaded, the child is told and led back.
class LoadHotPatchCtrl : public BaseLoadCtrl {
public:
    bool clearMainResources = false;  // data of figures only
    std::string ModuleName;
    int LevelId = 0;
    std::string AssemblyPath, AssetPath, ScenePath;
    std::vector<std::string> ScenePathList;  // further ones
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

// To a level of a course, which has tools of its own instead of the back button.
class LevelHotPatchCtrl : public LoadHotPatchCtrl {
protected:
    void LoadSceneComplete() override;
};
