#include "engine/gfx/sprite.h"
#include "engine/io/json.h"
#include "engine/scene/resources.h"
#include "engine/skeleton/armature_view.h"
#include "engine/skeleton/skeleton_factory.h"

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

    void Generate() {
        SkeletonFactory factory;
        auto data = factory.AddSkeleton(skeleton->text);
        auto* view = GetOrAdd<ArmatureView>();
        view->Build(data, factory.AddAtlas(textureData->text, texture->texture), armatureName == "empty" ? "" : armatureName);
        view->sortingOrder = OrderInLayer;
        state = view->Animations();
        if (isPlayOnAwake) view->Play(defaultAnimationState, isLoop ? 0 : 1);
        else view->PlayFrom(defaultAnimationState, stopTime);
        if (callback) callback();
    }
    void SetCallBack(Action value, bool add) {
        callback = add && callback ? [first = callback, value] { first(), value(); } : value;
    }
    ArmatureView* GetArmatureComponent() const { return Get<ArmatureView>(); }

    void OnWake() override {
        if (isGenerateOnAwake) Generate();
    }
};

}  // namespace CCWrite
SC_CLASS(CCWrite::GenerateSkeleton, Component, armatureName, skeleton, textureData, texture, defaultAnimationState, OrderInLayer, isGenerateOnAwake,
         isPlayOnAwake, isLoop, stopTime, state, callback, Generate, SetCallBack, GetArmatureComponent)
