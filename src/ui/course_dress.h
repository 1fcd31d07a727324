#pragma once
#include "base/course.h"
#include "engine/prelude.h"

// Gives its shape the colour of the open course whenever it appears, and the shape's caption an ink that is readable on it.
class CourseDress : public Component {
public:
    void OnEnable() override;
};

// Marks one of several choices as chosen or not: its child "Chosen" shows the course's colour, and its caption stays readable.
void ShowChosen(SceneObject& thing, bool isChosen);

Color ColorOf(AppType course);
Color InkOn(AppType course);
