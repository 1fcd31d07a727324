#pragma once
#include "courses/level/written_level.h"
#include "engine/prelude.h"

// The end of an English lesson, on the stage: the piggy bank brings the coins. Then the child goes home or plays the
// lesson again, or a parent shares a poster of it.
class EnglishLevelOverBehaviour : public Component {
public:
    Ref<SceneObject> buttons;

    // Marks the lesson as done and gives its coins, once for each time it is played. Called at the last answer, since a
    // child may leave during the praise or the film that follow, and again on the stage.
    static void Record();

    void ClickReturn();
    void ClickRePlay();
    void ClickShare();

    void OnStart() override;

private:
    SC_PRIVATE;
    void ShowGold() const;
    static inline WrittenLevel<int> written;  // the coins of the lesson
    bool isLeaving = false;
};
