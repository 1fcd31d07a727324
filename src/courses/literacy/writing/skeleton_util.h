#pragma once
#include "engine/gfx/sprite.h"

namespace CCWrite {

// Where a picture is in a texture atlas, in pixels from the upper left corner.
struct SubTextureModel {
    std::string name;
    int x = 0, y = 0, height = 0, width = 0;
};

// For code modules that change the look of figures.
struct SkeletonUtil {
    static Shared<Texture> GetTexture2D(Shared<Texture> texture);  // a copy whose pixels can be read
    static std::optional<SubTextureModel> GetModel(const std::vector<SubTextureModel>& models, const std::string& slot);
    // Changes the first visible figure below the object. Does nothing if there is none or if it lacks the slot.
    static void ReplaceSlot(Ref<SceneObject> armature, const Shared<Sprite>& picture, const std::string& slot);
};

}  // namespace CCWrite
