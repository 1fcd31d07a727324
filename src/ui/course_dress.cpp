/*
 * Looks up a fill colour and a matching ink for a course in one table, and puts them on a shape
 * and its caption.
 */
#include "ui/course_dress.h"

#include "ui/views/caption.h"

namespace {

struct DressRow {
    uint32_t color, ink;
};
constexpr DressRow kDresses[] = {  // in the order of AppType
    {0xFF7A59, 0x34315A},
    {0x4CB96B, 0x34315A},
    {0x3D8BFF, 0x34315A},
    {0x8E63E6, 0xFFFFFF},
    {0xFFB020, 0x34315A},
};

}  // namespace

Color ColorOf(AppType course) { return Color::Hex(kDresses[size_t(course)].color); }
Color InkOn(AppType course) { return Color::Hex(kDresses[size_t(course)].ink); }

void CourseDress::OnEnable() {
    if (auto* shape = Get<Graphic>()) shape->color = ColorOf(currentAppType);
    if (auto* caption = CaptionOf(object)) caption->color = InkOn(currentAppType);
}

void ShowChosen(SceneObject& thing, bool isChosen) {
    thing.Need("Chosen")->SetActive(isChosen);
    // An unchosen caption takes the ink of the Chinese row, whichever course is open, since the
    // course's colour isn't behind it.
    if (auto* caption = CaptionOf(&thing)) caption->color = isChosen ? InkOn(currentAppType) : InkOn(AppType::Chinese);
}

SC_CLASS(CourseDress, Component)
