#pragma once
#include "engine/prelude.h"
#include "engine/scene/scenes.h"

// The usual way to a screen. A name that no scene has leads to a friendly one with a way back.
void OpenScene(const std::string& name);
std::string ExistingScene(const std::string& name);
// The same in the background; a scene whose file is broken leads there too.
Shared<SceneLoad> OpenSceneInBackground(const std::string& name, ScenesOf first = ScenesOf::Program);

// The way back leads to the scene that is open now, unless it only loads another.
void RememberScene();

class ComingSoon : public Component {
public:
    void GoBack();
    void OnStart() override;
};
