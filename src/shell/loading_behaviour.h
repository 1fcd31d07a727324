#pragma once
#include "engine/prelude.h"
#include "engine/ui/text.h"

// The panel that asks for a little patience: something turns, and a button gives up waiting.
class LoadingBehaviour : public Component {
public:
    void ShowLoading(const std::string& title, Action givenUp = {});
    void HideLoading();
    void OnClickCancel();
    bool IsShowLoading() const { return isShowLoading; }

    void OnWake() override;
    void OnFrame() override;

private:
    SC_PRIVATE;
    Action givenUp;
    Ref<Text> textTitle;
    Ref<SceneObject> goLoading;  // what turns
    bool fitsTablets = true;     // smaller there
    bool isShowLoading = false;
};
using LoadingBehaviourSpell = LoadingBehaviour;
