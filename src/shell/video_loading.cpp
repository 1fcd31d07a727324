#include "anim/video_screens.h"
#include "shell/game_manager.h"

namespace {

// Films show their waiting text in the host's loading panel.
struct Installation {
    Installation() {
        VideoLoading::show = [](const std::string& text) { GameManager::Instance()->ShowLoading(text); };
        VideoLoading::hide = [] {
            if (auto* host = FindComponent<GameManager>(true)) host->HideLoading();
        };
    }
} installation;

}  // namespace
