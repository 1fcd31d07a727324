#pragma once
#include "courses/films/film_player.h"

// The film of a radical, behind its cover. Who sees it to the end wins coins, and the game begins; a button leads there at once.
class PlayerRadicalBehaviour : public FilmPlayer {
public:
    static inline bool ReturnFromeen = false;  // the radicals screen comes back to where it was

    Ref<Image> cover;

    void coverClick();
    void OnClickPlayGame();
    void OnClickBack();  // out of the full screen, or to the radicals

    void OnStart() override;

private:
    SC_PRIVATE;
    Task<> ShowCover();
    void Hear(MediaEvent event) override;
    bool isSeen = false;
};
