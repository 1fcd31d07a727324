/*
 * Offers the words of a level as a list that is filled on request: the level number is taken from
 * LevelSceneHelper, and its config is parsed and split at the commas.
 */
#include "courses/level/level_scene_helper.h"
#include "engine/io/json.h"
#include "engine/scene/resources.h"
#include "hotfix/bundle_cache.h"
#include "ui/tools/small_tools.h"

// Reads the words of the open level for code modules. It stays while scenes change.
class HapManage : public Component {
public:
    static inline Ref<HapManage> Instance;
    int Scene_num = 1, Level_index = 0;
    std::vector<std::string> ReadList;

    void OnWake() override {
        Instance = this;
        KeepAcrossScenes(object->Root());
        Level_index = LevelSceneHelper::LevelId;
        Log(std::to_string(Level_index) + " " + std::to_string(LevelSceneHelper::ChineseIndex));
    }
    void Read_Config() {
        // Read again, since this object outlives scenes and the level may have changed since
        // OnWake.
        Level_index = LevelSceneHelper::LevelId;
        // Cleared first, so a missing or unreadable config leaves an empty list, not the last
        // level's words.
        ReadList.clear();
        auto words = "Config/" + std::to_string(Level_index) + "/config";
        auto file = ResourcesUtil::Load<TextAsset>(words + ".txt");
        if (!file) file = Load<TextAsset>(words);
        if (!file) return;
        if (auto config = FromJson<ConfigInfo>(file->text)) ReadList = Split(config->words, ",");
    }
};
SC_CLASS(HapManage, Component, Instance, Scene_num, Level_index, ReadList, Read_Config)
