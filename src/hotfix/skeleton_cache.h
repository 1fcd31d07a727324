#pragma once
#include "content/pack_records.h"
#include "content/service.h"

// Preloads the data of a level's figures, so that its scene doesn't wait for them. A pack lists its files, one per line:
// "/duck_skeleton.json" is next to the list, or else among the app's own figures. If a figure has a picture, it is in
// "/duck_texture.json" and "/duck_texture.png".
//
//   SkeletonFactory::Main().Build("duck", SkeletonCache::getInstance().GetDataCacheKey("duck_skeleton"));
class SkeletonCache : public Object, public Service<SkeletonCache> {
public:
    // Broadcasts MsgConst::LoadSkeletonDataComplete at the end, even if some figures couldn't be read.
    Task<> LoadData(std::string moduleName, int levelId, std::string listPath);
    // True if this level was loaded last and its figures haven't been cleared since.
    bool CacheExist(const std::string& moduleName, int levelId) const;
    void ResetGameId();

    static std::string GetExistKey(const std::string& moduleName, int levelId);
    static std::string GetDataCacheKey(const std::string& dataPath);  // for the current level
};

// The same for the Pinyin level that is being opened, with one figure per frame.
class SkeletonCacheSpell : public Object, public Service<SkeletonCacheSpell> {
public:
    Task<> LoadData();  // broadcasts MsgConstSpell::LoadSkeletonDataComplete at the end

    struct Level {
        int id = 0;
        LevelResTypeSpell nextScene = LevelResTypeSpell::Game;
        std::string name;  // "Level3"
    };
    static inline std::function<Level()> openedLevel;  // set by the course
};
