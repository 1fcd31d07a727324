/*
 * Changes the scenery as pages turn: the new picture is laid over the old one, its alpha rises to
 * 1 within `payTime` seconds, and then the others are switched off.
 */
#include "courses/english/main/english_main_new_bg_controller.h"

#include "engine/ui/graphic.h"

SC_CLASS(EnglishMainNewBgController, Component, BGs, payTime, ShowBGbyIndex)

void EnglishMainNewBgController::ShowBGbyIndex(int page) {
    if (BGs.empty()) return;
    // With three pictures, page 4 shows index 1.
    size_t index = size_t(page) % BGs.size();
    if (curIndex == index) return;
    curIndex = index;
    // An unfinished fade must not reach its last loop, which would switch the new picture off.
    fading.Stop();
    fading = Start(FadeIn(index));
}

Task<> EnglishMainNewBgController::FadeIn(size_t index) {
    auto* group = BGs[index]->Need<CanvasGroup>();
    group->alpha = 0;
    BGs[index]->SetActive(true);
    BGs[index]->SetAsLastSibling();
    for (float start = float(Time::Now()); group->alpha < 1;) {
        co_await NextFrame();
        group->alpha = std::min((float(Time::Now()) - start) / payTime, 1.0f);
    }
    for (size_t i = 0; i < BGs.size(); ++i) BGs[i]->SetActive(i == index);
}
