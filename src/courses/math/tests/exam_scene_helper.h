#pragma once
#include "engine/prelude.h"

// The way into a maths test whose pack is on the device, and back to the list.
struct ExamSceneHelper {
    static inline int ItemId = 0;   // of the test's pack
    static inline int LevelId = 0;  // to which its score belongs

    static void LoadScene(const std::string& sceneName, bool immediately);
    static void GoLoading();
    static void ActionBack();
    static void Complete() { ActionBack(); }
};
