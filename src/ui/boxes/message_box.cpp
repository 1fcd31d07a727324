/*
 * Shows one message or question at a time and runs the stored action once a button is tapped.
 * ShowMsgBox and ShowConfirmBox both go through Open, which fills in the text and lets ShowForm
 * pick the buttons; the actions and captions are set after that. A tap leads to Close, which hides
 * the box before it runs the action. What differs between the hosts comes from the style's row in
 * a table.
 */
#include "ui/boxes/message_box.h"

#include "engine/scene/resources.h"
#include "engine/ui/image.h"
#include "ui/fitting/canvas_fixed.h"
#include "ui/views/caption.h"

namespace {

enum class Captions { Kept, Reset, Ignored };  // what an empty caption does to the button's text; `Ignored`: no caption changes it

struct StyleRow {
    float tabletScale;
    const char* scaled;  // a part of the panel; none: all of it
    bool tellsOfEmptyMessages;
    Captions captions;
};
// RowOf uses the enum's value as the index without a range check, so a new BoxStyle needs a row at
// the same place. Math, for example, has the value 3 and gets the row with `Ignored`.
constexpr StyleRow kStyles[] = {  // in the order of BoxStyle
    {0.68f, nullptr, false, Captions::Kept},
    {0.8f, nullptr, true, Captions::Kept},
    {0.8f, "PanelMessageBg", true, Captions::Kept},
    {0.8f, nullptr, true, Captions::Ignored},
    {1, nullptr, true, Captions::Reset},
};
const StyleRow& RowOf(BoxStyle style) { return kStyles[size_t(style)]; }

void Show(SceneObject* object, bool isShown) {
    if (object) object->SetActive(isShown);
}
void Write(Text* text, const std::string& words) {
    if (text) text->text = words;
}
// A button's picture is beside its word ("Icon") or in its place ("Image").
void SetPicture(SceneObject* button, const char* sprite) {
    // Both names are tried, and a button that is null or has neither picture is left as it is.
    for (const char* name : {"Icon", "Image"})
        if (auto* picture = button ? button->Find(name) : nullptr) picture->Need<Image>()->sprite = Load<Sprite>(sprite);
}

// Shows the button's picture again, or the plain word if it has none, after an earlier question.
void SetPlainWord(SceneObject* button, const char* word) {
    // Undoes SetCaption, which hides "Image". With a picture the word is emptied, so that the two
    // don't overlap.
    auto* picture = button ? button->Find("Image") : nullptr;
    Show(picture, true);
    Write(CaptionOf(button), picture ? "" : word);
}

}  // namespace

MessageBoxBehaviour* MessageBoxBehaviour::Of(BoxStyle style) {
    auto boxes = FindAll<MessageBoxBehaviour>(true);
    auto found = std::ranges::find(boxes, style, &MessageBoxBehaviour::style);
    return found == boxes.end() ? nullptr : *found;
}

void MessageBoxBehaviour::OnWake() {
    auto& row = RowOf(style);
    // Without a named part, the whole object shrinks.
    ShrinkOnTablet(row.scaled ? object->FindBelow(row.scaled) : object, row.tabletScale);
}

void MessageBoxBehaviour::ShowMsgBox(const std::string& msg, Action actionCancel, TextAlign textAlign,
                                     const std::string& cancelTitle, const std::string& title) {
    // Nothing is stored when Open refuses, so an empty message leaves a box that is already
    // showing, and its actions, as they were.
    if (!Open(msg, textAlign, title, false)) return;
    cancelAction = std::move(actionCancel);
    SetCaption(btnCancel, cancelTitle, "确定");
}

void MessageBoxBehaviour::ShowConfirmBox(const std::string& msg, Action actionConfirm, Action actionCancel,
                                         TextAlign textAlign, const std::string& leftButtonTitle,
                                         const std::string& rightButtonTitle, const std::string& title) {
    if (!Open(msg, textAlign, title, true)) return;
    confirmAciton = std::move(actionConfirm);
    cancelAction = std::move(actionCancel);
    SetCaption(btnConfirm, leftButtonTitle, "确定");
    SetCaption(btnCancel2, rightButtonTitle, "取消");
}

// Call this after ShowConfirmBox: Open puts the standard pictures back, and SetCaption may hide
// them in favour of words.
void MessageBoxBehaviour::ShowPictures(const char* confirm, const char* cancel) {
    SetPicture(btnConfirm, confirm);
    SetPicture(btnCancel2, cancel);
    SetPlainWord(btnConfirm, "确定");
    SetPlainWord(btnCancel2, "取消");
}

bool MessageBoxBehaviour::Open(const std::string& msg, TextAlign align, const std::string& title, bool isQuestion) {
    if (msg.empty()) {
        if (isQuestion || RowOf(style).tellsOfEmptyMessages)
            Log(std::string(isQuestion ? "ShowConfirmBox" : "ShowMsgBox") + "(string msg):msg is empty");
        return false;
    }
    object->SetActive(true);
    isShowMsgBox = true;
    ShowForm(isQuestion);
    // An earlier question may have left other sprites here through ShowPictures.
    SetPicture(btnConfirm, "ui/check");
    SetPicture(btnCancel2, "ui/close");
    // Questions use `textMsg` even in boxes that have a separate panel for messages.
    bool isApart = !isQuestion && commonTextMsg;
    Text* message = isApart ? commonTextMsg : textMsg;
    Write(message, msg);
    if (message) message->align = align;
    Write(isApart ? commonTextTitle : textTitle, title.empty() ? "提示" : title);
    return true;
}

void MessageBoxBehaviour::ShowForm(bool isQuestion) {
    Show(btnCancel, !isQuestion);  // first: in boxes made for questions, `btnCancel2` is the same button
    Show(btnConfirm, isQuestion);
    Show(btnCancel2, isQuestion);
    if (!commonTextMsg) return;
    // With a separate message panel, the parents of the buttons are switched too, so that one form
    // is visible at a time.
    Show(btnCancel->Parent(), !isQuestion);
    Show(btnConfirm->Parent(), isQuestion);
}

// A button has either words or a picture.
void MessageBoxBehaviour::SetCaption(SceneObject* button, const std::string& caption, const char* standard) {
    auto captions = RowOf(style).captions;
    if (!button || captions == Captions::Ignored) return;
    auto* words = CaptionOf(button);
    if (!words) return;
    words->object->SetActive(true);
    // With an empty caption, `Reset` gives the standard word, such as "确定", while `Kept` gives an
    // empty string and returns below, before the old text or the picture changes.
    std::string shown = caption.empty() && captions == Captions::Reset ? standard : caption;
    if (shown.empty()) return;
    words->text = shown;
    Show(button->Find("Image"), false);
}

void MessageBoxBehaviour::Close(const Action& stored) {
    Action action = stored;  // a copy, since the action may replace the stored one
    // Hidden and marked as closed before the action runs. The other way round, a box opened by the
    // action would be closed again at once.
    object->SetActive(false);
    isShowMsgBox = false;
    if (action) action();
}

SC_CLASS(MessageBoxBehaviour, Component, style, textTitle, textMsg, btnCancel, btnConfirm, btnCancel2, commonTextTitle,
         commonTextMsg, isShowMsgBox, confirmAciton, cancelAction, ShowMsgBox, ShowConfirmBox, ShowErr, IsShowMsgBox,
         IsShowBox, OnClickCancel, OnClickConfirm)
SC_DEFAULTS(MessageBoxBehaviour, ShowMsgBox, Action(), TextAlign::MiddleCenter, std::string(), std::string())
SC_DEFAULTS(MessageBoxBehaviour, ShowConfirmBox, Action(), Action(), TextAlign::MiddleCenter, std::string(),
            std::string(), std::string())
SC_ALIAS("ConfirmBoxBehaviour", MessageBoxBehaviour)
SC_ALIAS("EnglishMessageBoxBehaviour", MessageBoxBehaviour)
SC_ALIAS("MathMessageBoxBehaviour", MessageBoxBehaviour)
SC_ALIAS("MessageBoxBehaviourSpell", MessageBoxBehaviour)
