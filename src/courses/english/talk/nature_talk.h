#pragma once
#include "engine/prelude.h"
#include "shell/loading_ctrl.h"

// The talk level that is prepared or played, and the way from scene to scene of its pack: two letters to be written, then the
// monsters.
class EnglishNatureTalkSceneHelper {
public:
    static inline int LevelId = 0;
    static inline bool IsNewMainScene = false;  // it was entered from the main screen of the course, and leads back there

    static void Begin(int level);  // with its film
    static void LoadVideo(const std::string& videoName, bool immediately) { LoadVideo(std::vector{videoName}, immediately); }
    static void LoadVideo(const std::vector<std::string>& videoNameList, bool immediately);  // those that the pack has
    static void LoadScene(const std::string& sceneName, bool immediately);
    static void LoadPackageScene(const std::string& sceneName, bool clearResource);
    static void ActionBack();
    static void ActionReset();
    static void Complete() { ActionBack(); }
    static void GoLoading() { LoadingCtrl::getInstance().GoLoading(); }
};
