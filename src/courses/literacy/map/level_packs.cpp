/*
 * Works out which packs and which scene file must be present before a literacy level or test can
 * open. NeedsOf sorts the id: a built-in level needs nothing, a test goes to NeedsOfTest, and the
 * rest are looked up in the level catalogue. If a catalogue lacks an entry, the result is a
 * failure with a message to tap again, together with a new request for that catalogue.
 */
#include "courses/literacy/map/level_packs.h"

#include "account/login_supplies.h"
#include "base/app_const.h"
#include "content/background_download.h"
#include "content/level_catalogues.h"
#include "content/module_catalogues.h"
#include "courses/level/level_scene_helper.h"
#include "progress/exam_lists.h"
#include "progress/level_lists.h"

namespace {

// A library id below 1 means that the scene lies in the level's own pack. Otherwise pack and path
// both come from the shared library, and the own ones are ignored.
PackNeeds::File SceneOf(const Pack& own, int libraryId, const std::string& ownPath, const std::string& scene, const std::string& name) {
    if (libraryId < 1) return {own, ownPath, name};
    auto& libraries = GenericResService::getInstance();
    return {libraries.GetPack(libraryId), libraries.GetAssetBundleFilePath(libraryId, scene), name};
}

Result<PackNeeds> NeedsOfTest(int levelId) {
    auto test = ExamListService::getInstance().GetInfoBySceneId(levelId);
    if (!test) return FailAndAskAgain(HubLists::exams.refresh(true), "未获取到测试列表信息，点击后重试");
    auto& tests = ExamResService::getInstance();
    // Test resources are filed under the test's own LevelId, not under the map id that was passed
    // in.
    auto pack = tests.GetPack(test->LevelId);
    constexpr char kMissing[] = "未获取到测试资源信息，点击后重试";
    if (!pack) return FailAndAskAgain(tests.RequestResList(true), kMissing);
    // Checked before SceneOf, which takes the pack and path from this library.
    if (!HasLibrary(test->GenericId)) return FailAndAskAgain(GenericResService::getInstance().RequestResList(true), kMissing);
    PackNeeds needs{.packs = LevelBGDownload::getInstance().PacksOf(levelId)};
    needs.files = {SceneOf(pack, test->GenericId, tests.GetAssetBundleFilePath(test->LevelId, "scene_1"), "scene_1", "测试资源")};
    return needs;
}

Result<PackNeeds> NeedsOf(int levelId) {
    if (LevelSceneHelper::IsBuiltIn(levelId)) return PackNeeds();
    if (LevelListInfoService::IsExam(levelId)) return NeedsOfTest(levelId);
    auto& levels = LevelResService::getInstance();
    PackNeeds needs{.packs = LevelBGDownload::getInstance().PacksOf(levelId)};
    constexpr char kMissing[] = "未获取到关卡资源信息，点击后重试";
    if (needs.packs.empty()) return FailAndAskAgain(levels.RequestResList(true), kMissing);
    auto first = levels.GetResInfo(levelId, LevelResType::Recognize);
    if (first && !HasLibrary(first->GenericId)) return FailAndAskAgain(GenericResService::getInstance().RequestResList(true), kMissing);
    // Without a Recognize entry the level still needs its packs, but no scene file is named.
    if (first)
        needs.files = {SceneOf(levels.GetPack(levelId, LevelResType::Recognize), first->GenericId,
                               levels.GetAssetBundlePath(levelId, LevelResType::Recognize) + AppConst::RecognizeSceneName,
                               AppConst::RecognizeSceneName, "关卡资源")};
    return needs;
}

}  // namespace

const PreparationRow kLiteracyLevels{NeedsOf, [] { LevelBGDownload::getInstance().StopDownload(); },
                                     [](int change) { return LevelResService::getInstance().SetDownloadCount(change); }};
