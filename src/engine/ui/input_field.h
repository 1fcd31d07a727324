#pragma once
#include "engine/core/event.h"
#include "engine/ui/widget.h"

namespace engine {

class Image;
class Text;
struct InputEvent;
struct PointerEvent;

// A line (or several) to type in. Pressing it gives it the keyboard, pressing anything else takes it away; a second tap
// right after the first chooses all.
class InputField : public Widget {
public:
    Ref<Text> label;  // shows what was typed
    Ref<Text> hint;   // shown while it is empty
    int characterLimit = 0;  // 0: none
    bool isPassword = false;
    bool digitsOnly = false;
    bool isMultiline = false;
    Event<const std::string&> onChange;   // after every change, of people and of code
    Event<const std::string&> onEndEdit;  // when it loses the keyboard

    const std::string& GetText() const { return text; }
    void SetText(const std::string& text);
    void SetTextQuietly(const std::string& text);  // nobody hears of it

    bool IsFocused() const { return isFocused; }
    void Focus();
    void Deactivate();  // ends typing

    void OnWake() override;
    void OnFrame() override;
    void ShowState() override;
    void OnDisable() override { EndEdit(); }
    void OnSelect() override;
    void OnDeselect() override { EndEdit(); }
    void OnPointerClick(const PointerEvent&) override;

private:
    SC_PRIVATE;
    void Hear(const InputEvent&);
    void Insert(std::u32string typed);
    void EraseSelection();
    void MoveCaret(size_t to);
    void EndEdit();
    void ShowText();
    void ShowCaret();
    void KeepCaretOnView(float caretX);

    std::string text;
    std::u32string composing;  // by an input method, not yet final; shown at the caret
    size_t caret = 0, selectionStart = 0;  // in characters; equal when nothing is chosen
    bool isFocused = false;
    double focusedAt = 0, lastClick = -1;
    Ref<Image> caretImage, selectionImage;
};

}  // namespace engine
