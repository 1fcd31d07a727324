/*
 * Lights one object by moving a spot light over it and giving the renderers outside its layer a
 * shader that reacts to light. SpotWhat sets this up, a check in each frame notices when the lit
 * object is gone, and ReBake undoes it. The static reference is set on waking, so that components
 * can reach the light when they start.
 */
#include "anim/spotlight_guide.h"

#include "engine/gfx/drawable.h"
#include "engine/motion/tween.h"
#include "engine/scene/template.h"

SC_CLASS(ShadowBake, Component, _light, cookie, _instance, SpotWhat, ReBake, NotUseAndCollect)
SC_CLASS(SpotLeadUtil, Component, _target)

Ref<ShadowBake> ShadowBake::_instance;

namespace {

constexpr int kStaysBright = 2;     // the layer that isn't darkened
constexpr float kDimSeconds = 0.5f;  // until the scene is dark

void SetLayerWithChildren(SceneObject& object, int layer) {
    object.SetLayer(layer);
    for (auto* child : object.Children()) child->SetLayer(layer);
}

}  // namespace

void ShadowBake::OnWake() {
    _instance = this;
    if (_light) darkness = _light->rest;
}
void ShadowBake::OnDestroy() {
    if (_instance == this) _instance = nullptr;
}

SpotLight* ShadowBake::SpotWhat(SceneObject* target, ShadowBakeLigthType ligthType, float angle, float range) {
    if (!target || !_light) return nullptr;
    auto shape = cookie.at(size_t(ligthType));
    int layer = target->GetLayer();
    // The layer only marks what the shader loop must leave alone; the old one returns after the
    // loop.
    SetLayerWithChildren(*target, kStaysBright);

    SpotLight* light = _light;
    light->angle = angle;
    light->range = range;
    light->cookie = shape;
    Vec3 place = target->Position();
    light->object->SetPosition({place.x, place.y, light->object->Position().z});
    // Must be asked before the light is activated: one that is already on moves without fading
    // again from 1.
    if (!light->object->IsActive()) Tween::Value(light, 1, darkness, kDimSeconds, [light](float rest) { light->rest = rest; });
    light->object->SetActive(true);

    for (auto* renderer : SceneRenderers())
        if (renderer->object->GetLayer() != kStaysBright) renderer->SetShader("Sprites/Diffuse");
    SetLayerWithChildren(*target, layer);
    lit = target;
    return light;
}

void ShadowBake::OnFrame() {
    // A destroyed target compares equal to null but keeps its handle, which tells it from no
    // target at all.
    if (lit == nullptr && lit.GetHandle() != Handle()) ReBake();
}

void ShadowBake::ReBake() {
    lit = {};
    if (_light) _light->object->SetActive(false);
    UseDefaultShaderEverywhere();
}

void ShadowBake::NotUseAndCollect() {
    ReBake();
    Destroy(object);
}

void SpotLeadUtil::OnStart() {
    Spawn("LeadCommon/lead_obj")->name = "lead_obj";
    if (ShadowBake* guide = ShadowBake::_instance) guide->SpotWhat(_target, ShadowBake::ShadowBakeLigthType::circle, 60, 10);
}
