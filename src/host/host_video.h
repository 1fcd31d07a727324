#pragma once
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "engine/video/video_player.h"

// The video player of the host application, over everything that the program shows. One at a time.
class HostVideo : public Component {
public:
    // Hears the names of the callbacks: PlayFirstFrameCallback, FinishPlayCallback, SkinCallback for a skipped one, and
    // ClickBackCallback. All but the first mean that the player has gone.
    using Tell = std::function<void(const std::string& callback)>;

    // A video that can't be played counts as finished.
    static HostVideo* Show(const std::string& address, Tell tell);
    static void SetCanSkip(bool);  // this one and those after it

    Ref<MediaPlayer> player;
    Ref<SceneObject> btnSkip;
    Ref<SceneObject> bar;
    Ref<Image> progress;

    void ClickSkip() { End("SkinCallback"); }
    void ClickBack() { End("ClickBackCallback"); }
    void ClickVideo();  // shows or hides the bar
    void ClickPlay();

    void OnFrame() override;

private:
    void Hear(MediaPlayer*, MediaEvent, int error);
    void End(const std::string& callback);

    static Ref<HostVideo> shown;
    static bool canSkip;
    Tell tell;
};
