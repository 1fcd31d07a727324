#pragma once
#include "engine/gfx/sprite.h"
#include "engine/scene/resources.h"
#include "engine/skeleton/armature_view.h"

namespace CCWrite {

// Builds a figure from the three files that drawing programs export: the skeleton, the picture, and the atlas of its parts.
class GenerateSkeleton : public Component {
public:
    std::string armatureName = "empty";  // "empty": the first one in the file
    Shared<TextAsset> skeleton, textureData;
    Shared<Sprite> texture;
    std::string defaultAnimationState = "idle";
    int OrderInLayer = 0;
    bool isGenerateOnAwake = false, isPlayOnAwake = true, isLoop = false;
    float stopTime = 0;              // where the animation starts, from 0 to 1, unless `isPlayOnAwake`
    std::vector<std::string> state;  // names of its animations
    Action callback;                 // runs after each build

    void Generate();
    void SetCallBack(Action value, bool add);
    ArmatureView* GetArmatureComponent() const { return Get<ArmatureView>(); }

    void OnWake() override;
};

}  // namespace CCWrite
