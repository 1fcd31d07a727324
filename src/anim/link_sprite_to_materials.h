#pragma once
#include "engine/gfx/mesh_view.h"
#include "engine/gfx/sprite.h"
#include "engine/prelude.h"

// Draws a sprite's picture on a rectangle or disc with a material, so that it can be lit or masked. Sits beside a
// `MeshView`, and builds a new mesh whenever the picture or the shape changes.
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
    // Turns pixels into units: halves the value if `Fixed`, then divides it by 10 until it is 10 at most.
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
