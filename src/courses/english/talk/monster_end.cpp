/*
 * Shows the end of a monster game: a picture for its season, a voice over quieter music, and a
 * panel of buttons. The game calls SetUpSprite or SetUpGameOverSprite with the name of its season,
 * and gets back the length of the voice to time what follows. The buttons then replay, go home or
 * share, and sharing with a friend or with everyone also completes the level.
 */
#include "courses/english/talk/monster_end.h"

#include "content/module_catalogues.h"
#include "courses/english/talk/monster_game.h"
#include "courses/english/talk/nature_talk.h"
#include "engine/io/files.h"
#include "engine/scene/template.h"
#include "share/share.h"
#include "shell/game_manager.h"
#include "shell/package_scene_helper.h"
#include "shell/services.h"

SC_CLASS(NatureTalk::GameSetTexture, Component, _instance, sprites, share1, share2, SetUpSprite, SetUpGameOverSprite)
SC_CLASS(NatureTalk::NewGameSetTexture, Component, Replay, GoHome, SharePoster)

namespace NatureTalk {
namespace {

// The order has to match that of `sprites`, because a name's place here is used as the index
// there.
constexpr std::string_view kSeasons[] = {"spring_bg1", "summer_bg1", "fall_bg1", "winter_bg1"};

float Play(const char* voice) {
    auto clip = Load<AudioClip>(voice);
    BackgroundMusicManager::_instance->StepBack(LengthOf(clip.Get()));
    GlobeManager::_instance->PlayAudio(clip);
    return LengthOf(clip.Get());
}

// The pack's picture for posters.
std::string PictureToShare() {
    // Level 0 takes the picture of level 1.
    return EnglishNatureTalkResService::getInstance().GetItemPath(std::max(EnglishNatureTalkSceneHelper::LevelId, 1)) + "Share/share.png";
}

void Send(decltype(Share::wxpyShareBtnClick) send) {
    constexpr int kPicture = 2;
    if (!GlobeManager::_instance->IsDecided()) return;  // the game is still running
    // Without a picture nothing is sent, but the level is still completed below.
    if (auto picture = PictureToShare(); FileExists(picture)) send(kPicture, picture, "", "", "");
    EnglishNatureTalkSceneHelper::Complete();
}

}  // namespace

void GameSetTexture::OnStart() {
    if (share1) share1->Event.Add(this, &GameSetTexture::SendToFriend);
    if (share2) share2->Event.Add(this, &GameSetTexture::SendToAll);
}
void GameSetTexture::SendToFriend() { Send(Share::wxpyShareBtnClick); }
void GameSetTexture::SendToAll() { Send(Share::wxpyqShareBtnClick); }

float GameSetTexture::SetUpSprite(const std::string& season) {
    Show(season, 0);
    return Play("Audios/EnglishNaturaTalk/game_win");
}
float GameSetTexture::SetUpGameOverSprite(const std::string& season) {
    // The lost pictures follow the four won ones: "fall_bg1" has place 2, so it shows sprite 2
    // when won and 4 + 2 = 6 when lost.
    Show(season, std::size(kSeasons));
    return Play("Audios/EnglishNaturaTalk/game_over");
}

void GameSetTexture::Show(const std::string& season, size_t first) {
    size_t place = size_t(std::find(std::begin(kSeasons), std::end(kSeasons), season) - std::begin(kSeasons));
    // An unknown season gets place 4, which would be the lost picture of spring after a win. The
    // first check keeps the present picture instead, and the buttons appear in either case.
    if (place < std::size(kSeasons) && first + place < sprites.size()) Need<SpriteView>()->sprite = sprites[first + place];
    Spawn("Prefabs/NatureTalk/button_panel");
}

// The buttons appear where the monsters were, so they ignore a child who is still tapping there.
void NewGameSetTexture::OnStart() {
    GameManager::Instance()->ShowBtnBack(true);
    After(1, [this] { Need<CanvasGroup>()->blocksRays = true; });
}

void NewGameSetTexture::Replay() {
    // When the study time is used up, the replay button leads home.
    if (StudyTime::Of(currentAppType).IsTimeUp()) GoHome();
    else EnglishNatureTalkSceneHelper::ActionReset();
}

void NewGameSetTexture::GoHome() {
    GameManager::Instance()->HideBtnBack();
    PackageSceneHelper::LoadScene("EnglishMainSceneNew", true);
}

void NewGameSetTexture::SharePoster() {
    GetOrAdd<Share>()->SharePoster(object, {PosterKind::EnglishTalk, EnglishNatureTalkSceneHelper::LevelId, PictureToShare()});
}

}  // namespace NatureTalk
