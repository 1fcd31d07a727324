/*
 * Hosts the Pinyin course: it holds the single instance, ends the child's session and passes calls
 * on to the back button and the two kinds of transition. Unlike `GameManager`, it doesn't spawn
 * itself; `Instance` looks for a host that exists and returns null if there is none. `OnWake`
 * registers the host and adds the components that the native transition calls rely on.
 */
#include "shell/game_manager_spell.h"

#include "base/application_util.h"
#include "base/preference_keys.h"
#include "engine/io/preferences.h"
#include "engine/scene/template.h"
#include "shell/game_back_spell.h"
#include "shell/package_scene_helper.h"
#include "shell/spell_transition.h"
#include "shell/transition_native_spell.h"

SC_CLASS(GameManagerSpell, CourseHost, GetInstance, DestoryInstance, ShowNetworkAlert, HideParentalgate, ShowButtonBar,
         HideButtonBar, ShowTransitionNative, ShowTransitionNativeForGame, HideTransitionNative, ShowTransition,
         PlayTransitionAnimation, GoBack, GetDownloadLevelBehaviour)

Ref<GameManagerSpell> GameManagerSpell::_instance;

// ---------- Lifetime

GameManagerSpell* GameManagerSpell::Instance() {
    // The search covers calls that come before the host's `OnWake` has registered it.
    if (!_instance)
        if (auto* host = Find("GameManagerSpell")) _instance = host->Get<GameManagerSpell>();
    return _instance;
}

// Tests `_instance` without searching, so if no host is registered nothing is destroyed, not even
// the margin.
void GameManagerSpell::DestoryInstance() {
    if (!_instance) return;
    if (auto* margin = Find("level_margin_bg")) Destroy(margin);
    Destroy(_instance->object);
    _instance = nullptr;
}

void GameManagerSpell::OnWake() {
    // The comparison with `this` is needed because `Instance` may have registered this very host
    // before it woke.
    if (_instance && _instance != this) return Destroy(object);  // its scene was opened again
    _instance = this;
    CourseHost::OnWake();
    // The class is looked up by name at run time, so this file needs no header for it; if the type
    // isn't found, the field stays empty.
    if (auto* downloads = FindType("DownloadLevelBehaviour")) downloadLevelBehaviour = object->Add(*downloads);
    // The native transition methods use this without a null check, so they may be called only
    // after `OnWake`.
    transitionNative = object->Add<TransitionNativeSpell>();
}

float GameManagerSpell::ScaleFactor() const { return ApplicationUtilSpell::GetScaleFactor(true); }
const char* GameManagerSpell::FirstInstallKey() const { return SpellPreferenceNames::UserDefault_FirstInstallTime; }

// Signs out of the course and its session and blanks the stored user id and token. With `isExit`
// the main scene isn't loaded here, but everything else, including `SetPlaySpell`, still happens.
void GameManagerSpell::GoBack(bool isExit) {
    auto& course = SpellCourse::Instance();
    Start(LevelResources::removeSpell());
    course.Logout();
    OwnCourse().Session().Leave();
    Preferences::SetText(SpellPreferenceNames::UserDefault_UserId, "");
    Preferences::SetText(SpellPreferenceNames::UserDefault_UserToken, "");
    if (!isExit) PackageSceneHelper::LoadScene("MainNewScene");
    course.SetPlaySpell("0");
}

// ---------- Panels

void GameManagerSpell::HideParentalgate() {
    if (parentalgateUI && parentalgateUI->IsShowParentalgate()) parentalgateUI->OnBtnClose();
}

bool GameManagerSpell::ShowButtonBar(const std::string& name) {
    // The cast is unchecked: the host's back button must be a `GameBackBehaviourSpell`. The same
    // holds for `HideButtonBar`.
    return static_cast<GameBackBehaviourSpell&>(*gameBackBehaviour).ShowButtonBar(name);
}
void GameManagerSpell::HideButtonBar() { static_cast<GameBackBehaviourSpell&>(*gameBackBehaviour).HideButtonBar(); }

// ---------- Transitions

void GameManagerSpell::ShowTransitionNative(bool autoTranstion, const std::string& receiver, int showType) {
    transitionNative->ShowTransition(autoTranstion, receiver, showType);
}
void GameManagerSpell::ShowTransitionNativeForGame(const std::string& receiver, int showType) {
    transitionNative->ShowTransitionForGame(receiver, showType);
}
void GameManagerSpell::HideTransitionNative() { transitionNative->HideTransition(); }

void GameManagerSpell::ShowTransition(const std::string& transitionSceneName) {
    constexpr const char* kName = "SpellTransitionUI";
    // One at a time: if a screen of this name exists, the call is dropped and the first screen
    // keeps its `transitionSceneName`.
    if (Find(kName)) return;
    auto* screen = Spawn(std::string("Prefabs/Loading/") + kName, object);
    screen->name = kName;
    screen->SetSiblingIndex(2);  // boxes stay in front
    screen->SetLocalScale(ApplicationUtilSpell::IsPad() ? 1.5f : 1);
    spellTransition = screen->Get<SpellTransition>();
    // Set after `Spawn`, so the screen's own `OnWake` runs before the scene name is there.
    spellTransition->transitionSceneName = transitionSceneName;
}
void GameManagerSpell::PlayTransitionAnimation(const std::string& name) {
    // Without a transition on screen the animation is skipped silently.
    if (spellTransition) spellTransition->PlayAnimation(name);
}
