/*
 * Holds what title screens share: device setup, music, the start sound and the buttons for
 * parents. Sounds and dialogs answer later, so callbacks that use the screen are wrapped in
 * `WhileHere`.
 */
#include "account/screens/login/title_screen.h"

#include "account/common_merge_manager.h"
#include "base/application_util.h"
#include "base/deployment.h"
#include "base/preference_keys.h"
#include "engine/io/preferences.h"
#include "engine/run/window.h"
#include "engine/system/device.h"
#include "shell/audio_helper.h"
#include "shell/game_manager.h"

SC_CLASS(TitleScreen, Component, audioBg, audioDub, btnShare, ClickShare, ClickService, PlayBgAudioLogin, WebServiceCloseCallback)

void TitleScreen::PrepareDevice() const {
    if (Window::IsVisible()) SetLogLevel(LogKind::Error);  // tests and pictures log everything
    Device::KeepAwake(true);
    GameManager::Instance()->Init();
    // `ClickShare` calls `showUrl` without a test and relies on this button being hidden when
    // there is none.
    btnShare->SetActive(bool(Sharing::showUrl));
}

void TitleScreen::PlayBgAudioLogin() {
    if (ApplicationUtil::EnablePlayBgAudio()) audioBg->Play();
    else audioBg->Stop();
}

// `then` doesn't run if the screen has gone meanwhile.
void TitleScreen::Play(const std::string& sound, Action then) const {
    AudioHelper::PlayAudio(audioDub, sound, WhileHere([then = std::move(then)] {
        if (then) then();
    }));
}

void TitleScreen::PlayStart(Action then) {
    // The first tap finds false and goes on; a second one during the sound finds true and is
    // dropped. The flag is cleared before `then` runs, so start works again afterwards.
    if (std::exchange(isStarting, true)) return;
    Play("Login/login_click", [this, then = std::move(then)] {
        isStarting = false;
        then();
    });
}

// ---------- For parents

void TitleScreen::ClickShare() {
    GameManager::Instance()->ShowParentalgate(WhileHere([this] {
        auto& course = CurrentCourse();
        auto text = [&](const char* key) { return Preferences::GetText(course.Key(key)); };
        auto page = text(UserDefaultKey::ShareAppUrl);
        // The channel is appended directly, giving "?channel_id=7" for channel 7. An address from
        // the settings must therefore already end so that a parameter can follow.
        if (page.empty()) page = Deployment("page.share") + "?";  // the servers' settings haven't arrived yet
        Sharing::showUrl(object, {.url = page + "channel_id=" + std::to_string(ApplicationUtil::GetChannelId()),
                                        .title = text(UserDefaultKey::ShareAppTitle),
                                        .description = text(UserDefaultKey::ShareAppDescription),
                                        .thumbImageUrl = text(UserDefaultKey::ShareAppImage)});
    }));
}

void TitleScreen::ClickService() { GameManager::Instance()->ShowParentalgate(CommonMergeManager::ShowWebService); }
