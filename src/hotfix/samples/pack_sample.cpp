#include "content/level_catalogues.h"
#include "content/pack_queues.h"
#include "content/pack_steps.h"
#include "hotfix/hot_patch_ctrl.h"
#include "shell/game_manager.h"

// Goes the whole way of a lesson with one button: from the server's catalogue to the scenes of a pack.
class PackSample : public Component {
public:
    int level = 0;
    std::string firstScene, secondScene;

    void Play() { Start(Fetch()); }

private:
    SC_PRIVATE;
    Task<> Fetch() {
        auto& levels = LevelResService::getInstance();
        if (!levels.GetResInfo(level, LevelResType::Practise)) {
            auto listed = co_await levels.RequestResList();
            if (!listed) co_return GameManager::Instance()->ShowMsg(listed.Error().message);
        }
        auto pack = levels.GetPack(level, LevelResType::Practise);
        auto queue = Make<LevelQueue>();
        queue->AddItem(Make<DownloadQueueItem>(pack, false));
        queue->AddItem(Make<UnZipResQueueItem>(pack, false));
        queue->AddItem(Make<FileExistQueueItem>(pack, false, BundlePath(firstScene), pack->GetItemName()));
        queue->Start();
        auto prepared = co_await queue->Finished();
        if (prepared) Open();
        else GameManager::Instance()->ShowMsg(prepared.Error().message);
    }

    void Open() {
        auto& levels = LevelResService::getInstance();
        auto loading = Make<LoadHotPatchCtrl>();
        loading->ModuleName = levels.ModuleName();
        loading->LevelId = level;
        loading->AssemblyPath = levels.GetDllFilePath(level, LevelResType::Practise);
        loading->AssetPath = BundlePath("practiseresources");
        loading->ScenePathList = {BundlePath(firstScene), BundlePath(secondScene)};
        loading->SceneName = firstScene;
        loading->LoadSceneType = LoadingType::TransitionPractise;
        loading->ActionBack = [here = ActiveSceneName()] { LoadBackSceneCtrl::Return(here); };
        LoadingCtrl::getInstance().AddScene(loading);
        LoadingCtrl::getInstance().GoLoading();
    }

    std::string BundlePath(const std::string& name) const {
        return LevelResService::getInstance().GetAssetBundlePath(level, LevelResType::Practise) + name;
    }
};
SC_CLASS(PackSample, Component, level, firstScene, secondScene, Play)
