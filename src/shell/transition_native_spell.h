#pragma once
#include "engine/prelude.h"

// The mask that the host application lays over the screen while a Pinyin scene or level loads below it. The host
// application answers by the callbacks' names.
class TransitionNativeSpell : public Component {
public:
    // Automatic: it goes by itself when another scene has come.
    void ShowTransition(bool autoTranstion, const std::string& receiver, int showType);
    // For a level, which loads when the mask is up; the mask goes when all of it is there.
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
    bool beginCheckScene = false;  // waits for another scene
    bool isLoadScene = false;
    std::string receiverName;
};
