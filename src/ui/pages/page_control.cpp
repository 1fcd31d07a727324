/*
 * Builds a row of dots and lights one of them. Binding destroys the old row and makes a new one
 * with the first dot lit; a page change keeps the images and swaps their sprites.
 */
#include "ui/pages/page_control.h"

void PageControl::BindingPage(int count) {
    totalPage = std::max(count, 0);
    for (auto& dot : imgItemList)
        if (dot) Destroy(dot->object);
    imgItemList.clear();
    if (!spritePageOff || !spritePageOn) return;

    Vec2 size = spritePageOff->PixelSize();
    float step = size.x + (gap == kOneDot ? size.x : gap);
    // The gap after the last dot is left out: sprites 10 wide with a gap of 8 give a step of 18,
    // so five dots take 5 * 18 - 8 = 82. Without the lower limit, zero pages would give -8.
    object->SetSize({std::max(0.f, float(totalPage) * step - (step - size.x)), size.y});
    for (int i = 0; i < totalPage; ++i) {
        auto* dot = object->NewChild("pageControl" + std::to_string(i));
        dot->SetInset(Edge::Left, float(i) * step, size.x);
        dot->SetInset(Edge::Top, 0, size.y);
        imgItemList.push_back(dot->Add<Image>());
        Show(*imgItemList.back(), i == 0);
    }
}

void PageControl::pageChanged(int index) {
    if (index > totalPage) return;
    for (size_t i = 0; i < imgItemList.size(); ++i)
        if (imgItemList[i]) Show(*imgItemList[i], int(i) == index);
}

void PageControl::Show(Image& dot, bool isOn) const {
    dot.sprite = isOn ? spritePageOn : spritePageOff;
    if (fitsDots && dot.sprite) dot.object->SetSize(dot.sprite->PixelSize());
}

SC_CLASS(PageControl, Component, spritePageOn, spritePageOff, imgItemList, totalPage, BindingPage, pageChanged)
SC_CLASS(PageControlSpell, PageControl)
