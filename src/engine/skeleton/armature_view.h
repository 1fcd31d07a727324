#pragma once
#include "engine/core/calm.h"
#include "engine/skeleton/atlas.h"
#include "engine/skeleton/skeleton_data.h"
#include "engine/skeleton/slot_view.h"

namespace engine {

// A picture that a slot shows in place of its own.
struct SlotPicture {
    std::string slot;
    Shared<Sprite> sprite;
};

// A further name for one of its animations, by which this figure plays a part that others wrote: "1" may be its "greet".
struct AnimationName {
    std::string name, shows;
};

// A figure of several parts that plays the animations of its skeleton, in the world or on a canvas. On a canvas a unit of
// the drawing is a UI unit.
//
//   <ArmatureView data="figures/vom" animation="idle"/>        in a scene file: it starts by itself
//   vom->Play("greet", 1);
//   vom->Slot("hat")->Replace(Load<Sprite>("ui/star"));
//
// Its slots are child objects, from back to front, found by name. Each shows by itself, in the order, layer and colour
// that stand here on top of its own: a fade of the object fades them.
class ArmatureView : public Component {
public:
    Shared<SkeletonData> data;
    Shared<Atlas> atlas;  // none: the one with the path of the data
    std::string armature;     // none: the first one of the data
    std::string animation;    // plays when it wakes; none: it stands still
    int playTimes = -1;
    std::vector<SlotPicture> replaced;  // from the start: <replaced><item slot="leaf" sprite="ui/star"/></replaced>
    std::vector<AnimationName> names;      // they go before the data's own: <names><item name="1" shows="greet"/></names>

    Color color;
    int sortingLayer = 0, sortingOrder = 0;
    float timeScale = 1;

    Event<const std::string&> onLoopComplete;  // after each round, with the animation's name
    Event<const std::string&> onComplete;      // after the last one; never when it plays without end

    // Anew, on this object. What hung in the old slots goes with them.
    void Build(Shared<SkeletonData> data, Shared<Atlas> atlas = nullptr, const std::string& armature = {});

    // 0 plays without end, n so many times, -1 as often as the data says. An unknown animation is logged and changes
    // nothing; no name means the last one, or the first.
    void Play(const std::string& animation = {}, int times = -1) { PlayFrom(animation, 0, times); }
    void PlayFrom(const std::string& animation, float progress, int times = -1);
    void ShowAt(const std::string& animation, float progress);  // stands still there
    void Stop();                                                // where it is
    void Stop(const std::string& animation);                    // if that is the one that plays

    bool IsPlaying() const { return isPlaying; }
    std::string LastAnimation() const { return played; }  // as it was asked for
    bool HasAnimation(const std::string& animation) const;
    std::vector<std::string> Animations() const;
    float Duration(const std::string& animation) const;  // of one round, in seconds; 0 for an unknown one
    float Duration() const { return current ? current->length : 0; }
    float TotalDuration() const;  // with all rounds; of one when it plays without end
    float Progress() const;       // 0 to 1, in this round
    int WantedRounds() const { return wantedRounds; }  // 0: without end

    SlotView* Slot(const std::string& name) const;
    const std::vector<Ref<SlotView>>& Slots() const { return slots; }
    Rect WorldBounds() const;

    void OnWake() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnCloned(const Component& original) override;
    void Advance(float seconds);  // each frame, by the engine

private:
    SC_PRIVATE;
    // That of the fields while nothing is built yet: hidden figures can be asked, and told what to play.
    const SkeletonData::Armature* Skeleton() const;
    const SkeletonData::Animation* Named(const std::string& name) const;
    void BuildFromFields();
    struct Joint {
        Vec2 place;
        float turn = 0;
        Vec2 scale{1, 1};
    };
    void EndRound();
    void Pose();
    void PlaceSlot(size_t index, const std::vector<Joint>& joints);
    void ShowDisplay(size_t index, int display);
    float Unit() const;

    std::vector<Ref<SlotView>> slots;  // as in the data

    Shared<SkeletonData> builtFrom;  // these two keep what the pointers below lead to, also when it is unloaded elsewhere
    Shared<Atlas> pictures;
    const SkeletonData::Armature* skeleton = nullptr;
    const SkeletonData::Animation* current = nullptr;
    std::string played;
    std::vector<const Atlas::Piece*> shown;  // by slot
    bool isPlaying = false;
    CalmPause pause;
    float time = 0;
    int rounds = 0, wantedRounds = 0;
    uint32_t starts = 0;  // of animations: a listener may begin another
};

}  // namespace engine
