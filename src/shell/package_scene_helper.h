#pragma once
#include "engine/prelude.h"

// Ways to the shell's own scenes. `LoadScene` and `LoadMainScene` go through a loading screen, the others open at once.
class PackageSceneHelper {
public:
    static void LoadScene(const std::string& sceneName, bool clearResource = false);
    static void GoLoading();

    // Back to the literacy course: to its map, unless `ApplicationUtil::mainSceneType` or `isFishScene` say otherwise.
    static void LoadMainScene();
    static void LoadCourseScene();  // back to the main scene of whichever course is open

    static void LoadChineseDictionaryScene();
    static void LoadChineseSkipScene();
    static void LoadExamGameScene();
    static void LoadSettingScene();  // of the open course

    static void LoadWebScene();  // the activity page, from which `WebBackScene` leads back here
    static void WebBackScene();
    static inline std::string strSceneNameForWeb = "MathMainNewScene";
    static inline std::string hubOfFishTank = "MathMainNewScene";  // the hub from which the fish tank was entered
};

class EnglishPackageSceneHelper {
public:
    static void LoadScene(const std::string& sceneName, bool clearResource = false) {
        PackageSceneHelper::LoadScene(sceneName, clearResource);
    }
    static void GoLoading() { PackageSceneHelper::GoLoading(); }
    static void LoadMainScene() { LoadScene("MainScene"); }
};
