#pragma once
#include "engine/gfx/sprite.h"
#include "engine/scene/resources.h"
#include "engine/skeleton/armature_view.h"

namespace CCWrite {

// Builds a figure from the three files that drawing programs write: its skeleton, its picture, and where the parts are on that.
class GenerateSkeleton : public Component {
public:
    std::string armatureName = "empty";  // the first one
    Shared<TextAsset> skeleton, textureData;
    Shared<Sprite> texture;
    std::string defaultAnimationState = "idle";
    int OrderInLayer = 0;
    bool isGenerateOnAwake = false, isPlayOnAwake = true, isLoop = false;
    float stopTime = 0;              // where the animation begins when it doesn't play from the start
    std::vector<std::string> state;  // its animations
    Action callback;                 // after each build

    void Generate();
    void SetCallBack(Action value, bool add);
    ArmatureView* GetArmatureComponent() const { return Get<ArmatureView>(); }

    void OnWake() override;
};

}  // namespace CCWrite
