/*
 * Sets up a scene and colours it by the row of `tints` that bears the current name. Sky, distance
 * layers and lights are found by their object names, and those that a scene lacks are skipped. In
 * a window wider than the drawings, it also adds mirrored copies beside them, once.
 */
#include "ui/places/place.h"

#include "engine/ui/image.h"
#include "ui/places/gradient.h"

SC_RECORD(PlaceTint, name, skyTop, skyLow, far, middle, near, isDark)
SC_CLASS(Backdrop, TapArea)
SC_CLASS(Place, Component, Tint, SetTint, ClearGround, tint, tints)

namespace {

constexpr float kDrawnWidth = 1760;  // of hills, roads and floors; devices are narrower, but a window may be wider

void Light(SceneObject* layer, const Color& light) {
    if (!layer) return;
    // Replaces the tint of everything below the layer, including the copies that `GoOnBeyondEdges`
    // has hung below its pictures.
    for (auto* graphic : layer->GetAllBelow<Graphic>()) graphic->tint = light;
}

}  // namespace

void Place::OnWake() {
    object->Add<Backdrop>();
    for (auto* picture : object->GetAllBelow<Image>())  // frees memory: these pictures are the largest of all
        if (picture->sprite && picture->sprite->texture) picture->sprite->texture->SetOnlyShown();
}

void Place::SetTint(const std::string& name) {
    // Kept even while the place is inactive, though the layers are not coloured by this call then.
    tint = name;
    if (IsActiveAndEnabled()) TakeLight();
}

void Place::ClearGround() {
    for (auto* name : {"Lamp", "Glow1", "Cubes", "Cushion", "Telescope", "Pail", "Starfish", "Brush", "Pencils", "FlowersLeft", "FlowersRight"})
        if (auto* prop = object->FindBelow(name)) prop->SetActive(false);
}

void Place::OnFrame() {
    // Checked in every frame until it happens, since a window can grow later.
    if (!isWidened && object->Size().x > kDrawnWidth) GoOnBeyondEdges();
}

// Continues each picture at both ends with its own mirror image, so that the edges fit.
void Place::GoOnBeyondEdges() {
    isWidened = true;
    constexpr float kOverlap = 1;
    for (auto* picture : object->GetAllBelow<Image>()) {
        Vec2 size = picture->object->Size();
        // Only pictures of exactly the drawn width are continued; smaller ones would otherwise get
        // copies in the middle of the scene.
        if (!picture->sprite || size.x != kDrawnWidth) continue;
        for (float side : {-1.f, 1.f}) {
            auto* beyond = picture->object->NewChild("Beyond");
            // With a width of 1760 the copies sit at -1759 and 1759, so each overlaps the picture
            // by 1 and no gap shows.
            beyond->SetRect({.position = {side * (size.x - kOverlap), 0}, .size = size});
            beyond->SetLocalScale({-1, 1, 1});
            auto* mirrored = beyond->Add<Image>();
            mirrored->sprite = picture->sprite;
            mirrored->tint = picture->tint;
            mirrored->catchesTaps = false;
        }
    }
}

void Place::TakeLight() {
    auto row = std::ranges::find(tints, tint, &PlaceTint::name);
    // Thrown before a layer is touched, so an unknown name leaves the old colours on screen.
    if (row == tints.end()) throw std::runtime_error("no light is called \"" + tint + "\" here");
    if (auto* sky = object->Find("Sky"); sky && sky->Get<Gradient>()) {
        sky->Get<Gradient>()->top = row->skyTop;
        sky->Get<Gradient>()->low = row->skyLow;
    }
    Light(object->Find("Far"), row->far);
    Light(object->Find("Middle"), row->middle);
    Light(object->Find("Near"), row->near);
    if (auto* lights = object->Find("Lights")) lights->SetActive(row->isDark);
}
