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
bool IsTransition(LoadingType);  // covers the old scene instead of taking its place

// The screens that a course dresses in its own way.
struct CourseScreens {
    std::string host;           // template of the host
    std::string loadingFolder;  // templates by `LoadingType`
    std::string backCanvas;     // way out of a transition that takes long
    std::string backPanel;      // of the back button in a level
    LoadingType loading;
    std::string videoScene;
    std::string settingScene;
};
const CourseScreens& ScreensOf(AppType);
inline const CourseScreens& CurrentScreens() { return ScreensOf(currentAppType); }

// The template of a loading or transition screen: that of the open course, or another's where it has none of its own.
std::string LoadingTemplate(LoadingType);
