#pragma once
#include "engine/prelude.h"

// Opens an English picture book, and leads back to where it was opened.
//
//   BookSceneHelper::LevelId = 7;
//   BookSceneHelper::LoadScene("EnglishPictureBookScene");
class BookSceneHelper {
public:
    static inline int LevelId = 0;              // of the book, and of the lesson that it belongs to
    static inline bool IsNewMainScene = false;  // opened from that lesson; reset on the way back
    static inline bool IsStudy = false;         // opened from the study report
    static inline std::string curSceneName;

    // Opens a scene of the program that shows the book, after loading the book's resources and code.
    static void LoadScene(const std::string& sceneName, bool immediately = true);
    static void GoLoading();
    static void SwitchTo(const std::string& sceneName);  // opens another scene for the same book

    static void GoBack();
    static void ActionBack() { GoBack(); }
    static void ActionReset();
    static void Complete() { GoBack(); }
};
using EnglishBookSceneHelper = BookSceneHelper;

// Only for code modules.
struct BookHelper {
    static inline int BookId = 0;
};
