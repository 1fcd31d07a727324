#include "shell/scene_pause.h"

#include "base/message_keys.h"
#include "ui/messenger.h"

namespace {

Action closeOpenPanel;

void SetPitch(float pitch, const AudioSource* goesOn) {
    for (auto* source : FindAll<AudioSource>(true))
        if (source->object->Root()->tag != "GameManager" && source != goesOn) source->pitch = pitch;
}

}  // namespace

void ScenePause::Begin(const AudioSource* goesOn, Action closePanel) {
    closeOpenPanel = std::move(closePanel);
    Time::SetScale(0);
    Messenger::Broadcast(MsgConst::PauseVideo, MessengerMode::DONT_REQUIRE_LISTENER);
    SetPitch(0, goesOn);
}
void ScenePause::End(bool filmsGoOn) {
    closeOpenPanel = {};
    Time::SetScale(1);
    if (filmsGoOn) Messenger::Broadcast(MsgConst::ResetVideo, MessengerMode::DONT_REQUIRE_LISTENER);
    SetPitch(1, nullptr);
}
void ScenePause::GoOn() {
    if (auto close = std::exchange(closeOpenPanel, {})) close();
    if (Time::Scale() == 0) End();
}
