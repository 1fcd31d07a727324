/*
 * The buttons and switches around the open book act on two preferences and on the controlled book.
 * Each switch is a pair of objects of which one is shown, depending on its stored value. The page
 * buttons are hidden while pages turn automatically and at either end of the book. EnglishBookPro
 * does the turning and broadcasts refreshNextPreBtn once a page has come to rest.
 */
#include "courses/books/english/auto_flip.h"

#include "courses/books/english/english_book_pro.h"
#include "engine/io/preferences.h"
#include "ui/messenger.h"

SC_CLASS(AutoFlip, Component, ControledBook, BookPre, BookNext, clip, cliped, BookTranslate, BookTranslated, PageFlipTime, PreClick, NextClick, ClipClick,
         ClipedClick, BookTranslateClick, BookTranslatedClick, refreshNextPreBtn, AutoClipMessenger)

namespace {

constexpr char kTurnsAutomatically[] = "IsAutoClip", kTranslates[] = "IsAutoTranslate";
constexpr float kPauseAfterReading = 1;

bool IsOn(const char* key) { return Preferences::GetInt(key) != 0; }
void Broadcast(const char* key) { Messenger::Broadcast(key, MessengerMode::DONT_REQUIRE_LISTENER); }

}  // namespace

void AutoFlip::OnStart() {
    // Stores each switch as exactly 0 or 1. IsOn accepts any value but 0, whereas EnglishBookPro
    // compares IsAutoClip with 1.
    for (auto* key : {kTurnsAutomatically, kTranslates}) Preferences::SetInt(key, IsOn(key));
    ShowSwitches();
    refreshNextPreBtn();
    Messenger::AddListener("AutoClip", this, &AutoFlip::AutoClipMessenger);
    Messenger::AddListener("refreshNextPreBtn", this, &AutoFlip::refreshNextPreBtn);
}

void AutoFlip::ShowSwitches() {
    clip->SetActive(!IsOn(kTurnsAutomatically));
    cliped->SetActive(IsOn(kTurnsAutomatically));
    BookTranslate->SetActive(!IsOn(kTranslates));
    BookTranslated->SetActive(IsOn(kTranslates));
}

void AutoFlip::refreshNextPreBtn() {
    int paper = ControledBook->GetCurrentPaper();
    // The limits match EnglishBookPro::CanTurn: with 6 sheets, back is offered from paper 2 on and
    // next up to paper 4.
    BookPre->SetActive(!IsOn(kTurnsAutomatically) && paper > 1);
    BookNext->SetActive(!IsOn(kTurnsAutomatically) && paper + 1 < ControledBook->SheetCount());
}

void AutoFlip::PreClick() {
    ControledBook->TurnByItself(FlipMode::LeftToRight, PageFlipTime);
    // The paper number drops only when the page has landed, so it is the later broadcast that
    // brings the buttons up to date.
    refreshNextPreBtn();
}
void AutoFlip::NextClick() {
    ControledBook->TurnByItself(FlipMode::RightToLeft, PageFlipTime);
    refreshNextPreBtn();
}

void AutoFlip::AutoClipMessenger() {
    After(kPauseAfterReading, [this] {
        // Read after the pause, so that switching off in the meantime still prevents the turn.
        if (IsOn(kTurnsAutomatically)) ControledBook->TurnByItself(FlipMode::RightToLeft, PageFlipTime);
    });
}

void AutoFlip::SetAutomaticTurning(bool isOn) {
    Preferences::SetInt(kTurnsAutomatically, isOn);
    ShowSwitches();
    refreshNextPreBtn();
    if (isOn) Broadcast("OpenAutoPageTurning");
    Messenger::Broadcast("openAutoPageTurn", int(isOn), MessengerMode::DONT_REQUIRE_LISTENER);
}

void AutoFlip::SetTranslating(bool isOn) {
    Preferences::SetInt(kTranslates, isOn);
    ShowSwitches();
    Broadcast(isOn ? "BookTranslate" : "StopBookTranslate");
}
