#pragma once
#include "engine/prelude.h"
#include "engine/scene/scenes.h"

// Scenes that the program doesn't have yet lead to a friendly one with a way back. Every change of scenes by name that
// starts in a menu goes through here.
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
