#pragma once
#include "engine/prelude.h"

class EnglishBookPro;

// The buttons around an open picture book: to the next page and back, by itself page after page, and what it means in Chinese. The
// last two stay as they are until the next book.
class AutoFlip : public Component {
public:
    void PreClick();
    void NextClick();
    void ClipClick() { SetTurningAlone(true); }
    void ClipedClick() { SetTurningAlone(false); }
    void BookTranslateClick() { SetTranslating(true); }
    void BookTranslatedClick() { SetTranslating(false); }
    void refreshNextPreBtn();  // after each turn
    void AutoClipMessenger();  // the book has read both pages aloud

    void OnStart() override;

private:
    SC_PRIVATE;
    void SetTurningAlone(bool isOn);
    void SetTranslating(bool isOn);
    void ShowSwitches();

    Ref<EnglishBookPro> ControledBook;
    Ref<SceneObject> BookPre, BookNext;
    Ref<SceneObject> clip, cliped;                   // switches it on; switches it off
    Ref<SceneObject> BookTranslate, BookTranslated;  // the same
    float PageFlipTime = 1;
};
