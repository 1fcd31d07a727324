#pragma once
#include "courses/films/level_films.h"

// The films of an English lesson. The buttons hide after some seconds; a tap on the picture brings them back, or hides
// them at once. Parents choose whether a child may skip the lesson film.
class EnglishVideoBehaviour : public LevelFilms {
public:
    Ref<SceneObject> btnSkin;

    void CheckFullScreen();  // a tap on the picture
    void OnStart() override;

private:
    SC_PRIVATE;
    void BeginFilm() override { CheckButtonSkin(); }
    bool HasControls() const override { return !fullScreen; }
    void FirstPicture() override;
    void BringControls() override { if (fullScreen) SetFullScreen(false); }
    void AllSeen() override;

    void CheckButtonSkin();
    void SetFullScreen(bool isFull);
    void HideSoon();

    bool fullScreen = false;
    bool isFirstStudy = false;
    TaskHandle hiding;
};
