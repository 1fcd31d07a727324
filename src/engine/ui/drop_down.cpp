/*
 * Keeps a chosen index and shows its text, and builds the list of options anew whenever it opens.
 * Tapping a row closes the list and passes its index to `SetValue`, which raises `onChange` only
 * if the clamped value differs from before.
 */
#include "engine/ui/drop_down.h"

#include "engine/core/world.h"
#include "engine/input/event_system.h"
#include "engine/ui/text.h"

SC_CLASS(engine::DropDown, engine::Pressable, options, label, list, item, onChange, Value, SetValue, SetValueQuietly, Open, Close, value)

namespace engine {

void DropDown::OnWake() {
    if (item) item->SetActive(false);
    if (list) list->SetActive(false);
    SetValueQuietly(value);
}

void DropDown::SetValueQuietly(int index) {
    value = index;
    // Until it wakes, the index is kept unclamped; `OnWake` passes it in again.
    if (!object->IsAwake()) return;
    // With three options, 7 becomes 2. The inner `max` keeps the upper limit at 0 when there are
    // none.
    value = std::clamp(index, 0, std::max(0, int(options.size()) - 1));
    if (label) label->text = options.empty() ? "" : options[size_t(value)];
}
void DropDown::SetValue(int index) {
    int before = value;
    SetValueQuietly(index);
    if (value != before && object->IsAwake()) onChange(value);
}

void DropDown::OnTap() {
    if (list && list->IsActive()) Close();
    else Open();
}

void DropDown::Open() {
    if (!list || !item) return;
    // Removes rows of an earlier opening, which would otherwise stay beside the new ones.
    Close();
    for (int i = 0; i < int(options.size()); ++i) {
        auto* row = Clone(item, item->Parent());
        row->name = "Item " + std::to_string(i);
        row->SetActive(true);
        if (auto* text = row->GetBelow<Text>()) text->text = options[size_t(i)];
        row->GetOrAdd<Button>()->onClick.Add(this, [this, i] {
            Close();
            SetValue(i);
        });
        rows.push_back(row);
    }
    list->SetActive(true);
}

void DropDown::Close() {
    for (auto& row : std::exchange(rows, {})) Destroy(row);
    if (list) list->SetActive(false);
}

// A press beside the list closes it.
void DropDown::OnDeselect() {
    auto* system = EventSystem::Current();
    auto* pressed = system ? system->Selected() : nullptr;
    // A press on a row also deselects this control, and the list has to stay for the row's click
    // to arrive.
    if (!pressed || !list || !pressed->IsBelow(*list)) Close();
}

}  // namespace engine
