#include "shell/spell_scenes.h"

#include "base/native_host.h"
#include "engine/scene/scenes.h"
#include "shell/game_manager_spell.h"
#include "shell/open_scene.h"

SC_STATIC(SpellNavigation, GoMainScene, GoVideoScene, GoCupScene, IsPad, GetDevice, GetScaleFactor, GetScaleFactorIPad,
          GetChineseNum, needClearResources, quitType, quitForLevelId, singleVideoType, AlreadyRemind4GDay)
SC_ALIAS("ApplicationUtilSpell", SpellNavigation)

namespace {

std::string SceneFileOf(const std::string& name, bool hasPadScene) {
    static const std::string_view kShared[] = {"LaunchScene",   "VideoScene",      "SingleVideoScene",
                                               "ExamListScene", "MainScene",       "ExamScene",
                                               "LoadingScene",  "TransitionScene", "RestScene"};
    bool isShared = std::find(std::begin(kShared), std::end(kShared), name) != std::end(kShared);
    std::string scene = isShared ? "Spell" + name : name;
    bool isForTablets = hasPadScene && ApplicationUtilSpell::IsPad() && !scene.ends_with("Pad") && SceneExists(scene + "Pad");
    return isForTablets ? scene + "Pad" : scene;
}

}  // namespace

void LoadSpellScene(const std::string& name, bool hasPadScene) {
    if (name == "VideoScene") CallHost("setCurrentScene", {ActiveSceneName()});
    OpenScene(SceneFileOf(name, hasPadScene));
}
Shared<SceneLoad> LoadSpellSceneAsync(const std::string& name) { return OpenSceneInBackground(SceneFileOf(name, true)); }

void SpellNavigation::GoMainScene(bool clearRes) {
    if (auto* host = GameManagerSpell::Instance()) host->HideBtnBack();
    needClearResources = clearRes;
    LoadSpellScene("MainLoadingScene", false);
}
void SpellNavigation::GoVideoScene() { LoadSpellScene("VideoScene", false); }
void SpellNavigation::GoCupScene() { LoadSpellScene("CupScene", false); }
