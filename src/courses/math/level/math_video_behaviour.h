#pragma once
#include "courses/films/level_films.h"

// The films of a maths level. The lesson plays below the level's tool bar, other films have two buttons of their own. A few
// seconds after the last touch, all controls are hidden.
class MathVideoBehaviour : public LevelFilms {
public:
    void ClickFilm();  // shows or hides the controls

    void OnStart() override;

private:
    SC_PRIVATE;
    void BeginFilm() override;
    void FirstPicture() override { ShowControlsFor(); }
    void BringControls() override { if (fullScreen) ClickFilm(); }
    void AllSeen() override;
    void ShowControlsFor();
    void ShowControls(bool shown);
    void GoOn();

    bool fullScreen = false;
    TaskHandle untilFullScreen;
};
