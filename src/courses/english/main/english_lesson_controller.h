#pragma once
#include "content/level_preparation.h"

// The way into a lesson: its packs come down, then it is played from its first film on.
class EnglishLessonController : public Component {
public:
    void EnterLevel(int levelId);
    void LoadScene(int levelId);  // of a lesson whose packs are here

private:
    Shared<LevelPreparation> levelQueue;
};
