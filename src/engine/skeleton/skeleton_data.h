#pragma once
#include <array>

#include "engine/core/asset.h"
#include "engine/motion/ease.h"

namespace engine {

// The structure and the movements of armatures. It never changes, and all armatures built from it share it.
//
// It uses the coordinates of the drawing that goes with it: x to the right, y downwards, degrees clockwise. The drawing
// shows the armature at rest; bones say where its joints are, and animations how it moves away from there.
//
//   {"name": "vom", "armature": [{
//     "name": "vom", "origin": [200, 380],                       point of the drawing that lies on the scene object
//     "bone": [{"name": "body", "at": [200, 360]},
//              {"name": "arm", "parent": "body", "at": [90, 250]}],   parents come first
//     "slot": [{"name": "arm", "bone": "arm"},                   pieces from back to front; "bone" may be left out when
//              {"name": "eyes", "bone": "body", "display": ["open", "shut"]}],    it has the slot's name, so may "display"
//     "animation": [{"name": "idle", "playTimes": 0, "length": 2, "ease": "CubicInOut",
//       "bone": {"body": {"scale": [[0, 1, 1], [1, 1.02, 0.98], [2, 1, 1]]},   time, then the value, then perhaps an ease
//                "arm": {"turn": [[0, 0], [1, 8], [2, 0]], "move": [[0, 0, -4]]}},
//       "slot": {"eyes": {"show": [[0, 0], [1.8, 1], [1.9, 0]], "color": [[0, "#FF0000"]], "alpha": [[0, 1]]}}},
//       {"name": "1", "same": "idle"}]}]}                       a second name for an earlier one
//
// An armature that only looks different: {"name": "zorp", "like": "vom", "display": {"eyes": ["round", "shut"]}}
//
// A slot with `"display": []` shows nothing until it gets a picture from outside: for things in a hand, or hats on a head.
//
// `playTimes` is the number of rounds unless another is asked for; 0 plays for ever. `show` is the index of one of the
// slot's displays, from 0; -1 shows nothing.
class SkeletonData : public Asset {
public:
    struct Bone {
        std::string name;
        int parent = -1;
        Vec2 joint;
    };
    struct Slot {
        std::string name;
        int bone = 0;
        std::vector<std::string> displays;
        int shown = 0;
    };
    enum class Channel : uint8_t { Move, Turn, Scale, Color, Alpha, Show };
    struct Key {
        float time = 0;
        std::array<float, 3> value{};
        engine::Ease ease = engine::Ease::Default;  // on the way to this key
    };
    struct Timeline {
        Channel channel;
        int target;  // a bone for the first three, else a slot
        std::vector<Key> keys;

        std::array<float, 3> At(float time) const;
    };
    struct Animation {
        std::string name;
        float length = 0;
        int playTimes = 1;
        std::vector<Timeline> timelines;
    };
    struct Armature {
        std::string name;
        Vec2 origin;
        std::vector<Bone> bones;
        std::vector<Slot> slots;
        std::vector<Animation> animations;

        const Animation* Find(std::string_view animation) const;
    };

    std::vector<Armature> armatures;
    float scale = 0.01f;  // world units for a unit of the drawing

    // Throws on an error, with its place in the text. Any thread.
    static Shared<SkeletonData> Parse(std::string_view json);
    const Armature* Find(std::string_view armature) const;  // the first one for an empty name
};

}  // namespace engine
