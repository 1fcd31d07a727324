/*
 * Keeps a list of all existing widgets and, in the layout phase, lets the active ones compare
 * whether they can be used with how they look, so that the graphics below are tinted only when
 * that changes.
 */
#include "engine/ui/widget.h"

#include "engine/core/world.h"
#include "engine/ui/graphic.h"

SC_CLASS(engine::Widget, engine::Component, interactable, CanBeUsed)

namespace engine {
namespace {

constexpr Color kPale{1, 1, 1, 0.45f};

std::vector<Widget*>& All() {
    // Never deleted, so that widgets destroyed as the program ends can still remove themselves.
    static auto* widgets = new std::vector<Widget*>;
    return *widgets;
}
StepHook showStates(Phase::Layout, [] {
    for (size_t i = 0; i < All().size(); ++i)  // `ShowState` may create others
        if (auto* widget = All()[i]; widget->IsActiveAndEnabled() && !widget->IsGone()) widget->ShowState();
});

}  // namespace

Widget::Widget() { All().push_back(this); }
Widget::~Widget() { std::erase(All(), this); }

bool Widget::CanBeUsed() const { return interactable && IsActiveAndEnabled() && CanvasGroup::IsInteractableAt(*object); }

void Widget::ShowState() {
    if (CanBeUsed() == looksUsable) return;
    looksUsable = !looksUsable;
    for (auto* graphic : object->GetAllBelow<Graphic>()) graphic->tint = looksUsable ? kWhite : kPale;
}

}  // namespace engine
