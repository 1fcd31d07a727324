/*
 * Freezes a scene through the time scale, a message to its films and a pitch of 0 for its sounds,
 * and undoes all three at the end.
 */
#include "shell/scene_pause.h"

#include "base/message_keys.h"
#include "ui/messenger.h"

namespace {

Action closeOpenPanel;

std::vector<AudioSource*> SoundsOfScene() {
    auto sounds = FindAll<AudioSource>(true);
    // Sounds under the host's root object are left out, so they keep playing.
    std::erase_if(sounds, [](AudioSource* source) { return source->object->Root()->tag == "GameManager"; });
    return sounds;
}

}  // namespace

void ScenePause::Begin(const AudioSource* goesOn, Action closePanel) {
    closeOpenPanel = std::move(closePanel);
    Time::SetScale(0);
    Messenger::Broadcast(MsgConst::PauseVideo, MessengerMode::DONT_REQUIRE_LISTENER);
    for (auto* source : SoundsOfScene())
        if (source != goesOn) source->pitch = 0;
}
void ScenePause::End(bool goesOn) {
    closeOpenPanel = {};
    Time::SetScale(1);
    if (goesOn) Messenger::Broadcast(MsgConst::ResetVideo, MessengerMode::DONT_REQUIRE_LISTENER);
    for (auto* source : SoundsOfScene()) {
        // A pitch of 0 marks a voice that Begin silenced; the one allowed to go on isn't stopped.
        if (!goesOn && !source->loop && source->pitch == 0) source->Stop();
        source->pitch = 1;
    }
}
void ScenePause::GoOn() {
    // Emptied before the call, so the panel's closing can't trigger itself again. If closing has
    // already called End, the clock runs and the next line does nothing.
    if (auto close = std::exchange(closeOpenPanel, {})) close();
    if (Time::Scale() == 0) End();
}
