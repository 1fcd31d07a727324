#pragma once
#include "courses/level/written_level.h"
#include "engine/prelude.h"

// The end of an English lesson, on the stage: the piggy bank brings the coins. Then the child goes home or plays the lesson once
// more, or a parent sends a poster of it.
class EnglishLevelOverBehaviour : public Component {
public:
    Ref<SceneObject> buttons;

    // The lesson is done, and its coins are the child's, once each time that it is played: with the last answer, since a child may
    // leave the praise and the film before the stage, or else on the stage.
    static void Record();

    void ClickReturn();
    void ClickRePlay();
    void ClickShare();

    void OnStart() override;

private:
    SC_PRIVATE;
    void ShowGold() const;
    static inline WrittenLevel<int> written;  // its coins
    bool isLeaving = false;
};
