/*
 * Decides when a drawable shares its material and when it gets its own. Colour and shader changes
 * go through OwnMaterial, which copies a shared material before the first change, while cloning
 * keeps sharing what was shared.
 */
#include "engine/gfx/drawable.h"

#include "engine/core/world.h"

SC_CLASS(engine::Drawable, engine::Component, color, sortingLayer, sortingOrder, WorldBounds, Material, SetMaterial, MaterialColor,
         SetMaterialColor, SetShader)
SC_CLASS(engine::ClipArea, engine::Component)
SC_CLASS(engine::AlphaGroup, engine::Component, GroupAlpha)

namespace engine {

SortKey Drawable::Sorting() const { return {sortingLayer, sortingOrder, object->Position().z}; }

Material& Drawable::OwnMaterial() {
    if (!material || !ownsMaterial) {
        material = material ? material->Copy() : Make<engine::Material>();
        ownsMaterial = true;
    }
    return *material;
}
void Drawable::SetMaterialColor(Color c) {
    // An unchanged colour makes no copy, so the material stays shared; without a material, white
    // counts as unchanged.
    if (c != MaterialColor()) OwnMaterial().color = c;
}
void Drawable::SetShader(const std::string& name) {
    if (!material && name == "Sprites/Default") return;
    OwnMaterial().SetShaderName(name);
}
void Drawable::OnCloned(const Component& original) {
    auto& from = static_cast<const Drawable&>(original);
    // Without the flag, the clone's first change would copy its own material again.
    ownsMaterial = from.ownsMaterial;
    material = from.material && from.ownsMaterial ? from.material->Copy() : from.material;
}

Quad ClipArea::WorldArea() const { return object->WorldCorners(); }

std::vector<Drawable*> SceneRenderers() {
    // Inactive objects are left out here, so UseDefaultShaderEverywhere doesn't reach them.
    auto all = FindAll<Drawable>();
    std::erase_if(all, [](auto* drawable) { return drawable->IsCanvasElement(); });
    return all;
}
void UseDefaultShaderEverywhere() {
    for (auto* drawable : SceneRenderers()) drawable->SetShader("Sprites/Default");
}

}  // namespace engine
