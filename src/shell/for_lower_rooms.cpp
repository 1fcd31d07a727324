#include "net/crash_reporter.h"
#include "net/web_download.h"
#include "shell/game_manager.h"
#include "shell/services.h"

// Tells the rooms below about the host and the open level.
namespace {

struct Installation {
    Installation() {
        ExceptionBehaviour::openLevel = [] { return LevelSession::LevelId; };
        ExceptionBehaviourSpell::openLevel = [] { return SpellCourse::Instance().LevelId(); };
        WebDownloadClass::showNetworkAlert = [](const std::string& text, Action confirmed) {
            GameManager::Instance()->ShowNetworkAlert(text, "", std::move(confirmed));
        };
    }
} installation;

}  // namespace
