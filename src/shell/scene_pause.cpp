#include "shell/scene_pause.h"

#include "base/message_keys.h"
#include "ui/messenger.h"

namespace {

Action closeOpenPanel;

std::vector<AudioSource*> SoundsOfScene() {
    auto sounds = FindAll<AudioSource>(true);
    std::erase_if(sounds, [](AudioSource* source) { return source->object->Root()->tag == "GameManager"; });
    return sounds;
}

void SetPitch(float pitch, const AudioSource* goesOn) {
    for (auto* source : SoundsOfScene())
        if (source != goesOn) source->pitch = pitch;
}

void StopAllHeldButMusic() {
    for (auto* source : SoundsOfScene())
        if (!source->loop && source->pitch == 0) source->Stop();
}

}  // namespace

void ScenePause::Begin(const AudioSource* goesOn, Action closePanel) {
    closeOpenPanel = std::move(closePanel);
    Time::SetScale(0);
    Messenger::Broadcast(MsgConst::PauseVideo, MessengerMode::DONT_REQUIRE_LISTENER);
    SetPitch(0, goesOn);
}
void ScenePause::End(bool goesOn) {
    closeOpenPanel = {};
    Time::SetScale(1);
    if (goesOn) Messenger::Broadcast(MsgConst::ResetVideo, MessengerMode::DONT_REQUIRE_LISTENER);
    else StopAllHeldButMusic();
    SetPitch(1, nullptr);
}
void ScenePause::GoOn() {
    if (auto close = std::exchange(closeOpenPanel, {})) close();
    if (Time::Scale() == 0) End();
}
