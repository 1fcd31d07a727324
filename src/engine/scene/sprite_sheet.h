#pragma once
#include "engine/gfx/sprite.h"
#include "engine/scene/resources.h"

namespace engine {

// Several sprites in one picture. Beside ui/icons.png lies ui/icons.sheet, a line for each sprite:
//   # name  left top width height  pivot
//   star    0 0 64 64
//   arrow   64 0 32 64             0.5 0
// Left and top are counted from the picture's upper left corner; the pivot is the middle when it is left out.
// Load<Sprite>("ui/icons/star") gives one of them, LoadAll<Sprite>("ui/icons") all.
class SpriteSheet : public Asset {
public:
    std::vector<Shared<Sprite>> sprites;

    Shared<Sprite> Find(std::string_view name) const;
    // Finds "ui/icons/star" in the sheet "ui/icons", if there is one.
    static Shared<Sprite> FindByPath(std::string_view path, const AssetFinder& find);

protected:
    void OnUnload() override;
};

}  // namespace engine
