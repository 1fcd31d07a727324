#pragma once
#include "engine/prelude.h"

// The way into an English picture book and back to where it was opened.
//
//   BookSceneHelper::LevelId = 7;
//   BookSceneHelper::LoadScene("EnglishPictureBookScene");
class BookSceneHelper {
public:
    static inline int LevelId = 0;              // of the book, and of the lesson that it belongs to
    static inline bool IsNewMainScene = false;  // opened from that lesson; true for one way back
    static inline bool IsStudy = false;         // opened from the study report
    static inline std::string curSceneName;

    // A scene of the program that shows the book: its resources and its code are loaded first.
    static void LoadScene(const std::string& sceneName, bool immediately = true);
    static void GoLoading();
    static void SwitchTo(const std::string& sceneName);  // another scene of the book that is open

    static void GoBack();
    static void ActionBack() { GoBack(); }
    static void ActionReset();
    static void Complete() { GoBack(); }
};
using EnglishBookSceneHelper = BookSceneHelper;

// For code modules alone.
struct BookHelper {
    static inline int BookId = 0;
};
