#pragma once
#include "courses/literacy/writing/tracing.h"
#include "engine/skeleton/armature_view.h"

namespace CCWrite {

class BakingMaterial;
class ItemManager;

// Shows how to write a stroke: a hand slides along it, over and over, until the child starts drawing. It also places the
// markers at both ends of the stroke and plays the star that bursts when something is done.
//
// It finds its objects by name: "touch_start", "touch_end", "guide" (the hand, with the animations "1" before and
// "2" after the movement) and "star".
class FingerGesture : public Component {
public:
    struct ParamArgs {
        float speed = 3;   // world units per second
        std::string name;  // the name of the path
    };

    Ref<SceneObject> finger;  // moves along the path and carries the hand
    Ref<SceneObject> touch_start, touch_end, touch_temp;
    std::vector<ParamArgs> paths;  // one per stroke
    bool playOnAwake = true;

    void InitPathMove(int id);  // shows the current stroke from its start
    void Drawing();             // hides the hand, since the child is drawing
    void NextPath();            // does nothing after the last one
    void ResetStep();           // back to the first stroke
    void ResetTouch();          // puts the markers back at the ends of the stroke
    Vec3 GetStartPosition() const;
    Vec3 GetEndPosition() const;
    void PlayStarEffect();
    void PlayStarEffect(Vec3 pos);
    // Runs along the current stroke once, right away, so that `bakingMaterial` can paint behind it.
    void SetBaking(BakingMaterial* bakingMaterial, Action callBack);
    // Loads a skeleton from a pack into an armature.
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
