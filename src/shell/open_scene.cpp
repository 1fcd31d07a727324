/*
 * Opens scenes by name, and leads to ComingSoonScene when the name has no scene or its load
 * reports failure. RememberScene notes the scene being left, and ComingSoon::GoBack returns there,
 * or to LoginScene if that name has no scene.
 */
#include "shell/open_scene.h"

#include "base/message_keys.h"
#include "ui/messenger.h"

SC_CLASS(ComingSoon, Component, GoBack)

namespace {
constexpr const char* kComingSoon = "ComingSoonScene";
std::string lastRealScene;
}  // namespace

void RememberScene() {
    auto& scene = ActiveSceneName();
    // Screens in between are left out, or the way back could lead to a loading screen or to
    // ComingSoonScene itself.
    if (scene != "LoadingScene" && scene != "TransitionScene" && scene != kComingSoon) lastRealScene = scene;
}

std::string ExistingScene(const std::string& name) {
    if (SceneExists(name)) return name;
    LogWarning("there is no scene " + name);
    return kComingSoon;
}

void OpenScene(const std::string& name) {
    RememberScene();
    LoadScene(ExistingScene(name));
}

Shared<SceneLoad> OpenSceneInBackground(const std::string& name, ScenesOf first) {
    auto load = LoadSceneAsync(ExistingScene(name), first);
    return load->HasFailed() ? LoadSceneAsync(kComingSoon) : load;
}

void ComingSoon::OnStart() { Messenger::Broadcast(MsgConst::LoadSceneComplete); }
void ComingSoon::GoBack() { LoadScene(SceneExists(lastRealScene) ? lastRealScene : "LoginScene"); }
