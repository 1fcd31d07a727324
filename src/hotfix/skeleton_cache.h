#pragma once
#include "content/pack_records.h"
#include "content/service.h"

// Reads the data of a level's figures ahead, so that its scene doesn't wait for them. A pack names them in a list of its
// files, one a line: "/duck_skeleton.json" lies beside the list, or else among the program's own figures. If pictures
// go with it, they are "/duck_texture.json" and ".png".
//
//   SkeletonFactory::Main().Build("duck", SkeletonCache::getInstance().GetDataCacheKey("duck_skeleton"));
class SkeletonCache : public Object, public Service<SkeletonCache> {
public:
    // Ends with MsgConst::LoadSkeletonDataComplete, whether all could be read or not.
    Task<> LoadData(std::string moduleName, int levelId, std::string listPath);
    // The level was read last, and nobody has cleared the figures since.
    bool CacheExist(const std::string& moduleName, int levelId) const;
    void ResetGameId();

    static std::string GetExistKey(const std::string& moduleName, int levelId);
    static std::string GetDataCacheKey(const std::string& dataPath);  // of the level that is played
};

// The same for the level of the Pinyin course that is being opened, one figure a frame.
class SkeletonCacheSpell : public Object, public Service<SkeletonCacheSpell> {
public:
    Task<> LoadData();  // ends with MsgConstSpell::LoadSkeletonDataComplete

    struct Level {
        int id = 0;
        LevelResTypeSpell nextScene = LevelResTypeSpell::Game;
        std::string name;  // "Level3"
    };
    static inline std::function<Level()> openedLevel;  // the course fills this in
};
