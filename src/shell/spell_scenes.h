#pragma once
#include "base/application_util.h"
#include "engine/scene/scenes.h"

// Opens a scene of the Pinyin course at once. Names that other courses use too are passed without the "Spell" with
// which the files begin. On a tablet the scene that ends in "Pad" opens, if it is wanted and exists.
void LoadSpellScene(const std::string& name, bool hasPadScene);
Shared<SceneLoad> LoadSpellSceneAsync(const std::string& name);  // the tablet's scene if it exists

// Ways that the course's lists and levels use.
class SpellNavigation : public ApplicationUtilSpell {
public:
    static void GoMainScene(bool clearRes);  // through the course's own loading scene
    static void GoVideoScene();
    static void GoCupScene();
};
