/*
 * Turns keyboard, input method and pointer events into edits of one string. `Hear` routes text and
 * keys to `Insert`, `EraseSelection` and `MoveCaret`, which count in decoded characters; an edit
 * is encoded back into `text`, shown by `ShowText` and reported through `onChange`. Focus runs
 * from `OnSelect` to `EndEdit`, which commits unfinished input before it reports the end. Until
 * then, what an input method is composing stays apart from `text` and joins it just for display.
 */
#include "engine/ui/input_field.h"

#include "engine/base/text.h"
#include "engine/core/world.h"
#include "engine/input/event_system.h"
#include "engine/input/input.h"
#include "engine/input/pointer.h"
#include "engine/run/window.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

SC_CLASS(engine::InputField, engine::Widget, label, hint, characterLimit, isPassword, digitsOnly, isMultiline, onChange, onEndEdit, GetText,
         SetText, SetTextQuietly, IsFocused, Focus, Deactivate, text)

namespace engine {
namespace {

constexpr double kBlinkSeconds = 0.5;
constexpr float kCaretWidth = 3;

// When a field last kept what an input method had not finished. IBus with Wubi then types that again, into the next field,
// which ignores it.
double keptAt = -1;
constexpr double kEchoSeconds = 0.3;

std::u32string OnlyAllowed(std::u32string text, bool digitsOnly, bool multiline) {
    for (auto& c : text)
        if (digitsOnly && c >= U'０' && c <= U'９') c -= U'０' - U'0';  // full-width, as Chinese input methods can type them
    // Runs after the conversion above, so a full-width ５ survives as 5 in a digits-only field.
    // Elsewhere control characters go, except line breaks in a multi-line field.
    std::erase_if(text, [&](char32_t c) { return digitsOnly ? c < '0' || c > '9' : c < ' ' && !(multiline && c == '\n'); });
    return text;
}

}  // namespace

void InputField::OnWake() {
    if (!label)
        if (auto* child = object->FindBelow("Text")) label = child->Get<Text>();
    if (label) label->object->Parent()->GetOrAdd<ClipArea>();
    ShowText();
}

void InputField::SetTextQuietly(const std::string& wanted) {
    auto characters = OnlyAllowed(Decode(wanted), digitsOnly, isMultiline);
    if (characterLimit > 0 && characters.size() > size_t(characterLimit)) characters.resize(size_t(characterLimit));
    text = Encode(characters);
    caret = selectionStart = characters.size();
    ShowText();
}
void InputField::SetText(const std::string& wanted) {
    std::string before = text;
    SetTextQuietly(wanted);
    // Compares what survived the filter and the limit: setting "12a" on a digits-only field that
    // holds "12" raises nothing.
    if (text != before && object->IsAwake()) onChange(text);
}

void InputField::Focus() {
    if (auto* system = EventSystem::Current()) system->Select(object);
    // Must follow `Select`: `OnSelect` puts both ends of the selection behind the last character,
    // and moving this one to the start then spans the text.
    selectionStart = 0;
}
void InputField::Deactivate() {
    auto* system = EventSystem::Current();
    if (system && system->Selected() == object) system->ClearSelection();
    else EndEdit();
}

void InputField::OnSelect() {
    if (isFocused) return;
    isFocused = isNew = true;
    focusedAt = Time::SinceStart();
    MoveCaret(CharacterCount(text));
    Window::StartTyping(Bounds(Apply(ToPixels(*object), object->WorldCorners())));
}
void InputField::EndEdit() {
    // Disabling, deselecting and `Deactivate` can each lead here; clearing the flag first makes a
    // second call do nothing, even one made from within `onEndEdit`.
    if (!std::exchange(isFocused, false)) return;
    Window::StopTyping();
    // Noted before `Insert`, which empties `composing`.
    if (!composing.empty()) keptAt = Time::SinceStart();
    Insert(composing);  // it looks typed already, and most input methods forget it
    // `Insert` returns early if nothing allowed remains, and the label would still show the
    // dropped characters.
    ShowText();
    selectionStart = caret;
    ShowCaret();
    onEndEdit(text);
}

void InputField::OnPointerClick(const PointerEvent& event) {
    if (!isFocused || !label) return;
    bool isFull = characterLimit > 0 && CharacterCount(text) >= size_t(characterLimit);
    // `exchange` stands first so that the first click uses up `isNew` even in a field with room
    // left.
    if ((std::exchange(isNew, false) && isFull) || event.isSecond) {
        MoveCaret(CharacterCount(text));
        selectionStart = 0;
        return;
    }
    // The layout counts y downwards from the text's upper left corner, the object counts it
    // upwards.
    Vec2 corner = label->Corner(), point = label->object->ToLocal(WorldPoint(event));
    MoveCaret(label->Layout().NearestCaret({point.x - corner.x, corner.y - point.y}));
}

bool InputField::FocusNext(const InputField* field) {
    auto fields = FindAll<InputField>();
    // `field` stays in the list even if it can't be reached, since its place decides which one
    // comes next.
    std::erase_if(fields, [field](auto* other) { return other != field && !(other->CanBeUsed() && WhereToTap(*other->object)); });
    auto next = std::ranges::find(fields, field);
    next = next == fields.end() ? fields.begin() : next + 1;
    if (next == fields.end()) return false;
    (*next)->Focus();
    return true;
}

bool InputField::Hear(const InputEvent& event) {
    if (!isFocused) return false;
    switch (event.what) {
        case InputEvent::What::Composing:
            composing = Decode(event.text);
            ShowText();
            return true;
        case InputEvent::What::Text:
            // Swallows the repeated text for 0.3 seconds. The initial -1 lies far enough back that
            // typing at time 0 gets through.
            if (Time::SinceStart() > keptAt + kEchoSeconds) Insert(Decode(event.text));
            return true;
        case InputEvent::What::KeyDown: return HearKey(event.key);
        default: return true;
    }
}

bool InputField::HearKey(Key key) {
    if (!composing.empty()) return true;  // the input method handles it
    size_t length = CharacterCount(text);
    switch (key) {
        // The position is unsigned, so 0 - 1 would wrap round to a huge number and jump to the
        // end.
        case Key::Left: MoveCaret(caret > 0 ? caret - 1 : 0); break;
        case Key::Right: MoveCaret(caret + 1); break;
        case Key::Home: MoveCaret(0); break;
        case Key::End: MoveCaret(length); break;
        case Key::Backspace:
            // Without a selection, selects the character before the caret, so that one erasing
            // path serves both cases.
            if (selectionStart == caret && caret > 0) selectionStart = caret - 1;
            EraseSelection();
            break;
        case Key::Delete:
            if (selectionStart == caret && caret < length) selectionStart = caret + 1;
            EraseSelection();
            break;
        case Key::Tab: return false;  // the event system goes on, to buttons too
        case Key::Enter:
            if (isMultiline) {
                Insert(U"\n");
            } else if (!FocusNext(this)) {
                Deactivate();
                return false;
            }
            break;
        case Key::Back: Deactivate(); break;
        default: break;
    }
    return true;
}

void InputField::Insert(std::u32string typed) {
    composing.clear();
    typed = OnlyAllowed(std::move(typed), digitsOnly, isMultiline);
    if (typed.empty()) return;
    isNew = false;
    auto characters = Decode(text);
    size_t from = std::min(caret, selectionStart), to = std::max(caret, selectionStart);
    size_t kept = characters.size() - (to - from);
    // Selected characters are replaced and so make room: with a limit of 10, 8 characters and 3
    // selected, `kept` is 5 and 5 more fit. The comparison avoids an unsigned wrap when the text
    // is already over the limit.
    if (characterLimit > 0) typed.resize(std::min(typed.size(), size_t(characterLimit) > kept ? size_t(characterLimit) - kept : 0));
    characters.replace(from, to - from, typed);
    text = Encode(characters);
    // Needs the new `text`, because `MoveCaret` clamps to its length.
    MoveCaret(from + typed.size());
    ShowText();
    onChange(text);
}

void InputField::EraseSelection() {
    size_t from = std::min(caret, selectionStart), to = std::max(caret, selectionStart);
    if (from == to) return;
    auto characters = Decode(text);
    characters.erase(from, to - from);
    text = Encode(characters);
    MoveCaret(from);
    ShowText();
    onChange(text);
}

void InputField::MoveCaret(size_t to) {
    caret = selectionStart = std::min(to, CharacterCount(text));
    focusedAt = Time::SinceStart();  // the caret shows at once after every key
}

void InputField::ShowText() {
    if (!object->IsAwake()) return;
    auto shown = Decode(text);
    if (isPassword) shown.assign(shown.size(), U'●');
    shown.insert(std::min(caret, shown.size()), composing);
    if (label) label->text = Encode(shown);
    if (hint) hint->object->SetActive(shown.empty());
}

void InputField::ShowState() {
    Widget::ShowState();
    if (isFocused) ShowCaret();
}

void InputField::ShowCaret() {
    if (!label) return;
    auto part = [&](Ref<Image>& image, const char* name, Color color) {
        if (image) return;
        auto* made = label->object->NewChild(name);
        // Anchored at the label's pivot, the origin of its own coordinates, so that anchored
        // positions can be given in those.
        made->SetRect({.anchorMin = label->object->GetRect().pivot, .anchorMax = label->object->GetRect().pivot, .pivot = {0, 1}});
        image = made->Add<Image>();
        image->catchesTaps = false;
        image->color = color;
    };
    part(selectionImage, "Selection", Color::Hex(0x3D8BFF).WithAlpha(0.35f));
    part(caretImage, "Caret", label->color);

    // One full blink takes 1 second: at 0.3 after the last move the caret shows, at 0.7 it is
    // hidden.
    bool isBlinkedAway = std::fmod(Time::SinceStart() - focusedAt, 2 * kBlinkSeconds) >= kBlinkSeconds;
    caretImage->object->SetActive(isFocused && !isBlinkedAway);
    selectionImage->object->SetActive(isFocused && caret != selectionStart);
    if (!isFocused) return;

    auto& layout = label->Layout();
    Vec2 corner = label->Corner(), at = layout.CaretPlace(caret + composing.size());
    caretImage->object->SetAnchoredPosition({corner.x + at.x, corner.y - at.y});
    caretImage->object->SetSize({kCaretWidth, layout.LineHeight()});
    auto areas = label->RangeAreas(int(std::min(caret, selectionStart)), int(std::max(caret, selectionStart)));
    if (!areas.empty()) {
        selectionImage->object->SetAnchoredPosition({areas.front().x, areas.front().Top()});
        selectionImage->object->SetSize(areas.front().Size());
    }
    KeepCaretInView(corner.x + at.x);
}

// Moves a text that is longer than the field, so that the caret can be seen.
void InputField::KeepCaretInView(float caretX) {
    if (isMultiline) return;
    auto* line = label->object;
    Rect window = line->Parent()->LocalRect();
    float x = line->LocalPosition().x + caretX;
    float back = 0;
    // With the right edge at 200 and the caret at 250, this is 200 - 3 - 250 = -53, which leaves
    // the caret just inside.
    if (x > window.Right() - kCaretWidth) back = window.Right() - kCaretWidth - x;
    else if (x < window.x) back = window.x - x;
    if (back != 0) line->SetLocalPosition(line->LocalPosition() + Vec3(back, 0));
}

}  // namespace engine
