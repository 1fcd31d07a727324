#pragma once
#include "courses/films/level_films.h"

// The films of a maths level: the lesson below the level's tool bar, others with two buttons of their own. After some seconds
// without a touch only the film is to be seen.
class MathVideoBehaviour : public LevelFilms {
public:
    void ClickFilm();  // shows the controls or hides them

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
