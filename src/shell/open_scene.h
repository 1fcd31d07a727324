#pragma once
#include "engine/prelude.h"
#include "engine/scene/scenes.h"

// The usual way to open a screen. A name without a scene leads to a friendly screen with a way back.
void OpenScene(const std::string& name);
std::string ExistingScene(const std::string& name);
// The same in the background. A scene with a broken file leads to that screen too.
Shared<SceneLoad> OpenSceneInBackground(const std::string& name, ScenesOf first = ScenesOf::Program);

// Makes the open scene the one to go back to, unless it is only a loading scene.
void RememberScene();

class ComingSoon : public Component {
public:
    void GoBack();
    void OnStart() override;
};
