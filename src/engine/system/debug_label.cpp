/*
 * Shows a text on a canvas of its own, which exists only while the component is enabled.
 * `OnEnable` builds the objects, `OnLateFrame` copies the public fields into them, so changes to
 * the fields need no call, and `OnDisable` destroys them.
 */
#include "engine/system/debug_label.h"

#include "engine/core/world.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

SC_CLASS(engine::DebugLabel, engine::Component, text, color, fontSize, background, area)

namespace engine {
namespace {
constexpr int kInFrontOfAll = 32000;
}

void DebugLabel::OnEnable() {
    screen = NewObject("DebugLabel");
    auto* canvas = screen->Add<Canvas>();
    canvas->scaleMode = ScaleMode::Factor;
    canvas->sortingOrder = kInFrontOfAll;
    canvas->takesInput = false;
    label = screen->NewChild("Background");
    label->SetAnchors({0, 1}, {0, 1});
    label->SetPivot({0, 1});
    label->Add<RawImage>();
    auto* words = label->NewChild("Text");
    words->Stretch();
    words->Add<Text>()->wraps = false;
    // Fills in the fields at once, so the label doesn't start out with default values.
    OnLateFrame();
}

void DebugLabel::OnLateFrame() {
    if (!label) return;
    // Anchor and pivot are the upper left corner and y points upwards here, so an `area.y` of 10
    // becomes -10.
    label->SetAnchoredPosition({area.x, -area.y});
    label->SetSize(area.Size());
    auto* image = label->Get<RawImage>();
    image->texture = background;
    image->color = background ? kWhite : kBlack.WithAlpha(0.6f);
    // Finds the child by the name it got in `OnEnable`; the two must match.
    auto* words = label->Need<Text>("Text");
    words->text = text;
    words->color = color;
    words->fontSize = float(fontSize);
}

void DebugLabel::OnDisable() { Destroy(screen.Get()); }

}  // namespace engine
