#pragma once
#include "engine/prelude.h"
#include "engine/ui/text.h"

// The panel that asks for a little patience: a spinning wheel, and a button to stop waiting.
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
    Ref<SceneObject> goLoading;  // the wheel
    bool fitsTablets = true;     // shrinks on tablets
    bool isShowLoading = false;
};
using LoadingBehaviourSpell = LoadingBehaviour;
