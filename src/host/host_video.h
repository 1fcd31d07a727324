#pragma once
#include "engine/ui/range.h"
#include "engine/ui/text.h"
#include "engine/video/video_player.h"

struct HostFilm {
    std::string address;
    bool hasProgress = true;
    bool hasCover = false;    // a picture of the sky covers the screen until the first frame
    std::string previous;     // address of the previous film, for a button that leads back to it
};

// A mark on the progress bar that jumps to a part of the film.
struct FilmChapter {
    double part = 0;      // position in the film, 0 to 1
    std::string picture;  // path of the file
};

// The host application's video player, over everything that the program shows. There is only one at a time. Its
// controls stay for a moment after each touch.
class HostVideo : public Component {
public:
    // Gets the names of the callbacks: PlayFirstFrameCallback, FinishPlayCallback, SkinCallback for a skipped film, and
    // ClickBackCallback. All but the first mean that the film is over; its last picture stays for a moment, so that
    // nothing flashes before the next film.
    using Tell = std::function<void(const std::string& callback)>;

    // A film that can't be played counts as finished.
    static HostVideo* Show(const HostFilm& film, Tell tell);
    static HostVideo* Show(const std::string& address, Tell tell) { return Show(HostFilm{address}, std::move(tell)); }
    static HostVideo* Shown();
    static void SetCanSkip(bool);  // for this film and all later ones

    const std::string& Address() const { return film.address; }
    void SetChapters(const std::vector<FilmChapter>& chapters);

    void ClickPlay();  // or pause
    void ClickSkip();
    void ClickBack() { End("ClickBackCallback"); }
    void ClickPrevious();  // plays the previous film again, then this one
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
    Tell tell;  // empty once the film is over
    bool showsPrevious = false, toldFirstFrame = false;
    double hideAt = 0;
};
