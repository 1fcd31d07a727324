#pragma once
#include "engine/prelude.h"

// Opens a maths test whose pack has been downloaded, and leads back to the list.
struct ExamSceneHelper {
    static inline int ItemId = 0;   // the id of the test's pack
    static inline int LevelId = 0;  // the level that keeps the score

    static void LoadScene(const std::string& sceneName, bool immediately);
    static void GoLoading();
    static void ActionBack();
    static void Complete() { ActionBack(); }
};
