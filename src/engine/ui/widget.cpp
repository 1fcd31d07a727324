#include "engine/ui/widget.h"

#include "engine/ui/graphic.h"

SC_CLASS(engine::Widget, engine::Component, interactable, face, CanBeUsed)

namespace engine {

bool Widget::CanBeUsed() const { return interactable && IsActiveAndEnabled() && CanvasGroup::IsInteractableAt(*object); }

void Widget::ShowState() {
    bool usable = interactable && CanvasGroup::IsInteractableAt(*object);
    if (usable == looksUsable) return;
    looksUsable = usable;
    if (!face) face = object->GetBelow<Graphic>(true);
    if (face) face->tint = usable ? kWhite : Color{0.8f, 0.8f, 0.8f, 0.5f};
}

}  // namespace engine
