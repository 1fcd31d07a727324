#pragma once
#include <atomic>

#include "engine/gfx/texture.h"
#include "engine/scene/scene_document.h"

namespace engine {

// Decodes the built-in pictures that a scene and its templates name, and the atlases of their figures, on all workers
// side by side, so that building the scene only has to pick them up.
class PicturePreload {
public:
    explicit PicturePreload(const SceneDocument& scene);

    float Progress() const;
    // Helps to decode the rest. The pictures are found by their paths as long as they are held.
    std::vector<Shared<Asset>> Finish();

private:
    struct Picture {
        std::string path;  // as the scene names it
        std::string name, file;
        const TypeInfo* type;  // picture or atlas
        Shared<Asset> decoded;
    };
    struct Work {
        std::vector<Picture> pictures;
        std::atomic<size_t> next = 0, done = 0;
        void Run();
    };
    void Collect(const SceneDocument& document, std::vector<std::string>& seen);

    std::shared_ptr<Work> work = std::make_shared<Work>();
};

}  // namespace engine
