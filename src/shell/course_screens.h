#pragma once
#include "base/course.h"

// Screen templates and loading scenes, by the names of their files.
enum class LoadingType {
    Loading1, Loading2,
    Transition1, TransitionCard, TransitionLesson, TransitionWrite, TransitionPractise, TransitionPlay, TransitionGame,
    TransitionBack, TransitionMath,
    MathLoading1,
    TransitionEnglish, TransitionSpell, TransitionLevel
};
SC_ENUM(LoadingType, Loading1, Loading2, Transition1, TransitionCard, TransitionLesson, TransitionWrite,
        TransitionPractise, TransitionPlay, TransitionGame, TransitionBack, TransitionMath, MathLoading1,
        TransitionEnglish, TransitionSpell, TransitionLevel)
std::string NameOf(LoadingType);
bool IsTransition(LoadingType);  // covers the old scene instead of replacing it

// The screens that look different in each course.
struct CourseScreens {
    std::string host;           // template of the host
    std::string loadingFolder;  // templates by `LoadingType`
    std::string backCanvas;     // leads out of a transition that takes long
    std::string backPanel;      // opened by the back button in a level
    LoadingType loading;
    std::string videoScene;
    std::string settingScene;
};
const CourseScreens& ScreensOf(AppType);
inline const CourseScreens& CurrentScreens() { return ScreensOf(currentAppType); }

// The template of a loading or transition screen: the open course's own, or another's if it has none.
std::string LoadingTemplate(LoadingType);
