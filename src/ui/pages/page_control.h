#pragma once
#include "engine/prelude.h"
#include "engine/ui/image.h"

// The dots below a paged view, one for each page. The dot of the open page is lit.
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
    bool fitsDots = false;  // each dot has the size of its sprite
    int totalPage = 0;

private:
    void Show(Image& dot, bool isOn) const;
};

// The dots of the Pinyin course have wider gaps, and the lit one may be larger.
class PageControlSpell : public PageControl {
public:
    PageControlSpell() {
        gap = kOneDot;
        fitsDots = true;
    }
};
