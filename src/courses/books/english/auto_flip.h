#pragma once
#include "engine/prelude.h"

class EnglishBookPro;

// The buttons around an open picture book: next and previous page, and two switches, to turn pages automatically and to
// show the Chinese translation. The switches keep their state for the next book.
class AutoFlip : public Component {
public:
    void PreClick();
    void NextClick();
    void ClipClick() { SetAutomaticTurning(true); }
    void ClipedClick() { SetAutomaticTurning(false); }
    void BookTranslateClick() { SetTranslating(true); }
    void BookTranslatedClick() { SetTranslating(false); }
    void refreshNextPreBtn();  // called after each turn
    void AutoClipMessenger();  // called when the book has read both pages aloud

    void OnStart() override;

private:
    SC_PRIVATE;
    void SetAutomaticTurning(bool isOn);
    void SetTranslating(bool isOn);
    void ShowSwitches();

    Ref<EnglishBookPro> ControledBook;
    Ref<SceneObject> BookPre, BookNext;
    Ref<SceneObject> clip, cliped;                   // switch automatic turning on, and off
    Ref<SceneObject> BookTranslate, BookTranslated;  // the same for the translation
    float PageFlipTime = 1;
};
