/*
 * Keeps triangle meshes and draws them by gathering positions, texture coordinates and colours
 * into one vertex array for each call, which goes to the painter with the object's world matrix.
 */
#include "engine/gfx/mesh_view.h"

#include "engine/core/registry.h"

SC_CLASS(engine::MeshData, engine::Asset, vertices, uv, colors, triangles, Bounds)
SC_CLASS(engine::MeshView, engine::Drawable, mesh, Texture, SetTexture)

namespace engine {

Rect MeshData::Bounds() const {
    if (vertices.empty()) return {};
    Rect bounds{vertices[0].x, vertices[0].y, 0, 0};
    for (auto& v : vertices) bounds = bounds.Including(v);
    return bounds;
}

Shared<MeshData> MeshData::Copy() const {
    auto copy = Make<MeshData>();
    copy->name = name;
    copy->vertices = vertices;
    copy->uv = uv;
    copy->colors = colors;
    copy->triangles = triangles;
    return copy;
}

void MeshView::OnCloned(const Component& original) {
    Drawable::OnCloned(original);
    // A mesh with a path stays shared between the clones. One without gets its own copy, since
    // otherwise a change through `OwnMesh` would show in the original too.
    if (mesh && mesh->path.empty()) mesh = mesh->Copy();
}
MeshData& MeshView::OwnMesh() {
    if (!mesh) mesh = Make<MeshData>();
    return *mesh;
}
Shared<Texture> MeshView::Texture() const { return Material() ? Material()->GetTexture() : nullptr; }
void MeshView::SetTexture(Shared<engine::Texture> texture) { OwnMaterial().SetTexture("_MainTex", std::move(texture)); }

Rect MeshView::WorldBounds() const {
    return mesh ? Bounds(Apply(object->WorldMatrix(), Corners(mesh->Bounds()))) : Rect::Around(object->Position(), {});
}

void MeshView::DrawTinted(Painter& painter, const Color& tint) {
    if (!mesh) return;
    std::vector<Vertex> vertices(mesh->vertices.size());
    for (size_t i = 0; i < vertices.size(); ++i) {
        vertices[i].position = mesh->vertices[i];
        if (i < mesh->uv.size()) vertices[i].uv = mesh->uv[i];
        if (i < mesh->colors.size()) vertices[i].color = mesh->colors[i];
    }
    std::vector<uint16_t> triangles;
    // An index that doesn't fit becomes 65535 instead of wrapping: 65536 would turn into 0 and
    // pull the triangle to the wrong corner. `DrawMesh` skips triangles with 65535 as long as
    // there are no more than 65535 vertices.
    for (int i : mesh->triangles) triangles.push_back(i >= 0 && i < 65535 ? uint16_t(i) : 65535);
    painter.DrawMesh(Texture(), object->WorldMatrix(), vertices, triangles, tint);
}

}  // namespace engine
