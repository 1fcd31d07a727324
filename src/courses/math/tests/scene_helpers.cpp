/*
 * Puts the texts and picture of a special question in place, and fills a scrolled area with copies
 * of an item that are laid out in equal steps, while its handle follows the scroll bar.
 */
#include "courses/math/tests/scene_helpers.h"

SC_CLASS(MathTest::SpecialItem, Component, iron, question_1, question_2, special_obj, UpdateData)
SC_CLASS(MathTest::ListView, Component, handle, viewport, content, item, scrollbar, horizontal, vertical, posX, posY, width, height, spacing,
         MaxX, MaxY, (InitData, int, float), (InitData, SceneObject*, int, float), Dispose)
SC_CLASS(MathTest::CheckStatus, Component, inject, panel, pos, Course1, Course2, Course3, InitPosition)
SC_STATIC(MathTest::MathTool, IsPointInPolygon)
SC_ALIAS("SpecialItem", MathTest::SpecialItem)
SC_ALIAS("CheckStatus", MathTest::CheckStatus)
SC_ALIAS("MathTool", MathTest::MathTool)

namespace MathTest {

void SpecialItem::UpdateData(const std::string& t1, const std::string& t2, Shared<Sprite> sprite) {
    iron->sprite = sprite;
    question_1->text = t1;
    question_2->text = t2;
}

void ListView::InitData(SceneObject* reference, int count, float newSpacing) {
    if (newSpacing != -1) spacing = newSpacing;
    Vec2 step{horizontal ? width + spacing : 0, vertical ? height + spacing : 0};
    Vec2 size = content->Size();
    if (horizontal) size.x = step.x * float(count);
    if (vertical) size.y = step.y * float(count);
    content->SetSize(size);
    // Copies run from the positive end downwards. For 3 copies of height 100 with spacing 10, the
    // step is 110 and the size 330, so they lie at 165, 55 and -55.
    Vec2 first{horizontal ? size.x / 2 : 0, vertical ? size.y / 2 : 0};
    for (int i = 0; i < count; ++i) {
        auto* copy = Clone(reference, content);
        copy->name = reference->name + std::to_string(i + 1);
        copy->SetActive(true);
        copy->SetSize({width, height});
        copy->SetAnchoredPosition(first - step * float(i));
    }
}

void ListView::Dispose() {
    for (auto* child : content->Children()) DestroyNow(child);
}

void ListView::OnFrame() {
    // A value of 0.5 puts the handle in the middle; with a bar 200 wide, 0.75 puts it at 50.
    float value = scrollbar->Value() - 0.5f;
    handle->SetAnchoredPosition({horizontal ? MaxX() * value : 0, vertical ? MaxY() * value : 0});
}

}  // namespace MathTest
