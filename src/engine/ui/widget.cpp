#include "engine/ui/widget.h"

#include "engine/ui/graphic.h"

SC_CLASS(engine::Widget, engine::Component, interactable, CanBeUsed)

namespace engine {

static constexpr Color kPale{1, 1, 1, 0.45f};

bool Widget::CanBeUsed() const { return interactable && IsActiveAndEnabled() && CanvasGroup::IsInteractableAt(*object); }

void Widget::ShowState() {
    bool usable = interactable && CanvasGroup::IsInteractableAt(*object);
    if (usable == looksUsable) return;
    looksUsable = usable;
    for (auto* graphic : object->GetAllBelow<Graphic>()) graphic->tint = usable ? kWhite : kPale;
}

}  // namespace engine
