#include "hotfix/skeleton_cache.h"

#include "base/file_util.h"
#include "base/message_keys.h"
#include "content/spell_catalogue.h"
#include "engine/io/files.h"
#include "engine/skeleton/skeleton_factory.h"
#include "shell/services.h"
#include "ui/messenger.h"

SC_CLASS(SkeletonCache, Object, getInstance, DestoryInstance, LoadData, CacheExist, ResetGameId, GetExistKey,
         GetDataCacheKey)
SC_CLASS(SkeletonCacheSpell, Object, getInstance, DestoryInstance, LoadData)

namespace {

// Returns the names without the leading slash and the extension. Names that would lead out of the pack are skipped.
std::vector<std::string> FiguresIn(const std::string& listPath) {
    std::vector<std::string> figures;
    for (auto& line : Split(FileUtil::LoadFile(listPath), "\n")) {
        if (line.find("skeleton.json") == line.npos) continue;
        auto figure = line.substr(1, line.rfind('.') - 1);
        if (!figure.starts_with('/') && figure.find("..") == figure.npos) figures.push_back(figure);
    }
    return figures;
}

// Can be called from any thread. Logs what is wrong with a figure.
bool ReadFigure(const std::string& listPath, const std::string& figure, const std::string& name) {
    auto& factory = SkeletonFactory::Main();
    auto folder = listPath.substr(0, listPath.rfind('/') + 1);
    if (!FileExists(folder + figure + ".json")) return factory.LoadSkeleton(figure, name);
    auto pictures = folder + Replace(figure, "skeleton", "texture");
    bool hasPictures = !FileExists(pictures + ".json") || factory.LoadAtlas(pictures, name);
    return factory.LoadSkeleton(folder + figure, name) && hasPictures;
}

}  // namespace

std::string SkeletonCache::GetExistKey(const std::string& moduleName, int levelId) {
    return moduleName + "_" + std::to_string(levelId);
}
std::string SkeletonCache::GetDataCacheKey(const std::string& dataPath) {
    return "Level" + std::to_string(LevelSession::LevelId) + "_" + dataPath;
}
bool SkeletonCache::CacheExist(const std::string& moduleName, int levelId) const {
    return LevelResources::figuresOf == GetExistKey(moduleName, levelId);
}
void SkeletonCache::ResetGameId() { LevelResources::figuresOf.clear(); }

Task<> SkeletonCache::LoadData(std::string moduleName, int levelId, std::string listPath) {
    bool isWhole = co_await InBackground([listPath, prefix = GetDataCacheKey("")] {
        bool isWhole = true;
        for (auto& figure : FiguresIn(listPath)) isWhole &= ReadFigure(listPath, figure, prefix + figure);
        return isWhole;
    });
    if (isWhole) LevelResources::figuresOf = GetExistKey(moduleName, levelId);
    Messenger::Broadcast(MsgConst::LoadSkeletonDataComplete);
}

Task<> SkeletonCacheSpell::LoadData() {
    auto level = openedLevel ? openedLevel() : Level();
    auto list = LevelResListServiceSpell::getInstance().GetResourcePath(level.id, level.nextScene, "files.txt");
    for (auto& figure : FiguresIn(list)) {
        co_await NextFrame();
        ReadFigure(list, figure, level.name + "_" + figure);
    }
    Messenger::Broadcast(MsgConstSpell::LoadSkeletonDataComplete);
}
