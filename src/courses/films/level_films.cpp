/*
 * Takes the queue of films from the current loading step and plays it to its end. PlayNextVideo is
 * the one way forward: the start, the end of a film, an error and a skip all lead to it, and it
 * passes over missing files until one can be opened. When none is left it sets `hasEnded` and
 * hands over to AllSeen.
 */
#include "courses/films/level_films.h"

#include "base/message_keys.h"
#include "engine/input/input.h"
#include "engine/io/files.h"
#include "shell/game_manager.h"
#include "shell/loading_ctrl.h"
#include "ui/messenger.h"

SC_CLASS(LevelFilms, Component, videoPlayer, controls, btnPlay, spritePlay, spritePause, ClickPlay, ClickSkin, PauseVideo, ResetVideo)

void LevelFilms::OnStart() {
    videoPlayer->events.Add(this, &LevelFilms::Hear);
    // The type is checked before the cast below. With another kind of step, or none, the lists
    // stay empty and AllSeen is called right from the start.
    if (auto way = LoadingCtrl::getInstance().GetCurrent(); way && way->Type().Is(TypeOf<LoadVideoSceneCtrl>())) {
        auto& films = static_cast<LoadVideoSceneCtrl&>(*way);
        videoList = films.VideoList;
        videoNameList = films.VideoNameList;
    }
    Messenger::AddListener(MsgConst::PauseVideo, this, &LevelFilms::PauseVideo);
    Messenger::AddListener(MsgConst::ResetVideo, this, &LevelFilms::ResetVideo);
    PlayNextVideo();
}

void LevelFilms::OnFrame() {
    if (!hasEnded && Input::KeyWentDown(Key::Back)) BringControls();
}

void LevelFilms::PlayNextVideo() {
    while (videoIndex < videoList.size()) {
        std::string path = videoList[videoIndex];
        // The index moves on before the file is looked for, so a missing film isn't tried again.
        // Both lists share it, so they need a name for each path.
        film = videoNameList[videoIndex++];
        BeginFilm();
        if (!FileExists(path)) continue;
        haveVideoFile = true;
        controls->SetActive(HasControls());
        btnPlay->sprite = spritePause;
        videoPlayer->Open(path);
        return;
    }
    videoPlayer->Pause();
    // A skip after the last film leads here again, and AllSeen must run only once.
    if (!std::exchange(hasEnded, true)) AllSeen();
}

void LevelFilms::Hear(MediaPlayer*, MediaEvent event, int) {
    if (event == MediaEvent::FirstFrameReady) {
        GameManager::Instance()->HideLoading();
        Messenger::Broadcast(MsgConst::LoadSceneComplete);
        FirstPicture();
    }
    if (event == MediaEvent::FinishedPlaying || event == MediaEvent::Error) PlayNextVideo();
}

void LevelFilms::PauseVideo() {
    videoPlayer->Pause();
    btnPlay->sprite = spritePlay;
}
void LevelFilms::ResetVideo() {
    if (hasEnded || IsHeld()) return;
    videoPlayer->Play();
    btnPlay->sprite = spritePause;
}
void LevelFilms::ClickPlay() {
    if (videoPlayer->IsPlaying()) PauseVideo();
    else ResetVideo();
}
void LevelFilms::ClickSkin() {
    videoPlayer->Pause();
    PlayNextVideo();
}
