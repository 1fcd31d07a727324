#pragma once
#include "engine/gfx/spot_light.h"
#include "engine/prelude.h"

// Darkens the scene around one thing that is to be tapped. One per guide scene:
//
//   ShadowBake::_instance->SpotWhat(card, ShadowBake::ShadowBakeLigthType::rectangle2, 60, 10);
//
// It affects objects in the world, not those on a canvas.
class ShadowBake : public Component {
public:
    enum class ShadowBakeLigthType : int32_t { circle, oval, rectangle, rectangle2 };

    Ref<SpotLight> _light;                // its object is hidden while nothing is lit
    std::vector<Shared<Texture>> cookie;  // the shapes of the light, one for each type
    static Ref<ShadowBake> _instance;

    // `angle` is the angle of the light's cone in degrees, `range` its reach. The target and its direct children stay
    // bright, and are all on the target's layer afterwards. The light goes out when the target is destroyed.
    SpotLight* SpotWhat(SceneObject* target, ShadowBakeLigthType ligthType, float angle, float range);
    void ReBake();            // puts the light out, and gives everything its usual shader
    void NotUseAndCollect();  // the same, and then destroys itself

    void OnWake() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    Ref<SceneObject> lit;
    float darkness = 0;  // brightness outside the light, as set in the scene
};
SC_ENUM(ShadowBake::ShadowBakeLigthType, circle, oval, rectangle, rectangle2)

// Lights its target when it starts.
class SpotLeadUtil : public Component {
public:
    Ref<SceneObject> _target;
    void OnStart() override;
};
