/*
 * Holds unrelated helpers: destroying from other threads, changing fonts, shuffling numbers and
 * refocusing an input field.
 */
#include "ui/tools/small_tools.h"

#include "engine/system/random.h"
#include "engine/ui/text.h"

void ObjectHelper::DesotryObject(Ref<Object> object) {
    OnMainThread([object] {
        // Checked only now, because the object may have gone while the call was waiting.
        if (object) Destroy(object);
    });
}

void FontReplace::Apply(const Shared<Font>& font) {
    auto texts = FindComponents(TypeOf<Text>(), true);
    for (auto* text : FindComponentsInTemplates(TypeOf<Text>())) texts.push_back(text);
    for (auto* text : texts) static_cast<Text*>(text)->font = font;
}

std::vector<int> DataHelper::GetRandomArray(int Number) {
    std::vector<int> numbers;
    for (int n = 1; n <= Number; ++n) numbers.push_back(n);
    // That no number keeps its place depends on `Random::Int` leaving out its upper bound: for two
    // numbers the partner is then index 0, and {1, 2} becomes {2, 1}.
    for (int n = Number - 1; n > 0; --n) std::swap(numbers[size_t(n)], numbers[size_t(Random::Int(0, n))]);
    return numbers;
}

void CustomInputField::OnPointerDown(const PointerEvent&) {
    if (!CanBeUsed()) return;
    // Focus is given up first, so that the next call is a fresh one.
    Deactivate();
    Focus();
}

SC_STATIC(ObjectHelper, DesotryObject)
SC_CLASS(FontReplace, Component, font, ori, SetFont, SetOriginal)
SC_STATIC(DataHelper, GetRandomArray)
SC_CLASS(CustomInputField, InputField)
SC_RECORD(ConfigInfo, words)
