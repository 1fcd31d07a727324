/*
 * Draws one piece of an armature as a textured rectangle. `Show` writes the armature's own picture
 * into `quad`, while the mesh that is drawn is either this same `quad` or one from outside. So the
 * animation can go on changing `quad` behind a replacement, and `Restore` has only to point the
 * mesh back to it.
 */
#include "engine/skeleton/slot_view.h"

#include "engine/gfx/material.h"
#include "engine/skeleton/armature_view.h"

SC_CLASS(engine::SlotView, engine::MeshView, Replace, Restore, IsReplaced)

namespace engine {
namespace {

// Makes the mesh a rectangle, with its vertices in the order of a `Quad`.
void SetQuad(MeshData& mesh, const Rect& place, const Rect& uv) {
    auto corners = Corners(place), texels = Corners(uv);
    mesh.vertices.assign(corners.begin(), corners.end());
    mesh.uv.assign(texels.begin(), texels.end());
    mesh.triangles = {0, 1, 2, 0, 2, 3};
}

}  // namespace

void SlotView::Show(const Atlas::Piece* piece, float unitSize) {
    unit = unitSize;
    isShown = piece != nullptr;
    // A null piece leaves the rectangle as it was; `isShown` alone hides it. A piece 200 wide with
    // a unit of 0.01 reaches from -1 to 1.
    if (piece) SetQuad(*quad, Rect::Around({}, piece->size * unit), piece->uv);
}

void SlotView::Replace(const Shared<Sprite>& sprite) {
    if (!sprite || !sprite->texture) return Restore();
    // A new mesh, since the current one may be `quad`, which `Restore` needs unchanged.
    mesh = Make<MeshData>();
    Vec2 size = sprite->PixelSize() * unit;
    // Puts the pivot on the object: a size of 2 by 1 with the pivot (0.5, 0.5) starts at (-1,
    // -0.5).
    SetQuad(*mesh, {-sprite->pivot.x * size.x, -sprite->pivot.y * size.y, size.x, size.y}, sprite->TextureCoordinates());
    SetTexture(sprite->texture);
}
bool SlotView::IsReplaced() const {
    auto own = atlasMaterial ? atlasMaterial->GetTexture() : nullptr;
    return mesh.Peek() != quad.Peek() || Texture() != own;  // not the material itself, which is another one while it fades
}
void SlotView::Restore() {
    // Read before the material changes and set again afterwards, so that a fade isn't lost.
    Color tinted = MaterialColor();
    mesh = quad;
    SetMaterial(atlasMaterial);
    SetMaterialColor(tinted);
}

void SlotView::Draw(Painter& painter) {
    if (isShown && armature) DrawTinted(painter, color * tint * armature->color);
}
Rect SlotView::WorldBounds() const { return isShown ? MeshView::WorldBounds() : Rect::Around(object->Position(), {}); }
SortKey SlotView::Sorting() const {
    auto key = MeshView::Sorting();
    if (armature) {
        // Added rather than replaced, so the slots keep their order among themselves: 3 in an
        // armature at 10 becomes 13.
        key.layer += armature->sortingLayer;
        key.order += armature->sortingOrder;
    }
    return key;
}

void SlotView::OnCloned(const Component& original) {
    MeshView::OnCloned(original);
    auto& from = static_cast<const SlotView&>(original);
    // A copy of its own, or `Show` on the clone would change the original's picture too. A mesh
    // that was the original's `quad` must then point to the new one.
    quad = from.quad ? from.quad->Copy() : Make<MeshData>();
    if (from.mesh.Peek() == from.quad.Peek()) mesh = quad;
    atlasMaterial = from.atlasMaterial;
    isShown = from.isShown;
    tint = from.tint;
    unit = from.unit;
}

}  // namespace engine
