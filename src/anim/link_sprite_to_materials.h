#pragma once
#include "engine/gfx/mesh_view.h"
#include "engine/gfx/sprite.h"
#include "engine/prelude.h"

// Draws a sprite's picture on a rectangle or disc with a material, for what must be lit or masked. It sits beside a
// `MeshView` and builds anew whenever the picture or the shape is changed.
class LinkSpriteToMaterials : public Component {
public:
    enum class Type : int32_t { Rectangle, Circle };

    Shared<Sprite> resource;
    Shared<Material> _m;  // copied for each picture
    std::string texName = "_MainTex";
    int orderLayer = 0;
    float Radius = 1;     // of the disc
    int Segments = 60;
    Type type = Type::Rectangle;

    void InitSprite();
    void CreateCircle();
    static Shared<MeshData> CreateMesh(float radius, int segments);
    // Half of it when `Fixed`, and then a tenth as long as it is above 10: how pixels become units here.
    static float NormalizeVertices(float value, bool Fixed);

    void OnStart() override { current_texture = resource; }
    void OnFrame() override;
    void OnDestroy() override;

private:
    SC_PRIVATE;
    void Rebuild();
    void ShowMesh(Shared<MeshData>);

    Shared<Sprite> current_texture;
    Type cureent_type = Type::Rectangle;
};
SC_ENUM(LinkSpriteToMaterials::Type, Rectangle, Circle)
