#pragma once
#include "content/level_preparation.h"

// Opens a lesson: downloads its packs, then plays it from its first film.
class EnglishLessonController : public Component {
public:
    void EnterLevel(int levelId);
    void LoadScene(int levelId);  // its packs must be on the device

private:
    Shared<LevelPreparation> levelQueue;
};
