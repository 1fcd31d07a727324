#pragma once
#include "engine/core/event.h"
#include "engine/ui/widget.h"

namespace engine {

enum class Key;
class Image;
class Text;
struct PointerEvent;

// One or more lines to type in. Pressing the field gives it the keyboard, pressing anything else takes it away. A
// double tap selects the whole text, and so does the first tap if there is no room for more. Tab and Enter lead to the
// next field; Enter in the last one presses the form's button.
class InputField : public Widget {
public:
    Ref<Text> label;  // shows what was typed
    Ref<Text> hint;   // shown while it is empty
    int characterLimit = 0;  // 0: none
    bool isPassword = false;
    bool digitsOnly = false;
    bool isMultiline = false;
    Event<const std::string&> onChange;   // after every change, by people or by code
    Event<const std::string&> onEndEdit;  // when it loses the keyboard

    const std::string& GetText() const { return text; }
    void SetText(const std::string& text);
    void SetTextQuietly(const std::string& text);  // without raising `onChange`

    bool IsFocused() const { return isFocused; }
    void Focus();       // selects the whole text, so that typing replaces it
    void Deactivate();  // ends typing
    // Focuses the first field that a finger could reach, or the one after `field`. False if there is none.
    static bool FocusNext(const InputField* field = nullptr);

    void OnWake() override;
    bool Hear(const InputEvent&) override;
    void ShowState() override;
    void OnDisable() override { EndEdit(); }
    void OnSelect() override;
    void OnDeselect() override { EndEdit(); }
    void OnPointerClick(const PointerEvent&) override;

private:
    SC_PRIVATE;
    bool HearKey(Key);
    void Insert(std::u32string typed);
    void EraseSelection();
    void MoveCaret(size_t to);
    void EndEdit();
    void ShowText();
    void ShowCaret();
    void KeepCaretInView(float caretX);

    std::string text;
    std::u32string composing;  // by an input method, not yet final; shown at the caret
    size_t caret = 0, selectionStart = 0;  // in characters; equal if nothing is selected
    bool isFocused = false, isNew = false;  // `isNew`: it has just got the keyboard, and nothing was typed
    double focusedAt = 0;
    Ref<Image> caretImage, selectionImage;
};

}  // namespace engine
