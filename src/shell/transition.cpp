#include "shell/transition.h"

#include "base/message_keys.h"
#include "engine/scene/scenes.h"
#include "engine/scene/template.h"
#include "shell/audio_helper.h"
#include "shell/game_manager.h"
#include "shell/loading_ctrl.h"
#include "shell/spell_scenes.h"
#include "ui/messenger.h"

SC_CLASS(TransitionBehaviour, Component, audioDub, IsShow, animStep, tips, HideTransition, FinishShowTransition,
         ShowComplete, BeginLoadScene, LoadSceneComplete, HideComplete, FinishHideTransition, ShowBtnBack)
SC_CLASS(TransitionBack, Component, ClickBack)
SC_CLASS(TransitionPinYinBack, Component, ClickBack)

constexpr double kSecondsUntilWayBack = 10;

void TransitionBehaviour::OnStart() {
    GameManager::Instance()->IsShowTransition = true;
    if (auto* dub = object->Find("LoadingAudioDub")) audioDub = dub->Get<AudioSource>();
    TransitionInit();
    hasBegun = true;
    After(kSecondsUntilWayBack, [this] { ShowBtnBack(); });
    Messenger::AddListener(MsgConst::LoadSceneComplete, this, &TransitionBehaviour::LoadSceneComplete);
    tips = Find("loadingTips");
    if (tips) tips->SetActive(false);
}

void TransitionBehaviour::PlaySound(const std::string& word) {
    if (!word.empty()) AudioHelper::PlayAudio(audioDub, "Loading/" + word);
}

// ---------- Covering

void TransitionBehaviour::ShowComplete() {
    if (isLeaving) return;
    engine::LoadScene("TransitionScene");
    FinishShowTransition();
}
void TransitionBehaviour::FinishShowTransition() {
    IsShow = true;
    BeginLoadScene();
}
void TransitionBehaviour::BeginLoadScene() { LoadingCtrl::getInstance().LoadScene(); }

void TransitionBehaviour::ShowBtnBack() {
    if (!isLeaving) wayBack = Spawn(CurrentScreens().backCanvas, object);  // on the transition, since the scene below may be any
}

// ---------- Leaving

void TransitionBehaviour::LoadSceneComplete() {
    if (IsShow) HideTransition();  // earlier messages are about the scene that is being left
}

void TransitionBehaviour::HideTransition() {
    if (isLeaving) return;
    isLeaving = true;
    GameManager::Instance()->IsShowTransition = false;
    if (tips) tips->SetActive(false);
    if (wayBack) Destroy(wayBack);  // a second tap would cancel the way that the first has begun
    if (hasBegun) Leave();
    else FinishHideTransition();
}

void TransitionBehaviour::HideComplete() {
    if (animStep == 3) return;
    animStep = 3;
    FinishHideTransition();
}
void TransitionBehaviour::FinishHideTransition() {
    if (audioDub && audioDub->IsPlaying()) {  // lets the voice finish
        audioDub->object->SetParent(object->Parent());
        Destroy(audioDub->object, LengthOf(audioDub->clip) - audioDub->GetTime());
    }
    Destroy(object);
}

Task<> TransitionBehaviour::WaitForVoice() {
    auto speaks = [] {
        auto* voice = engine::Find("LoadingAudioDub");
        return voice && voice->Need<AudioSource>()->IsPlaying();
    };
    while (speaks()) co_await NextFrame();
}

// ---------- Ways out

void TransitionBack::ClickBack() { LoadingCtrl::getInstance().GoBack(); }
void TransitionPinYinBack::ClickBack() { LoadSpellScene("MainScene", true); }
