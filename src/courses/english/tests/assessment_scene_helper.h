#pragma once
#include "engine/prelude.h"

// The way into the test of an English lesson whose pack is on the device, and back to where it was chosen. Whoever opens one says
// first which it is and where it leads back to.
struct AssessmentSceneHelper {
    static inline int LevelId = 0;                // the lesson
    static inline bool IsStudy = false;           // chosen in the report
    static inline bool IsStudyForList = false;    // the list of tests was opened from the report
    static inline bool IsNewMainScene = false;    // chosen on the main screen: leads back there, once

    static void LoadScene(const std::string& sceneName, bool immediately);
    static void GoLoading();
    static void ActionBack();
    static void ActionReset();  // from its beginning
    static void Complete() { ActionBack(); }
};
