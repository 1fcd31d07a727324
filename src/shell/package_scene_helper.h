#pragma once
#include "engine/prelude.h"

// Ways to the shell's own scenes. `LoadScene` and `LoadMainScene` go through a loading screen, the others change at
// once.
class PackageSceneHelper {
public:
    static void LoadScene(const std::string& sceneName, bool clearResource = false);
    static void GoLoading();

    // Back to the literacy course: its map, or where `ApplicationUtil::mainSceneType` and `isFishScene` say.
    static void LoadMainScene();
    static void LoadCourseScene();  // back to the main scene of whichever course is open

    static void LoadChineseDictionaryScene();
    static void LoadChineseSkipScene();
    static void LoadExamGameScene();
    static void LoadSettingScene();  // of the open course

    static void LoadWebScene();  // the activity page, which leads back to here
    static void WebBackScene();
    static inline std::string strSceneNameForWeb = "MathMainNewScene";
    static inline std::string hubOfFishTank = "MathMainNewScene";  // from which the fish tank was entered
};

class EnglishPackageSceneHelper {
public:
    static void LoadScene(const std::string& sceneName, bool clearResource = false) {
        PackageSceneHelper::LoadScene(sceneName, clearResource);
    }
    static void GoLoading() { PackageSceneHelper::GoLoading(); }
    static void LoadMainScene() { LoadScene("MainScene"); }
};
