/*
 * Works out what a maths level has to download before it opens, and offers this through
 * kMathLevels, together with the ways to stop the download and to change its count.
 */
#include "courses/math/map/math_level_packs.h"

#include "content/background_download.h"
#include "content/level_catalogues.h"

namespace {

Result<PackNeeds> NeedsOf(int levelId) {
    auto& levels = MathLevelResService::getInstance();
    // A built-in level needs no packs or files, hence the empty needs.
    if (levels.IsBuiltIn(levelId)) return PackNeeds();
    auto game = levels.GetPack(levelId, LevelResType::Game);
    // Both files below belong to the game pack, so without it the level can't be prepared.
    if (!game) return FailAndAskAgain(levels.RequestResList(true), "未获取到场景资源信息");
    PackNeeds needs;
    for (auto& pack : MathLevelBGDownload::getInstance().PacksOf(levelId))
        if (pack) needs.packs.push_back(pack);
    needs.files = {{game, levels.GetAssetBundleFilePath(levelId, "scene_1"), "关卡资源"}, {game, levels.GetDllFilePath(levelId), "程序集"}};
    return needs;
}

}  // namespace

const PreparationRow kMathLevels{NeedsOf, [] { MathLevelBGDownload::getInstance().StopDownload(); },
                                 [](int change) { return MathLevelResService::getInstance().SetDownloadCount(change); }};
