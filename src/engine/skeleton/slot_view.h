#pragma once
#include "engine/gfx/mesh_view.h"
#include "engine/gfx/sprite.h"
#include "engine/skeleton/atlas.h"

namespace engine {

class ArmatureView;

// One part of an armature. Its object lies in the middle of its picture and moves with its bone, so other things can be
// put on it or below it.
//
// A mesh or texture that is set from outside stays, and the bone goes on moving it, until `Restore`.
class SlotView : public MeshView {
public:
    Vec2 aside;  // in units of the drawing: offset from its place in the animation; takes effect while the figure moves

    // Shows another picture at its own size in place of the armature's own one.
    void Replace(const Shared<Sprite>& sprite);
    void Restore();
    bool IsReplaced() const;

    void Draw(Painter&) override;
    Rect WorldBounds() const override;
    SortKey Sorting() const override;
    void OnCloned(const Component& original) override;

private:
    friend class ArmatureView;
    void Show(const Atlas::Piece* piece, float unit);  // null: nothing

    Ref<ArmatureView> armature;
    Shared<MeshData> quad;  // of the armature's own picture
    Shared<engine::Material> atlasMaterial;
    bool isShown = false;
    Color tint;  // from the animation
    float unit = 0.01f;
};

}  // namespace engine
