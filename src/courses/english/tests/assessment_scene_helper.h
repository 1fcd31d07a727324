#pragma once
#include "engine/prelude.h"

// Opens the test of an English lesson, whose pack must be on the device, and leads back to where it was chosen. Callers
// set the lesson and the way back first.
struct AssessmentSceneHelper {
    static inline int LevelId = 0;                // the lesson
    static inline bool IsStudy = false;           // chosen in the report
    static inline bool IsStudyForList = false;    // the list of tests was opened from the report
    static inline bool IsNewMainScene = false;    // chosen on the main screen, and leads back there once

    static void LoadScene(const std::string& sceneName, bool immediately);
    static void GoLoading();
    static void ActionBack();
    static void ActionReset();  // starts the test again
    static void Complete() { ActionBack(); }
};
