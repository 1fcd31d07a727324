#pragma once
#include "base/course.h"
#include "engine/prelude.h"

// Gives the shape it sits on the colour of the open course whenever it appears, and the words in it the ink that can be
// read on that.
class CourseDress : public Component {
public:
    void OnEnable() override;
};

Color ColorOf(AppType course);
Color InkOn(AppType course);
