#pragma once
#include "base/application_util.h"
#include "engine/scene/scenes.h"

// Opens a scene of the Pinyin course at once. Some have names that other courses use too: those are asked for without
// the "Spell" that their files begin with. On a tablet the form that ends in "Pad" opens, if it is wanted and there.
void LoadSpellScene(const std::string& name, bool hasPadScene);
Shared<SceneLoad> LoadSpellSceneAsync(const std::string& name);  // that for tablets if it is there

// Jumps that lists and levels of the course use.
class SpellNavigation : public ApplicationUtilSpell {
public:
    static void GoMainScene(bool clearRes);  // through the course's own loading scene
    static void GoVideoScene();
    static void GoCupScene();
};
