#pragma once
#include "base/course.h"
#include "engine/prelude.h"

// Gives the shape it sits on the colour of the open course whenever it appears, and the words in it the ink that can be
// read on that.
class CourseDress : public Component {
public:
    void OnEnable() override;
};

// For one of several things to choose from: its child "Chosen" has the course's dress, and the words on it can be read on that.
void ShowChosen(SceneObject& thing, bool isChosen);

Color ColorOf(AppType course);
Color InkOn(AppType course);
