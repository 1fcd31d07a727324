#pragma once
#include "content/pack_queues.h"
#include "content/spell_catalogue.h"

// Brings packs of a Pinyin level onto the device, while the host's panel shows how far it is, and then goes on. Only one runs at
// a time: a new one ends the last. What goes wrong is told in the host's box.
//
//   SpellPreparation::Begin({{video, .canSkip = true}, {game, .file = "scene_1"}}, WhileHere([this] { Play(); }));
class SpellPreparation {
public:
    struct Want {
        std::shared_ptr<LocalLevelResInfo> pack;  // none: the level has no such pack
        bool canSkip = false;                     // the level can be played without it
        std::string file = {};                    // a scene that must be in it, with the code of the pack
    };
    static void Begin(const std::vector<Want>& packs, Action ready);
    static void Stop();
};
