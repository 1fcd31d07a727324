#pragma once
#include "engine/prelude.h"
#include "engine/ui/text.h"

// The host that a box belongs to. `message_box.cpp` has a table of the differences.
enum class BoxStyle { Message, Confirm, English, Math, Spell };
SC_ENUM(BoxStyle, Message, Confirm, English, Math, Spell)

// The box in front of everything that tells one thing (ShowMsgBox) or asks one question (ShowConfirmBox), and waits for
// a tap. It holds one at a time: a new one replaces the old, whose actions then never run. An empty text shows nothing.
//
// It sits on its panel, which is hidden while there is nothing to say. Screens call the host, which knows the box of the
// course, rather than the box itself. There is one in each of the templates `ui/PanelMessage`, `ui/PanelConfirm`,
// `ui/EnglishPanelMessage` …
class MessageBoxBehaviour : public Component {
public:
    // An empty title is "提示". The action runs when the box has left the screen, and may show the next one.
    void ShowMsgBox(const std::string& msg, Action actionCancel = {}, TextAlign textAlign = TextAlign::MiddleCenter,
                    const std::string& cancelTitle = {}, const std::string& title = {});
    // The left button confirms, the right one cancels.
    void ShowConfirmBox(const std::string& msg, Action actionConfirm = {}, Action actionCancel = {},
                        TextAlign textAlign = TextAlign::MiddleCenter, const std::string& leftButtonTitle = {},
                        const std::string& rightButtonTitle = {}, const std::string& title = {});
    // Gives the buttons of the current question pictures, for children who can't read, and the plain words. `confirm` and
    // `cancel` are paths of sprites.
    void ShowPictures(const char* confirm, const char* cancel);
    void ShowErr(const std::string& msg, const std::string& /*errorMsg*/) { ShowMsgBox(msg); }

    bool IsShowMsgBox() const { return isShowMsgBox; }
    bool IsShowBox() const { return isShowMsgBox; }

    void OnClickCancel() { Close(cancelAction); }
    void OnClickConfirm() { Close(confirmAciton); }

    // The box of the current host; null if there is none.
    static MessageBoxBehaviour* Of(BoxStyle style);

    void OnWake() override;

private:
    SC_PRIVATE;
    bool Open(const std::string& msg, TextAlign, const std::string& title, bool isQuestion);
    void ShowForm(bool isQuestion);
    void SetCaption(SceneObject* button, const std::string& caption, const char* standard);
    void Close(const Action&);

    BoxStyle style = BoxStyle::Message;
    Ref<Text> textTitle, textMsg;
    Ref<SceneObject> btnCancel, btnConfirm, btnCancel2;
    Ref<Text> commonTextTitle, commonTextMsg;  // where messages have a panel of their own
    bool isShowMsgBox = false;
    Action confirmAciton, cancelAction;
};

using ConfirmBoxBehaviour = MessageBoxBehaviour;
using EnglishMessageBoxBehaviour = MessageBoxBehaviour;
using MathMessageBoxBehaviour = MessageBoxBehaviour;
using MessageBoxBehaviourSpell = MessageBoxBehaviour;
