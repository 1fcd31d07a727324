/*
 * Puts a talk level's film and scenes into LoadingCtrl's queue and leads back out of it. Begin
 * stores the level number first, because the file paths are built from it, and ActionReset then
 * queues the film and the first scene. Each queued step carries ActionBack and ActionReset, so a
 * scene can leave or start the level over.
 */
#include "courses/english/talk/nature_talk.h"

#include "content/module_catalogues.h"
#include "hotfix/hot_patch_ctrl.h"
#include "shell/package_scene_helper.h"

SC_STATIC(EnglishNatureTalkSceneHelper, LevelId, IsNewMainScene, Begin, (LoadVideo, const std::string&, bool), LoadScene, LoadPackageScene, ActionBack, ActionReset,
          Complete, GoLoading)

namespace {

using Helper = EnglishNatureTalkSceneHelper;

EnglishNatureTalkResService& Packs() { return EnglishNatureTalkResService::getInstance(); }

// The step must be complete before it is handed over, since the pointer is moved into the queue.
void Add(Shared<BaseLoadCtrl> way, LoadingType type, bool immediately) {
    way->LoadSceneType = type;
    way->ActionBack = &Helper::ActionBack;
    way->ActionReset = &Helper::ActionReset;
    LoadingCtrl::getInstance().AddScene(std::move(way));
    if (immediately) Helper::GoLoading();
}

}  // namespace

void EnglishNatureTalkSceneHelper::Begin(int level) {
    LevelId = level;
    ActionReset();
}
void EnglishNatureTalkSceneHelper::ActionReset() {
    LoadingCtrl::getInstance().RemoveScene();
    // Only the second call starts loading, when both steps are in the queue. If the film is
    // missing, the scene comes first.
    LoadVideo("talk_1.mp4", false);
    LoadScene("scene_1", true);
}

// VideoNameList and VideoList grow together, so the same index means the same film. If no film is
// left, nothing is queued and immediately has no effect.
void EnglishNatureTalkSceneHelper::LoadVideo(const std::vector<std::string>& videoNameList, bool immediately) {
    auto way = Make<LoadVideoSceneCtrl>();
    way->LevelId = LevelId;
    for (auto& name : videoNameList) {
        if (!IsPlainFileName(name) || !FileExists(Packs().GetVideoFilePath(LevelId, name))) continue;
        way->VideoNameList.push_back(name);
        way->VideoList.push_back(Packs().GetVideoFilePath(LevelId, name));
    }
    if (!way->VideoList.empty()) Add(way, LoadingType::Transition1, immediately);
}

void EnglishNatureTalkSceneHelper::LoadScene(const std::string& sceneName, bool immediately) {
    auto way = Make<LoadHotPatchCtrl>();
    way->ModuleName = Packs().ModuleName();
    way->LevelId = LevelId;
    way->SceneName = sceneName;
    way->ScenePath = Packs().GetAssetBundleFilePath(LevelId, sceneName);
    // Shared resources are optional: AssetPath is set only if the file exists.
    if (auto assets = Packs().GetAssetBundleFilePath(LevelId, "levelresources"); FileExists(assets)) way->AssetPath = assets;
    Add(way, LoadingType::TransitionEnglish, immediately);
}

void EnglishNatureTalkSceneHelper::LoadPackageScene(const std::string& sceneName, bool clearResource) {
    LoadingCtrl::getInstance().RemoveScene();
    auto way = Make<LoadPackageSceneCtrl>();
    way->sceneName = sceneName;
    way->clearResources = clearResource;
    Add(way, LoadingType::TransitionEnglish, true);
}

void EnglishNatureTalkSceneHelper::ActionBack() {
    // The flag is cleared as it is read, so it holds for one return only.
    bool fromLesson = std::exchange(IsNewMainScene, false);
    LoadBackSceneCtrl::Return(fromLesson ? "EnglishMainSceneNew" : "EnglishNatureTalkListScene", LoadingType::TransitionEnglish);
}
