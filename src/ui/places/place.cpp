#include "ui/places/place.h"

#include "ui/places/gradient.h"

SC_RECORD(PlaceTint, name, skyTop, skyLow, far, middle, near, isDark)
SC_CLASS(Place, Component, Tint, SetTint, tint, tints)

namespace {

void Light(SceneObject* layer, const Color& light) {
    if (!layer) return;
    for (auto* graphic : layer->GetAllBelow<Graphic>()) graphic->tint = light;
}

}  // namespace

void Place::SetTint(const std::string& name) {
    tint = name;
    if (IsActiveAndEnabled()) TakeLight();
}

void Place::TakeLight() {
    auto row = std::ranges::find(tints, tint, &PlaceTint::name);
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
