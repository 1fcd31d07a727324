#include "base/native_host.h"
#include "engine/scene/template.h"
#include "shell/game_manager_spell.h"
#include "shell/spell_scenes.h"

// All ways to the course's main screen lead through this scene. It unloads the last level and loads the main screen.
class MainLoadingSceneBehaviour : public Component {
public:
    void OnStart() override {
        if (!GameManagerSpell::Instance()) Spawn("GameManagerSpell")->name = "GameManagerSpell";
        Start(Load());
    }

private:
    Task<> Load() {
        if (ApplicationUtilSpell::needClearResources) co_await LevelResources::removeSpell();
        if (auto hides = CallHost("isNeedHideWhenLoading"); hides.As<bool>() && *hides.As<bool>()) GameManagerSpell::Instance()->HideBtnBack();
        auto load = LoadSpellSceneAsync("MainScene");
        load->onLoaded.Add(GameManagerSpell::Instance(), [] { GameManagerSpell::Instance()->PlayTransitionAnimation("3"); });
    }
};
SC_CLASS(MainLoadingSceneBehaviour, Component)
