/*
 * Opens the game of the radical in ItemId and gives that game its files, its coins and its way
 * back. LoadScene takes the code and scene from the radical's pack or from a library pack, while
 * GetConfigPath points to the radical's own pack. ItemId must therefore be set before the other
 * calls and stay the same while the game runs. Record and Complete each keep the number of the
 * scene they last served.
 */
#include "courses/literacy/radicals/radical_scene_helper.h"

#include "anim/vom_skeleton_factory.h"
#include "base/kept_picture.h"
#include "content/module_catalogues.h"
#include "courses/level/level_scene_helper.h"
#include "hotfix/hot_patch_ctrl.h"
#include "progress/rewards/gold_service.h"
#include "shell/audio_helper.h"

SC_STATIC(RadicalSceneHelper, ItemId, LoadScene, GoLoading, ActionBack, Record, Complete, EnablePlayBgAudio, GetConfigPath, ShowGoldCollector,
          PlayAudioStreamingAssets, AudioEffectCallback, CreateSprite, CreateCard)

namespace {

constexpr int kCoinsOfGame = 2;
SideResService& Radicals() { return SideResService::getInstance(); }

}  // namespace

std::string RadicalSceneHelper::GetConfigPath() { return Radicals().GetItemPath(ItemId); }
bool RadicalSceneHelper::EnablePlayBgAudio() { return LevelSceneHelper::EnablePlayBgAudio(); }
void RadicalSceneHelper::GoLoading() { LoadingCtrl::getInstance().GoLoading(); }

void RadicalSceneHelper::LoadScene(const std::string& sceneName, bool immediately) {
    auto record = Radicals().GetResInfo(ItemId);
    // The name becomes part of a file path, so anything but a plain file name is refused, as is a
    // radical without a record.
    if (!record || !IsPlainFileName(sceneName)) return LogWarning("the radical " + std::to_string(ItemId) + " has no scene " + sceneName);
    auto way = Make<LoadHotPatchCtrl>();
    auto take = [&](auto& packs, int id) {
        way->ScenePath = packs.GetAssetBundleFilePath(id, sceneName);
        way->AssetPath = packs.GetAssetBundleFilePath(id, "levelresources");
        way->AssemblyPath = packs.GetDllFilePath(id);
    };
    // All three paths come from one pack. With a GenericId of 7 they point into library pack 7,
    // and with 0 into the radical's pack; ModuleName and LevelId remain the radical's in both
    // cases.
    if (record->GenericId < 1) take(Radicals(), ItemId);
    else take(GenericResService::getInstance(), record->GenericId);
    way->ModuleName = Radicals().ModuleName();
    way->LevelId = ItemId;
    way->SceneName = sceneName;
    way->ActionBack = &ActionBack;
    way->LoadSceneType = LoadingType::TransitionPlay;
    LoadingCtrl::getInstance().AddScene(way);
    // Otherwise the scene is only added, and the caller starts it later with GoLoading.
    if (immediately) GoLoading();
}

void RadicalSceneHelper::ActionBack() { LoadBackSceneCtrl::Return("PlayerChineseRadical"); }

// Both pay once per scene, however often the game calls them.
void RadicalSceneHelper::Record() {
    static int wonScene = -1;
    if (wonScene == World::SceneNumber()) return;
    wonScene = World::SceneNumber();
    GoldService::getInstance().Earn(AddGoldType::Stroke, kCoinsOfGame, ItemId);
}
void RadicalSceneHelper::Complete() {
    // This mark is separate from Record's, because a game may have called Record earlier in the
    // scene and must still be able to go back.
    static int endedScene = -1;
    if (endedScene == World::SceneNumber()) return;
    endedScene = World::SceneNumber();
    Record();
    ActionBack();
}

void RadicalSceneHelper::ShowGoldCollector(int goldCount, int faceAnimation, Action callback) {
    LevelSceneHelper::ShowGoldCollector(goldCount, faceAnimation, std::move(callback));
}

// ---------- Files of the pack

Task<> RadicalSceneHelper::PlayAudioStreamingAssets(Ref<AudioSource> audioSource, std::string audioPath, Action callback) {
    if (IsPlainFileName(audioPath)) co_await AudioHelper::PlayDownloadAudio(audioSource, GetConfigPath() + "Audio/" + audioPath + ".mp3", std::move(callback));
}

Task<> RadicalSceneHelper::AudioEffectCallback(float seconds, Action callback) { return AudioHelper::AudioEffectCallback(seconds, std::move(callback)); }

Task<> RadicalSceneHelper::CreateSprite(std::function<void(Shared<Texture>)> callback) {
    auto file = GetConfigPath() + "Audio/PPImage.png";
    if (auto picture = co_await ReadPicture(file)) callback(picture);
    else LogError("Error Downloading Texture2D " + file);
}

Task<> RadicalSceneHelper::CreateCard(int cardIndex, std::function<void(int, Ref<ArmatureView>)> callback) {
    auto folder = GetConfigPath() + "GameWord/", name = "Gold_" + std::to_string(ItemId);
    auto& factory = *VomSkeletonFactory::GetVomFactory();
    // The atlas is loaded only after the skeleton, and Build runs only when both succeeded. The
    // name holds the radical's id, such as Gold_12 for 12, so the data of two radicals stay apart.
    bool isWhole = factory.LoadSkeleton(folder + "skeleton", name) && factory.LoadAtlas(folder + "texture", name);
    if (auto* card = isWhole ? factory.Build("adsuaiwosd", name) : nullptr) callback(cardIndex, card);
    // Nothing is awaited above; this statement makes the function a coroutine, as its Task result
    // requires.
    co_return;
}
