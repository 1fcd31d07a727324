#include "host/host_video.h"

#include "engine/io/files.h"
#include "engine/scene/template.h"

SC_CLASS(HostVideo, Component, player, btnSkip, bar, progress, ClickSkip, ClickBack, ClickVideo, ClickPlay)

Ref<HostVideo> HostVideo::shown;
bool HostVideo::canSkip = true;

HostVideo* HostVideo::Show(const std::string& address, Tell tell) {
    if (shown) Destroy(shown->object);
    auto* video = Spawn("native/Video")->Get<HostVideo>();
    shown = video;
    video->tell = std::move(tell);
    video->btnSkip->SetActive(canSkip);
    video->player->events.Add(video, &HostVideo::Hear);
    if (!video->player->Open(PathOfAddress(address))) video->End("FinishPlayCallback");
    return video;
}

void HostVideo::SetCanSkip(bool can) {
    canSkip = can;
    if (shown) shown->btnSkip->SetActive(can);
}

void HostVideo::Hear(MediaPlayer*, MediaEvent event, int) {
    if (event == MediaEvent::FirstFrameReady) tell("PlayFirstFrameCallback");
    if (event == MediaEvent::FinishedPlaying || event == MediaEvent::Error) End("FinishPlayCallback");
}

void HostVideo::End(const std::string& callback) {
    Tell last = std::exchange(tell, {});
    Destroy(object);
    if (last) last(callback);
}

void HostVideo::ClickVideo() { bar->SetActive(!bar->IsActive()); }
void HostVideo::ClickPlay() { player->IsPlaying() ? player->Pause() : player->Play(); }

void HostVideo::OnFrame() {
    if (player->Duration() > 0) progress->fillAmount = player->CurrentTime() / player->Duration();
}
