/*
 * Maps the open course to its set of templates and scenes, and turns a loading type into the path
 * of a template that can be loaded. `ScreensOf` gives Literacy's set to every course other than
 * English and Math, so it has an answer for any type, while `LoadingTemplate` throws when no set
 * has the screen.
 */
#include "shell/course_screens.h"

#include "base/application_util.h"
#include "engine/scene/resources.h"
#include "engine/scene/template.h"

namespace {

const CourseScreens kLiteracy{"Prefabs/GameManager", "Prefabs/Loading/", "Prefabs/Loading/CanvasBack", "Prefabs/Level/PanelBack",
                              LoadingType::Loading2, "VideoScene", "SettingScene"};
const CourseScreens kEnglish{"EnglishPrefabs/GameManager", "EnglishPrefabs/EnglishLoading/", "EnglishPrefabs/EnglishLoading/CanvasBack",
                             "EnglishPrefabs/EnglishPanelBack", LoadingType::Loading1, "EnglishVideoScene", "EnglishSettingScene"};
const CourseScreens kMath{"MathPrefabs/GameManager", "MathPrefabs/MathLoading/", "MathPrefabs/MathLoading/MathCanvasBack",
                          "MathPrefabs/Level/MathPanelBack", LoadingType::MathLoading1, "MathVideoScene", "MathSettingScene"};

}  // namespace

// The registered names double as template names, so renaming a `LoadingType` value changes the
// path that is looked up.
std::string NameOf(LoadingType type) {
    for (auto& item : engine::kEnumItems<LoadingType>)
        if (item.value == int64_t(type)) return std::string(item.name);
    return {};
}
bool IsTransition(LoadingType type) { return NameOf(type).starts_with("Transition"); }

const CourseScreens& ScreensOf(AppType type) {
    return type == AppType::English ? kEnglish : type == AppType::Math ? kMath : kLiteracy;
}

std::string LoadingTemplate(LoadingType type) {
    bool hasTabletForm = type == LoadingType::TransitionLevel && ApplicationUtil::IsDeviceForPad();
    for (auto* screens : {&CurrentScreens(), &kLiteracy, &kEnglish, &kMath}) {
        // "Pad" is added only in Literacy's folder. For `TransitionLevel` on a tablet in Math,
        // "MathPrefabs/MathLoading/TransitionLevel" is tried first, then
        // "Prefabs/Loading/TransitionLevelPad".
        auto path = screens->loadingFolder + NameOf(type) + (hasTabletForm && screens == &kLiteracy ? "Pad" : "");
        if (Load<Template>(path)) return path;
    }
    throw std::invalid_argument("there is no screen " + NameOf(type));
}
