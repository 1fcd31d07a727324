#pragma once
#include "content/pack_queues.h"
#include "content/spell_catalogue.h"

// Downloads packs of a Pinyin level while the host's panel shows the progress, then calls `ready`. Only one preparation runs at
// a time: a new one stops the last. Errors are shown in the host's message box.
//
//   SpellPreparation::Begin({{video, .canSkip = true}, {game, .file = "scene_1"}}, WhileHere([this] { Play(); }));
class SpellPreparation {
public:
    struct Request {
        std::shared_ptr<LocalLevelResInfo> pack;  // null: the level has no such pack
        bool canSkip = false;                     // the level can be played without the pack
        std::string file = {};                    // a scene that the pack must contain, along with its code
    };
    static void Begin(const std::vector<Request>& packs, Action ready);
    static void Stop();
};
