/*
 * Plays a radical's film from behind a cover and leads on to the game. A tap on the cover hides it
 * and starts the film in the player's screen mode; going back from full screen rewinds and
 * restores the cover. The end of the film pays coins, and the game follows when the coin display
 * is done.
 */
#include "courses/literacy/radicals/player_radical_behaviour.h"

#include "base/kept_picture.h"
#include "courses/literacy/radicals/radical_scene_helper.h"
#include "progress/rewards/gold_service.h"
#include "shell/package_scene_helper.h"

SC_CLASS(PlayerRadicalBehaviour, FilmPlayer, cover, coverClick, OnClickPlayGame, OnClickBack)

constexpr int kCoinsOfFilm = 3;

void PlayerRadicalBehaviour::OnStart() {
    // RadicalBehaviour reads this to choose its greeting and to restore the scroll position, then
    // clears it.
    ReturnFromeen = true;
    FilmPlayer::OnStart();
    Start(ShowCover());
    videoPlayer->Open(RadicalSceneHelper::GetConfigPath() + "radical.mp4", false);
}

Task<> PlayerRadicalBehaviour::ShowCover() {
    // If the picture can't be read, the cover keeps the sprite it has.
    if (auto picture = co_await ReadPicture(RadicalSceneHelper::GetConfigPath() + "cover.png")) cover->sprite = Make<Sprite>(picture);
}

void PlayerRadicalBehaviour::coverClick() {
    cover->object->Parent()->SetActive(false);
    SettingScreen();
    ResetVideo();
}

void PlayerRadicalBehaviour::OnClickBack() {
    // Outside full screen this leaves for the radicals. Otherwise the film goes back to its start,
    // ready for another tap on the cover.
    if (!LeaveFullScreen()) return PackageSceneHelper::LoadScene("ChineseRadical");
    PauseVideo();
    videoPlayer->Rewind();
    cover->object->Parent()->SetActive(true);
}

void PlayerRadicalBehaviour::OnClickPlayGame() {
    Log("===玩一玩===");
    RadicalSceneHelper::LoadScene("scene_1", true);
}

void PlayerRadicalBehaviour::Hear(MediaEvent event) {
    // The flag is set only by the finishing event, so other events don't use it up. A second run
    // of the film on this screen pays nothing.
    if (event != MediaEvent::FinishedPlaying || std::exchange(isSeen, true)) return;
    ShowControls(false);
    GoldService::getInstance().Earn(AddGoldType::Stroke, kCoinsOfFilm, RadicalSceneHelper::ItemId);
    RadicalSceneHelper::ShowGoldCollector(kCoinsOfFilm, 0, WhileHere([] { RadicalSceneHelper::LoadScene("scene_1", true); }));
}
