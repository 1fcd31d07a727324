/*
 * Builds a textured mesh from a sprite and renews it when a frame finds another picture or shape
 * than the one recorded. Rebuild chooses between rectangle and disc; both hand their mesh to
 * ShowMesh, which prepares the material and fills the MeshView.
 */
#include "anim/link_sprite_to_materials.h"

#include <numbers>

#include "engine/scene/resources.h"

SC_CLASS(LinkSpriteToMaterials, Component, resource, _m, texName, orderLayer, Radius, Segments, type, cureent_type, InitSprite,
    CreateCircle)

void LinkSpriteToMaterials::OnFrame() {
    // OnStart has recorded the first picture, so this reacts only to later changes. A disc set
    // from the start is still built, by the check of the type below.
    if (resource != current_texture) {
        Log("替换成功");
        Rebuild();
        current_texture = resource;
    }
    if (type != cureent_type) {
        Log("更改成功");
        Rebuild();
        cureent_type = type;
    }
}
void LinkSpriteToMaterials::OnDestroy() { ReleaseUnused(); }

void LinkSpriteToMaterials::Rebuild() { type == Type::Circle ? CreateCircle() : InitSprite(); }

void LinkSpriteToMaterials::ShowMesh(Shared<MeshData> mesh) {
    auto* view = GetOrAdd<MeshView>();
    // SetTexture changes the material, so it works on a copy and leaves the shared one as it was.
    auto material = _m ? _m->Copy() : Make<Material>();
    material->SetTexture(texName, resource->texture);
    view->SetMaterial(material);
    view->mesh = std::move(mesh);
    view->sortingOrder = orderLayer;
}

float LinkSpriteToMaterials::NormalizeVertices(float value, bool Fixed) {
    // A width of 1024 becomes 512, then 51.2, then 5.12, which is half the width of the rectangle.
    if (Fixed) value /= 2;
    while (value > 10) value /= 10;
    return value;
}

void LinkSpriteToMaterials::InitSprite() {
    if (!resource || !resource->texture) return;
    float a = NormalizeVertices(float(resource->texture->Width()), true);
    float b = NormalizeVertices(float(resource->texture->Height()), true);
    auto quad = Make<MeshData>();
    quad->name = "quad";
    quad->vertices = {{-a, -b, 0}, {a, b, 0}, {a, -b, 0}, {-a, b, 0}};
    quad->uv = {{0, 0}, {1, 1}, {1, 0}, {0, 1}};
    // Both triangles share the diagonal from 0 to 1 and run clockwise, so they face the same way.
    quad->triangles = {0, 1, 2, 1, 0, 3};
    ShowMesh(quad);
    Log("sortingOrder set on " + std::to_string(orderLayer));
}

void LinkSpriteToMaterials::CreateCircle() {
    if (resource && resource->texture) ShowMesh(CreateMesh(Radius, Segments));
}

Shared<MeshData> LinkSpriteToMaterials::CreateMesh(float radius, int segments) {
    auto disc = Make<MeshData>();
    disc->vertices.push_back({});
    disc->uv.push_back({0.5f, 0.5f});
    for (int k = 0; k < segments; ++k) {
        // The angle falls from a full turn, 6 degrees a step with 60 segments, which makes these
        // triangles run clockwise like those of the rectangle.
        float angle = 2 * std::numbers::pi_v<float> * (1 - float(k) / float(segments));
        Vec2 direction(std::cos(angle), std::sin(angle));
        disc->vertices.push_back({direction.x * radius, direction.y * radius, 0});
        // Maps -1..1 to 0..1, so the disc shows the circle inscribed in the picture, whatever its
        // radius.
        disc->uv.push_back(direction / 2 + Vec2(0.5f, 0.5f));
        // Vertex 0 is the centre and rim point k is vertex k + 1. The last triangle closes the
        // rim: with 60 segments it is 0, 60, 1.
        int next = k + 1 < segments ? k + 2 : 1;
        disc->triangles.insert(disc->triangles.end(), {0, k + 1, next});
    }
    return disc;
}
