#pragma once
#include "courses/films/film_player.h"

// The film of a radical, behind its cover. Watching it to the end earns coins and starts the game; a button skips to the game.
class PlayerRadicalBehaviour : public FilmPlayer {
public:
    static inline bool ReturnFromeen = false;  // tells the radicals screen to return to where it was

    Ref<Image> cover;

    void coverClick();
    void OnClickPlayGame();
    void OnClickBack();  // leaves full screen, or returns to the radicals

    void OnStart() override;

private:
    SC_PRIVATE;
    Task<> ShowCover();
    void Hear(MediaEvent event) override;
    bool isSeen = false;
};
