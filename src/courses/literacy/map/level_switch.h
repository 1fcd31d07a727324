#pragma once
#include "engine/audio/audio_source.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

// Leads to the other pages of the map: a button for each page of the stage, one that moves to the page that shows, and a
// menu with the other two stages. The map brings one for each stage.
class LevelSwitchForMain : public Component {
public:
    static void DestroyAll() {
        for (auto* one : FindAll<LevelSwitchForMain>(true)) Destroy(one->object);
    }
    static bool HidesLeftArrow() { return false; }
};
