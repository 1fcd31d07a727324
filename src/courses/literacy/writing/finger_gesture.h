#pragma once
#include "courses/literacy/writing/tracing.h"
#include "engine/skeleton/armature_view.h"

namespace CCWrite {

class BakingMaterial;
class ItemManager;

// Shows how a stroke is written: a hand slides along it again and again until the child draws itself. It also places the
// markers at both ends of the stroke, and the star that bursts when something is done.
//
// It finds its things by name: "touch_start", "touch_end", "guide" (the hand, with the animations "1" and "2", before and
// after the way) and "star".
class FingerGesture : public Component {
public:
    struct ParamArgs {
        float speed = 3;   // world units a second
        std::string name;  // of the path
    };

    Ref<SceneObject> finger;  // moves along; the hand hangs on it
    Ref<SceneObject> touch_start, touch_end, touch_temp;
    std::vector<ParamArgs> paths;  // by stroke
    bool playOnAwake = true;

    void InitPathMove(int id);  // shows the current stroke from its beginning
    void Drawing();             // the child draws: the hand is gone
    void NextPath();            // nothing after the last one
    void ResetStep();           // back to the first stroke
    void ResetTouch();          // the markers return to the ends of the stroke
    Vec3 GetStartPosition() const;
    Vec3 GetEndPosition() const;
    void PlayStarEffect();
    void PlayStarEffect(Vec3 pos);
    // Runs along the current stroke at once, for somebody who paints behind it.
    void SetBaking(BakingMaterial* bakingMaterial, Action callBack);
    // Puts a skeleton that came with a pack onto an armature.
    static void LoadSkeleton(const std::string& path, ArmatureView* anim, const std::string& skeleton, const std::string& defaultAnimName, int layer);
    SceneObject* GetE_Star() const { return star.Get(); }
    const ParamArgs& At(int index) const { return paths.at(size_t(index)); }

    void OnStart() override;

private:
    SC_PRIVATE;
    std::vector<Vec3> Nodes() const;
    Task<> Demonstrate();
    Task<> Bake(Ref<BakingMaterial> baking, Action callBack);

    int step = 0;
    Ref<SceneObject> guide_finger, star;
    Ref<ItemManager> itemManager;
    TaskHandle loop;
};

}  // namespace CCWrite
