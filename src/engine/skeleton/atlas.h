#pragma once
#include "engine/core/asset.h"
#include "engine/gfx/texture.h"

namespace engine {

class Material;

// The pictures that armatures are put together from, side by side in one texture.
//
// It comes from one SVG drawing, or from a texture and a JSON text. In the drawing, each shape or group with an id
// directly below the root is a piece in its place; so are those in <defs>, which the drawing itself doesn't show. The
// JSON text looks like this:
//   {"name": "vom", "scale": 2, "SubTexture": [{"name": "body", "x": 2, "y": 2, "width": 300, "height": 280, "at": [40, 60]}]}
// `x` and `y` count from the upper left of the texture. `at` is the piece's upper left corner in the drawing, and `scale`
// the number of texture pixels for each unit of the drawing; a piece without `at` is centred on the joint of its bone.
class Atlas : public Asset {
public:
    struct Piece {
        std::string name;
        Rect uv;
        Vec2 size;                 // in units of the drawing
        std::optional<Vec2> center;  // in the drawing, y downwards
    };

    static Shared<Atlas> FromSvg(std::string_view svg);  // both throw when it can't be read; any thread
    static Shared<Atlas> FromJson(std::string_view json, Shared<Texture> texture);
    // The JSON text that goes with its texture.
    std::string ToJson() const;

    const Piece* Find(std::string_view name) const;
    const std::vector<Piece>& Pieces() const { return pieces; }
    const Shared<Texture>& GetTexture() const { return texture; }
    Shared<Material> GetMaterial();  // shows the texture; shared by all armatures that use it

private:
    float scale = 1;
    std::vector<Piece> pieces;
    Shared<Texture> texture;
    Shared<Material> material;
};

}  // namespace engine
