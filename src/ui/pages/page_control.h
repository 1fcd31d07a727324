#pragma once
#include "engine/prelude.h"
#include "engine/ui/image.h"

// The dots below a paged view: one a page, and that of the open page is lit.
class PageControl : public Component {
public:
    void BindingPage(int totalPage);
    void pageChanged(int index);

    Shared<Sprite> spritePageOn, spritePageOff;
    std::vector<Ref<Image>> imgItemList;

protected:
    SC_PRIVATE;
    static constexpr float kOneDot = -1;
    float gap = 8;
    bool fitsDots = false;  // each dot has the size of what it shows
    int totalPage = 0;

private:
    void Show(Image& dot, bool isOn) const;
};

// That of the Pinyin course has wider gaps, and its lit dot may be larger.
class PageControlSpell : public PageControl {
public:
    PageControlSpell() { gap = kOneDot, fitsDots = true; }
};
