/*
 * Picks the names of the shell's scenes and opens them. LoadScene and LoadMainScene wrap the name
 * in a controller and give it to LoadingCtrl, while the dictionary, skip, exam, settings and web
 * screens go straight to OpenScene. Flags in ApplicationUtil choose where LoadMainScene leads, and
 * count for one call only.
 */
#include "shell/package_scene_helper.h"

#include "base/application_util.h"
#include "base/preference_keys.h"
#include "engine/io/preferences.h"
#include "shell/loading_ctrl.h"
#include "shell/open_scene.h"

SC_STATIC(PackageSceneHelper, LoadScene, GoLoading, LoadMainScene, LoadChineseDictionaryScene, LoadChineseSkipScene,
          LoadExamGameScene, LoadSettingScene, LoadWebScene, WebBackScene, strSceneNameForWeb, hubOfFishTank)
SC_DEFAULTS(PackageSceneHelper, LoadScene, false)
SC_STATIC(EnglishPackageSceneHelper, LoadScene, GoLoading, LoadMainScene)
SC_DEFAULTS(EnglishPackageSceneHelper, LoadScene, false)

namespace {

std::string ForThisDevice(std::string sceneName) {
    // On a tablet "MainScene" becomes "MainScenePad", so a scene of that name has to exist for
    // each name passed here.
    return ApplicationUtil::IsDeviceForPad() ? sceneName + "Pad" : sceneName;
}

std::string NextMainScene() {
    // The fish tank wins over mainSceneType, and its hub's name is used as it is, without the
    // tablet ending.
    if (ApplicationUtil::isFishScene) return PackageSceneHelper::hubOfFishTank;
    switch (ApplicationUtil::mainSceneType) {
        case 2: return ForThisDevice("SettingScene");
        case 3: return ForThisDevice("ChineseDictionaryScene");
        default: return ForThisDevice("MainScene");
    }
}

void Go(Shared<BaseLoadCtrl> way) {
    auto& loading = LoadingCtrl::getInstance();
    // Empties the queue first, so that GoLoading takes this way and no older one.
    loading.RemoveScene();
    loading.AddScene(std::move(way));
    loading.GoLoading();
}

}  // namespace

void PackageSceneHelper::LoadScene(const std::string& sceneName, bool clearResource) {
    auto way = Make<LoadPackageSceneCtrl>();
    way->sceneName = sceneName;
    way->clearResources = clearResource;
    Go(way);
}
void PackageSceneHelper::GoLoading() { LoadingCtrl::getInstance().GoLoading(); }

void PackageSceneHelper::LoadMainScene() {
    // Set before the controller is made, because its LoadSceneType is filled from CurrentScreens()
    // at that moment.
    currentAppType = AppType::Chinese;
    auto way = Make<LoadMainSceneCtrl>();
    way->sceneName = NextMainScene();
    way->clearResources = true;
    // True only on the first visit: the key is set to 1 here, so FirstShowLevel isn't set again by
    // later calls.
    if (Preferences::GetInt(UserDefaultKey::IsMainFirstSkip) == 0) {
        Preferences::SetInt(UserDefaultKey::IsMainFirstSkip, 1);
        Preferences::SetInt(UserDefaultKey::FirstShowLevel, 1);
    }
    // Reset only after NextMainScene has read them above; otherwise the next call would lead to
    // the same special scene instead of the map.
    ApplicationUtil::isFishScene = false;
    ApplicationUtil::mainSceneType = 0;
    ApplicationUtil::loginType = 0;
    Go(way);
}

void PackageSceneHelper::LoadCourseScene() {
    if (currentAppType == AppType::Chinese) LoadMainScene();
    else LoadScene(CourseOf(currentAppType).mainScene, true);
}

void PackageSceneHelper::LoadChineseDictionaryScene() { OpenScene(ForThisDevice("ChineseDictionaryScene")); }
void PackageSceneHelper::LoadChineseSkipScene() { OpenScene(ForThisDevice("ChineseSkipScene")); }
void PackageSceneHelper::LoadExamGameScene() { OpenScene(ForThisDevice("ExamGameScene")); }

void PackageSceneHelper::LoadSettingScene() {
    // Only these two courses get the tablet ending for their settings; the others use one scene on
    // all devices.
    bool hasTabletForm = currentAppType == AppType::Chinese || currentAppType == AppType::Knowledge;
    auto& scene = CurrentScreens().settingScene;
    OpenScene(hasTabletForm ? ForThisDevice(scene) : scene);
}

void PackageSceneHelper::LoadWebScene() {
    // Noted before the change, since afterwards the active scene would be the web page itself.
    strSceneNameForWeb = ActiveSceneName();
    OpenScene("GiftScene");
}
void PackageSceneHelper::WebBackScene() { OpenScene(strSceneNameForWeb); }
