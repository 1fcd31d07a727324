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

// Another name for one of a figure's animations, so that it can play a part written for other figures: "1" may be its "greet".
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
// Its slots are child objects, from back to front, found by name. Each is drawn by itself, with the order, layer and
// colour from here on top of its own: fading the object fades them all.
class ArmatureView : public Component {
public:
    Shared<SkeletonData> data;
    Shared<Atlas> atlas;  // null: the one with the path of the data
    std::string armature;     // empty: the first one of the data
    std::string animation;    // plays when it wakes; empty: it stands still
    int playTimes = -1;
    std::vector<SlotPicture> replaced;  // from the start: <replaced><item slot="leaf" sprite="ui/star"/></replaced>
    std::vector<AnimationName> names;      // take precedence over the data's own: <names><item name="1" shows="greet"/></names>

    Color color;
    int sortingLayer = 0, sortingOrder = 0;
    float timeScale = 1;

    Event<const std::string&> onLoopComplete;  // after each round, with the animation's name
    Event<const std::string&> onComplete;      // after the last one; never if it plays for ever

    // Rebuilds the figure on this object. Anything in or below the old slots is destroyed with them.
    void Build(Shared<SkeletonData> data, Shared<Atlas> atlas = nullptr, const std::string& armature = {});

    // With `times` 0 it plays for ever, with -1 as often as the data says. An unknown animation is logged and changes
    // nothing; without a name, the last animation plays again, or the first one of the data if none has played.
    void Play(const std::string& animation = {}, int times = -1) { PlayFrom(animation, 0, times); }
    void PlayFrom(const std::string& animation, float progress, int times = -1);
    void ShowAt(const std::string& animation, float progress);  // stands still at that point
    void Stop();                                                // in its present pose
    void Stop(const std::string& animation);                    // only if that one is playing

    bool IsPlaying() const { return isPlaying; }
    std::string LastAnimation() const { return played; }  // by the name it was asked for
    bool HasAnimation(const std::string& animation) const;
    std::vector<std::string> Animations() const;
    float Duration(const std::string& animation) const;  // of one round, in seconds; 0 for an unknown one
    float Duration() const { return current ? current->length : 0; }
    float TotalDuration() const;  // of all rounds; of one if it plays for ever
    float Progress() const;       // 0 to 1, in this round
    int WantedRounds() const { return wantedRounds; }  // 0: for ever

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
    // The skeleton that the fields name while nothing is built yet: hidden figures can already be asked, and told what to play.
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

    std::vector<Ref<SlotView>> slots;  // in the order of the data

    Shared<SkeletonData> builtFrom;  // these two keep the data that the pointers below lead to, even if it is unloaded elsewhere
    Shared<Atlas> pictures;
    const SkeletonData::Armature* skeleton = nullptr;
    const SkeletonData::Animation* current = nullptr;
    std::string played;
    std::vector<const Atlas::Piece*> shown;  // by slot
    bool isPlaying = false;
    CalmPause pause;
    float time = 0;
    int rounds = 0, wantedRounds = 0;
    uint32_t starts = 0;  // counts the animations begun: a listener may begin another
};

}  // namespace engine
