/*
 * Keeps the single host of a course, decides what counts as play time, and shows alerts and
 * transitions in front of the scenes. When the course changes, `DestoryInstance` parks a
 * transition in `handedOn`, and the next `Instance` spawns a host whose `OnWake` takes it over, so
 * the screen stays covered in between. Both new and parked transitions pass through
 * `TakeTransition`.
 */
#include "shell/game_manager.h"

#include "base/application_util.h"
#include "base/preference_keys.h"
#include "engine/scene/scenes.h"
#include "engine/scene/template.h"
#include "shell/loading_ctrl.h"
#include "shell/network_alert.h"
#include "shell/transition.h"

SC_CLASS(GameManager, CourseHost, GetInstance, DestoryInstance, Init, ShowParentalgate2,
         (UpdateProgress, float, int64_t, int64_t), ShowNetworkAlert, ShowTransition, HideTransition, IsShowTransition,
         BackIsInstallation)
SC_DEFAULTS(GameManager, ShowParentalgate2, Action(), std::string(), std::string())
SC_DEFAULTS(GameManager, ShowNetworkAlert, std::string(), Action(), std::string(), TextAlign::MiddleCenter,
            std::string(), std::string())

Ref<GameManager> GameManager::_instance;
Ref<SceneObject> GameManager::handedOn;

// ---------- Lifetime

GameManager* GameManager::Instance() {
    if (!_instance) Spawn(CurrentScreens().host);  // its `OnWake` sets `_instance`
    return _instance;
}

void GameManager::DestoryInstance() {
    if (!_instance) return;
    if (_instance->transition) {  // keeps covering the screen, on the next host
        handedOn = _instance->transition;
        // Must come before the host is destroyed, which would take its children with it.
        handedOn->SetParent(nullptr, false);
        KeepAcrossScenes(handedOn);
    }
    Destroy(_instance->object);
    // Cleared here so that the next host's `OnWake` doesn't take itself for a duplicate and
    // destroy itself.
    _instance = nullptr;
}

void GameManager::OnWake() {
    // A duplicate returns before it can touch `handedOn`, which is meant for the real host.
    if (_instance && _instance != this) return Destroy(object);  // there may be only one
    _instance = this;
    object->name = "GameManager";
    CourseHost::OnWake();
    if (!handedOn) return;
    TakeTransition(std::exchange(handedOn, nullptr));
    // A transition that was already leaving when it was handed over doesn't count as shown.
    IsShowTransition = !ShownTransition()->IsLeaving();
}

void GameManager::OnStart() {
    auto* events = Find("EventSystem");
    // Only an event system at the root is kept; one with a parent shares the fate of that parent.
    if (events && !events->Parent()) KeepAcrossScenes(events);
    CourseHost::OnStart();
}

float GameManager::ScaleFactor() const { return ApplicationUtil::GetScaleFactor(); }
const char* GameManager::FirstInstallKey() const { return UserDefaultKey::FirstInstallTime; }

// ---------- Play time

StudyTime* GameManager::Study() const {
    return currentAppType == AppType::Spell ? nullptr : &StudyTime::Of(currentAppType);
}
// Only in the Chinese course do pauses outside its own scenes not count.
bool GameManager::PausesCount() const { return currentAppType != AppType::Chinese || !IsOutsideCourses(ActiveSceneName()); }

void GameManager::CheckPlayTime() {
    if (StudyTime::checkChannelTimers) StudyTime::checkChannelTimers();
    // `counted` is updated even when the course has no `Study`. Going from Math to English, the
    // exchange returns Math, which differs, so play begins anew; a second later both are English
    // and the time is checked. A visit to Pinyin on the same host is noticed in the same way.
    bool isOther = std::exchange(counted, currentAppType) != currentAppType;
    auto* study = Study();
    if (!study) return;
    // Play counts from the moment the child enters a course, also when it comes from another course on the same host.
    if (isOther || IsOutsideCourses(ActiveSceneName())) study->BeginPlay();
    else study->CheckPlayTime();
}

// ---------- Panels

void GameManager::ShowParentalgate2(Action correctAction, Action cancelAction, const std::string& msg,
                                    const std::string& txt) {
    // Without a gate the call falls back to the base method, which runs `cancelAction`; `txt` is
    // dropped.
    if (!parentalgateUI) return ShowParentalgate(std::move(correctAction), std::move(cancelAction), msg);
    parentalgateUI->ShowParentalgate2(std::move(correctAction), std::move(cancelAction), msg, txt);
}

void GameManager::UpdateProgress(float progress, int64_t downloadLength, int64_t totalLength) {
    if (progressUI) progressUI->UpdateProgress(progress, downloadLength, totalLength);
}

void GameManager::ShowNetworkAlert(const std::string& msg, const std::string& alertSettingKey, Action actionConfirm,
                                   const std::string& audio, TextAlign textAlign, const std::string& confirmTitle,
                                   const std::string& title) {
    // Found by the name that is set below, so the two must match. The `actionConfirm` of a dropped
    // alert never runs.
    if (Find("NetworkAlert")) return;
    auto* alert = Spawn("Prefabs/Common/NetworkAlert", object);
    alert->name = "NetworkAlert";
    alert->Stretch();
    alert->SetLocalScale(1);
    alert->Need<NetworkAlertBehaviour>()->ShowAlert(msg, alertSettingKey, std::move(actionConfirm), audio, textAlign,
                                                   confirmTitle, title);
}

// ---------- Transitions

TransitionBehaviour* GameManager::ShownTransition() const {
    return transition ? transition->Get<TransitionBehaviour>() : nullptr;
}

// While a transition is coming or covering, no second one is spawned, and the requested
// `loadingType` is ignored. If the old one is leaving, a new one is made and `transition` points
// to it from then on, so `HideTransition` no longer reaches the old one.
void GameManager::ShowTransition(bool /*autoTranstion*/, LoadingType loadingType) {
    auto* showing = ShownTransition();
    if (showing && !showing->IsLeaving()) {
        if (showing->IsShow)
            showing->FinishShowTransition();  // otherwise it does so itself once it covers everything
        return;
    }
    auto path = LoadingTemplate(loadingType);
    auto* screen = Spawn(path, object);
    // Keeps what follows the last slash: "Prefabs/Loading/TransitionCard" gives "TransitionCard".
    screen->name = path.substr(path.rfind('/') + 1);
    TakeTransition(screen);
}

// A new screen is already a child of the host, but one that was handed on has no parent until this
// call.
void GameManager::TakeTransition(SceneObject* screen) {
    transition = screen;
    screen->SetParent(object, false);
    screen->SetSiblingIndex(1);  // boxes stay in front
    screen->SetLocalScale(1);
    screen->SetLocalPosition({});
}

void GameManager::HideTransition() {
    if (auto* showing = ShownTransition()) showing->HideTransition();
}
