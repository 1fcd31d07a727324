#pragma once
#include "engine/core/asset.h"
#include "engine/core/registry.h"
#include "engine/motion/ease.h"

namespace engine {

class KeyframePlayer;
class SceneObject;

// Runs in every frame in which its state is the current one. All players of the controller share it, so anything that
// it has to remember belongs on the player's object.
class StateBehaviour : public Object {
public:
    virtual void OnStateUpdate(KeyframePlayer&) = 0;
};

// Named states, the clips that they play, and the transitions between them. Files end in ".motion":
//
//   <Motion start="1">                                 without "start": the first state
//     <Parameter name="playing" value="false"/>        a number, true or false, or "trigger"
//     <State name="1" clip="appear"> <Then state="2"/> </State>
//     <State name="2" clip="swing">  <Then state="1" when="playing, count > 2" after="0.5"/> </State>
//     <Clip name="appear" length="0.5">
//       <Track of="Panel/Title" set="at" ease="QuadOut"> <Key time="0" value="0 300"/> <Key time="0.5" value="0 0"/> </Track>
//       <Track set="Image.sprite"> … </Track>
//       <Call time="0.5" method="OnShown" argument="title"/>
//     </Clip>
//     <Clip name="swing" length="2" loop="true"> … </Clip>
//   </Motion>
//
// A track sets `at`, `turn`, `scale`, `size`, `active`, `color` or `alpha` of an object below the player's, as in scene
// files (alpha reaches everything below), or any field of a component. A `Then` without `when` is followed at the end
// of the clip, one with `when` as soon as that is true, but not before `after` times the clip's length. `!playing`
// means that `playing` is false.
class KeyframeController : public Asset {
public:
    struct Key {
        float time;
        Value value;
        engine::Ease ease;  // on the way to this key
    };
    // A property of objects that tracks can change, such as `at`; they can also change fields of components.
    struct Property {
        std::string_view name;
        const ValueType* type;
        void (*write)(SceneObject&, const Value&);
    };
    struct Track {
        std::string path;
        const Property* property = nullptr;
        const TypeInfo* component = nullptr;
        const Field* field = nullptr;
        std::vector<Key> keys;

        Value At(float time) const;
    };
    struct Call {
        float time;
        std::string method;
        Value argument;
    };
    struct Clip {
        std::string name;
        float length = 0;
        bool loop = false;
        std::vector<Track> tracks;
        std::vector<Call> calls;
    };
    struct Condition {
        std::string parameter;
        char compare;  // '=', '!', '<' or '>'
        double value;
    };
    struct Transition {
        std::string state;
        std::vector<Condition> when;
        float after;
    };
    struct State {
        std::string name;
        const Clip* clip = nullptr;  // null: the state plays nothing
        float speed = 1;
        std::vector<Transition> transitions;
        std::vector<Shared<StateBehaviour>> behaviours;
    };
    struct Parameter {
        double value = 0;
        bool isTrigger = false;  // goes back to false when a transition has used it
    };

    std::map<std::string, Parameter> parameters;
    std::vector<State> states;  // the start state comes first
    std::vector<Clip> clips;

    // Throws when it can't be read at all; smaller mistakes are logged with the name of the file and their line.
    static Shared<KeyframeController> Parse(std::string_view xml, std::string file);

    const State* FindState(std::string_view name) const;
    const Clip* FindClip(std::string_view name) const;
};

}  // namespace engine
