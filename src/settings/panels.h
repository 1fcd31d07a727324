#pragma once
#include "shell/course_host.h"

// What the settings of each course open in front of themselves: templates, those of tablets last.
struct SettingsPanels {
    struct Panel {
        const char* path = "";
        const char* onTablets = path;
    };
    Panel storage, privacy, realName, phone;
};

// That of the open course, before its settings. None when the program hasn't got it: then people read that it comes soon.
SceneObject* OpenPanel(SettingsPanels::Panel SettingsPanels::*panel);
SceneObject* SettingsFront();  // the canvas on which they lie

// Before parents leave what they have changed. The back key only closes the question.
void AskToSave(Action save, Action leave);
void OpenInformationList(int type);  // 1: which personal information is collected, else: with whom it is shared

// Who shows boxes for the open course.
CourseHost& SettingsHost();
