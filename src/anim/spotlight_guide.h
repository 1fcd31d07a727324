#pragma once
#include "engine/gfx/spot_light.h"
#include "engine/prelude.h"

// Darkens the scene around one thing that is to be tapped. One per guide scene:
//
//   ShadowBake::_instance->SpotWhat(card, ShadowBake::ShadowBakeLigthType::rectangle2, 60, 10);
//
// It reaches what stands in the world, not what is on a canvas.
class ShadowBake : public Component {
public:
    enum class ShadowBakeLigthType : int32_t { circle, oval, rectangle, rectangle2 };

    Ref<SpotLight> _light;                // its object is hidden while nothing is lit
    std::vector<Shared<Texture>> cookie;  // the shapes of the light, one for each type
    static Ref<ShadowBake> _instance;

    // `angle` is that of the light's cone in degrees, `range` how far it shines. The target and its direct children stay
    // bright; they end up on the target's layer. When the target goes, so does the light.
    SpotLight* SpotWhat(SceneObject* target, ShadowBakeLigthType ligthType, float angle, float range);
    void ReBake();            // bright again, and everything on the usual shader
    void NotUseAndCollect();  // the same, and it is gone

    void OnWake() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    Ref<SceneObject> lit;
    float darkness = 0;  // brightness outside the light, as its scene has it
};
SC_ENUM(ShadowBake::ShadowBakeLigthType, circle, oval, rectangle, rectangle2)

// Lights its target as soon as it is there.
class SpotLeadUtil : public Component {
public:
    Ref<SceneObject> _target;
    void OnStart() override;
};
