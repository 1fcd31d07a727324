#pragma once
#include "engine/gfx/sprite_view.h"
#include "engine/prelude.h"
#include "ui/buttons/rayer_button.h"

namespace NatureTalk {

// The picture at the end of a game, which matches its season.
class GameSetTexture : public Component {
public:
    static inline Ref<GameSetTexture> _instance;
    std::vector<Shared<Sprite>> sprites;  // won in spring, summer, fall and winter, then lost
    Ref<RayerButton> share1, share2;      // may be empty; they send the level's picture to a friend or to everyone, and leave

    // Both return the seconds that the voice takes.
    float SetUpSprite(const std::string& season);
    float SetUpGameOverSprite(const std::string& season);

    void OnWake() override { _instance = this; }
    void OnStart() override;

private:
    void Show(const std::string& season, size_t first);
    void SendToFriend();
    void SendToAll();
};

// The buttons below the picture: play again, go home, and a poster for parents to share.
class NewGameSetTexture : public Component {
public:
    void Replay();
    void GoHome();
    void SharePoster();
    void OnStart() override;
};

}  // namespace NatureTalk
