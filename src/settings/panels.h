#pragma once
#include "shell/course_host.h"

// The panels that the settings of a course open: paths of their templates, which may differ on tablets.
struct SettingsPanels {
    struct Panel {
        const char* path = "";
        const char* onTablets = path;
    };
    Panel storage, privacy, realName, phone;
};

// Opens one of the current course's panels in front of its settings. If the program doesn't have it, people read that it
// is coming soon, and the result is null.
SceneObject* OpenPanel(SettingsPanels::Panel SettingsPanels::*panel);
SceneObject* SettingsFront();  // the canvas for these panels

// Asks whether to save changes before parents leave. The back key only closes the question.
void AskToSave(Action save, Action leave);
void OpenInformationList(int type);  // 1: which personal information is collected, else: with whom it is shared

// The host that shows boxes for the open course.
CourseHost& SettingsHost();
