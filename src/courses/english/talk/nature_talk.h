#pragma once
#include "engine/prelude.h"
#include "shell/loading_ctrl.h"

// The talk level that is being prepared or played, and the way through the scenes of its pack: two letters to write, then
// the monsters.
class EnglishNatureTalkSceneHelper {
public:
    static inline int LevelId = 0;
    static inline bool IsNewMainScene = false;  // entered from the main screen of the course, and leads back there

    static void Begin(int level);  // starts with the level's film
    static void LoadVideo(const std::string& videoName, bool immediately) { LoadVideo(std::vector{videoName}, immediately); }
    static void LoadVideo(const std::vector<std::string>& videoNameList, bool immediately);  // skips films that the pack lacks
    static void LoadScene(const std::string& sceneName, bool immediately);
    static void LoadPackageScene(const std::string& sceneName, bool clearResource);
    static void ActionBack();
    static void ActionReset();
    static void Complete() { ActionBack(); }
    static void GoLoading() { LoadingCtrl::getInstance().GoLoading(); }
};
