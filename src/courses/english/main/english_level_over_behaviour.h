#pragma once
#include "engine/prelude.h"

// The end of an English lesson, on the stage: it is written down as done, and the piggy bank brings the coins. Then the child
// goes home or plays the lesson once more, or a parent sends a poster of it.
class EnglishLevelOverBehaviour : public Component {
public:
    Ref<SceneObject> buttons;

    void ClickReturn();
    void ClickRePlay();
    void ClickShare();

    void OnStart() override;

private:
    SC_PRIVATE;
    void ShowGold() const;
    bool isLeaving = false;
};
