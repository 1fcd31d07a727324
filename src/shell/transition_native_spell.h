#pragma once
#include "engine/prelude.h"

// The mask with which the host application covers the screen while a Pinyin scene or level loads below it. The host
// application calls the callbacks by name.
class TransitionNativeSpell : public Component {
public:
    // With `autoTranstion` the mask is removed as soon as another scene is open.
    void ShowTransition(bool autoTranstion, const std::string& receiver, int showType);
    // For a level: it loads behind the mask, which is removed when the level is ready.
    void ShowTransitionForGame(const std::string& receiver, int showType);
    void HideTransition();

    void FinishShowTransitionCallback();
    void FinishHideTransitionCallback() {}

    void OnFrame() override;

private:
    SC_PRIVATE;
    void Show(int showType);
    void LevelIsReady();

    bool isAutoTranstion = false;
    std::string preSceneName;
    bool beginCheckScene = false;  // until another scene is open
    bool isLoadScene = false;
    std::string receiverName;
};
