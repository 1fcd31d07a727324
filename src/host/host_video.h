#pragma once
#include "engine/ui/range.h"
#include "engine/ui/text.h"
#include "engine/video/video_player.h"

struct HostFilm {
    std::string address;
    bool hasProgress = true;
    bool hasCover = false;    // the sky hides the screen until the first frame is there
    std::string previous;     // address of the one before, if a button shall lead back to it
};

// A mark on the progress bar that leads to that place.
struct FilmChapter {
    double part = 0;      // of the whole film, 0 to 1
    std::string picture;  // file
};

// The video player of the host application, over everything that the program shows. One at a time. Its controls show for
// a while after each touch.
class HostVideo : public Component {
public:
    // Hears the names of the callbacks: PlayFirstFrameCallback, FinishPlayCallback, SkinCallback for a skipped one, and
    // ClickBackCallback. All but the first mean that the film is over; its last picture stays a moment, so that nothing
    // flashes before the next one.
    using Tell = std::function<void(const std::string& callback)>;

    // A video that can't be played counts as finished.
    static HostVideo* Show(const HostFilm& film, Tell tell);
    static HostVideo* Show(const std::string& address, Tell tell) { return Show(HostFilm{address}, std::move(tell)); }
    static HostVideo* Shown();
    static void SetCanSkip(bool);  // this one and those after it

    const std::string& Address() const { return film.address; }
    void SetChapters(const std::vector<FilmChapter>& chapters);

    void ClickPlay();  // or pause
    void ClickSkip();
    void ClickBack() { End("ClickBackCallback"); }
    void ClickPrevious();  // shows the one before once more, then this one
    void ClickVideo();     // shows or hides the controls

    void OnWake() override;
    void OnFrame() override;

private:
    SC_PRIVATE;
    void Hear(MediaPlayer*, MediaEvent, int error);
    void End(const std::string& callback);
    void GoTo(double part);
    void ShowControls(bool shown);

    Ref<MediaPlayer> player;
    Ref<SceneObject> cover, controls, bar, btnPrevious, btnSkip, pauseIcon, playIcon, chapters;
    Ref<Slider> progress;
    Ref<Text> time;

    HostFilm film;
    Tell tell;  // none once it is over
    bool showsPrevious = false, toldFirstFrame = false;
    double hideAt = 0;
};
