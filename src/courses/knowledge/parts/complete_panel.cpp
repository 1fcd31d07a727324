/*
 * Shows the panel at the end of a part and runs the callback that fits the child's choice. `Init`
 * also arms the countdown, which ends in the same path as a tap on next; `InitGameset` arms none
 * and plays the stars instead. Replay, next and home close the panel before they call out.
 */
#include "courses/knowledge/parts/complete_panel.h"

#include "engine/scene/resources.h"

SC_CLASS(UpdateText, Component, start, time, isNext, text, callback)
SC_CLASS(CompletePanel, Component, panel, updateText, gameset, Init, InitGameset, Close, OnClickReplay, OnClickNext, OnClickHome, OpenCollect)

void UpdateText::OnFrame() {
    if (start) text->text = std::to_string(time) + "s后进入下一关";
    // Both the flag and the callback are cleared before the call, because the call closes the
    // panel and may arm it again for another part.
    if (!std::exchange(isNext, false)) return;
    if (auto call = std::exchange(callback, {})) call();
}

void CompletePanel::Open(const char* form) {
    panel->object->SetActive(true);
    panel->Play(form);
}

void CompletePanel::Init() {
    updateText->callback = WhileHere([this] { OnClickNext(); });
    Open("complete_button_appear");
    PlayOnce(gameset.at(size_t(5)));
}

void CompletePanel::InitGameset() {
    Open("complete_gameset_button_appear");
    for (int sound : {0, 1, 4}) PlayOnce(gameset.at(size_t(sound)));
    Start(PlayStars());
}

// One after the other, each a note higher.
Task<> CompletePanel::PlayStars() {
    for (auto* note : {"sounds/star_1", "sounds/star_2", "sounds/star_3"}) {
        co_await Seconds(0.4);
        PlayOnce(Load<AudioClip>(note));
    }
}

void CompletePanel::Close() {
    // Stars that haven't sounded yet are dropped, and without its callback the countdown can't
    // move on after a tap.
    StopAllTasks();
    updateText->callback = {};
    panel->object->SetActive(false);
    ReleaseUnused();
}

void CompletePanel::Choose(const Action& action) {
    auto chosen = action;  // a copy, since the call may open the panel again
    Close();
    if (chosen) chosen();
}
void CompletePanel::OnClickReplay() {
    PlayOnce(gameset.at(size_t(2)));
    Choose(replayCallback);
}
void CompletePanel::OnClickNext() {
    PlayOnce(gameset.at(size_t(2)));
    Choose(nextCallback);
}
void CompletePanel::OnClickHome() { Choose(homeCallback); }
// Unlike the other buttons, this one leaves the panel open and the countdown untouched.
void CompletePanel::OpenCollect() {
    if (openCollectPage) openCollectPage();
}
