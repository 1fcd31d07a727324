#include "shell/transition_native_spell.h"

#include "base/message_keys.h"
#include "base/native_host.h"
#include "engine/scene/scenes.h"
#include "shell/services.h"
#include "ui/messenger.h"

SC_CLASS(TransitionNativeSpell, Component, isAutoTranstion, preSceneName, beginCheckScene, isLoadScene, receiverName,
         ShowTransition, ShowTransitionForGame, HideTransition, FinishShowTransitionCallback,
         FinishHideTransitionCallback)

void TransitionNativeSpell::Show(int showType) {
    NativeHost::Instance().Call(HostTarget::SpellBridge, "showMaskView", {std::to_string(showType)});
}

void TransitionNativeSpell::ShowTransition(bool autoTranstion, const std::string& receiver, int showType) {
    receiverName = receiver;
    isAutoTranstion = autoTranstion;
    isLoadScene = false;
    if (autoTranstion) preSceneName = ActiveSceneName();
    Show(showType);
}

void TransitionNativeSpell::ShowTransitionForGame(const std::string& receiver, int showType) {
    receiverName = receiver;
    isAutoTranstion = false;
    isLoadScene = true;
    Show(showType);
}

void TransitionNativeSpell::HideTransition() {
    NativeHost::Instance().Call(HostTarget::SpellBridge, "removeMaskView", {});
}

void TransitionNativeSpell::FinishShowTransitionCallback() {
    if (isAutoTranstion) beginCheckScene = true;
    if (isLoadScene) {
        SpellCourse::Instance().BeginLevel(*object);
        Messenger::AddListener(MsgConstSpell::LoadAllResourceComplete, this, &TransitionNativeSpell::LevelIsReady);
    }
    Messenger::Broadcast(MsgConstSpell::FinishShowTransition, receiverName);
}

void TransitionNativeSpell::OnFrame() {
    if (!beginCheckScene || ActiveSceneName() == preSceneName) return;
    beginCheckScene = false;
    HideTransition();
}

void TransitionNativeSpell::LevelIsReady() {
    Messenger::RemoveListener(MsgConstSpell::LoadAllResourceComplete, this, &TransitionNativeSpell::LevelIsReady);
    SpellCourse::Instance().ChangeSceneForLoadingScene(*object);
    HideTransition();
}
