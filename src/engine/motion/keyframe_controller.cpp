/*
 * Turns the XML of a motion into a controller and works out the value of a track at a given time.
 * Clips are read before states, because a state keeps a pointer into the list of clips; players
 * keep pointers to states in the same way, so neither list may change after `Parse`. A broken
 * document or a wrong root throws out of `Parse`. A mistake further in is caught at the nearest
 * element read through `Tolerant`, logged with its line, and that element is left out. `Track::At`
 * then blends the two keys around a time.
 */
#include "engine/motion/keyframe_controller.h"

#include <pugixml.hpp>

#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/gfx/drawable.h"
#include "engine/motion/alpha.h"
#include "engine/scene/resources.h"
#include "engine/scene/value_reader.h"

SC_CLASS(engine::StateBehaviour, engine::Object)
SC_CLASS(engine::KeyframeController, engine::Asset)

namespace engine {
namespace {

using Controller = KeyframeController;

void SetPlace(SceneObject& o, const Value& v) {
    Vec3 p = ToVec3(v);
    if (o.HasRect()) o.SetAnchoredPosition(p);
    else o.SetLocalPosition(p);
}
void SetColor(SceneObject& o, const Value& v) {
    for (auto* drawable : o.GetAll<Drawable>()) drawable->color = Conversion<Color>::Get(v);
}

// Tracks keep pointers to these entries, so the table must live as long as the controllers. The
// type decides how the text of a key is read, and `write` gets values read with that type.
const Controller::Property kProperties[] = {
    {"at", &ValueTypeOf<Vec3>(), &SetPlace},
    {"turn", &ValueTypeOf<Vec3>(), [](SceneObject& o, const Value& v) { o.SetLocalAngles(ToVec3(v)); }},
    {"scale", &ValueTypeOf<Vec3>(), [](SceneObject& o, const Value& v) { o.SetLocalScale(ToVec3(v)); }},
    {"size", &ValueTypeOf<Vec2>(), [](SceneObject& o, const Value& v) { o.SetSize(ToVec3(v)); }},
    {"active", &ValueTypeOf<bool>(), [](SceneObject& o, const Value& v) { o.SetActive(ToBool(v)); }},
    {"color", &ValueTypeOf<Color>(), &SetColor},
    {"alpha", &ValueTypeOf<float>(), [](SceneObject& o, const Value& v) { SetAlpha(&o, float(ToDouble(v))); }},
};

// One number stands for an angle about z, or for the same scale on all axes.
std::string Completed(std::string_view property, std::string text) {
    if (text.find(' ') != text.npos) return text;
    if (property == "turn") return "0 0 " + text;
    return property == "scale" ? text + " " + text + " " + text : text;
}

// Serves for a single `Read`. It refers to the controller and the text without owning them, so
// both must outlive it.
class Reader {
public:
    Reader(Controller& result, std::string_view xml, std::string file) : controller(result), xml(xml), file(std::move(file)) {}

    void Read() {
        pugi::xml_document document;
        auto parsed = document.load_buffer(xml.data(), xml.size());
        if (!parsed) Fail(parsed.offset, parsed.description());
        auto root = document.child("Motion");
        if (!root) Fail(0, "the root must be <Motion>");
        // The last of several parameters with the same name wins, whereas `FindClip` and
        // `FindState` return the first match.
        for (auto e : root.children("Parameter")) controller.parameters[e.attribute("name").value()] = ReadParameter(e);
        for (auto e : root.children("Clip")) Tolerant(e, [&] { controller.clips.push_back(ReadClip(e)); });
        for (auto e : root.children("State")) Tolerant(e, [&] { controller.states.push_back(ReadState(e)); });
        PutFirst(root.attribute("start").value());
    }

private:
    size_t Line(ptrdiff_t offset) const {
        auto before = xml.substr(0, size_t(std::max<ptrdiff_t>(offset, 0)));
        return 1 + size_t(std::count(before.begin(), before.end(), '\n'));
    }
    [[noreturn]] void Fail(ptrdiff_t offset, const std::string& why) const {
        throw std::runtime_error("line " + std::to_string(Line(offset)) + ": " + why);
    }
    // An error in one element is logged, and the rest is still read.
    template <class F> void Tolerant(pugi::xml_node e, F read) {
        // Calls can be nested, and the innermost one catches. A bad key therefore costs its track
        // but not the clip, while a bad condition costs the whole state, since transitions are
        // read without a guard of their own.
        try {
            read();
        } catch (const std::exception& error) {
            LogError(file + ":" + std::to_string(Line(e.offset_debug())) + ": " + error.what());
        }
    }

    static Controller::Parameter ReadParameter(pugi::xml_node e) {
        std::string_view value = e.attribute("value").value();
        // A trigger starts at 0. `true` becomes 1, and `false` becomes 0 because pugixml reads
        // text that is no number as 0.
        if (value == "trigger") return {0, true};
        return {value == "true" ? 1 : e.attribute("value").as_double(), false};
    }

    Controller::Clip ReadClip(pugi::xml_node e) {
        Controller::Clip clip{e.attribute("name").value(), e.attribute("length").as_float(), e.attribute("loop").as_bool(), {}, {}};
        for (auto t : e.children("Track")) Tolerant(t, [&] { clip.tracks.push_back(ReadTrack(t)); });
        for (auto c : e.children("Call")) {
            auto argument = c.attribute("argument");
            clip.calls.push_back({c.attribute("time").as_float(), c.attribute("method").value(), argument ? Value(argument.value()) : Value()});
        }
        // Without a `length` the clip lasts until its latest key: tracks that end at 0.5 and 0.8
        // give 0.8. `back()` is that key because `ReadTrack` sorts the keys and refuses a track
        // without any.
        for (auto& track : clip.tracks)
            if (!e.attribute("length")) clip.length = std::max(clip.length, track.keys.back().time);
        return clip;
    }

    Controller::Track ReadTrack(pugi::xml_node e) {
        Controller::Track track;
        track.path = e.attribute("of").value();
        std::string set = e.attribute("set").value();
        // This must come before the keys, whose text is read according to the type of the target.
        auto* type = FindTarget(track, set);
        auto ease = Conversion<Ease>::Get(e.attribute("ease").as_string("Linear"));
        for (auto k : e.children("Key")) {
            auto own = k.attribute("ease");
            Value value = values.Read(*type, Completed(set, k.attribute("value").value()));
            track.keys.push_back({k.attribute("time").as_float(), std::move(value), own ? Conversion<Ease>::Get(own.value()) : ease});
        }
        if (track.keys.empty()) throw std::runtime_error("a track needs keys");
        // Keys with the same time keep their order in the file, so two of them make a jump: `At`
        // arrives at the first and goes on from the second.
        std::stable_sort(track.keys.begin(), track.keys.end(), [](auto& a, auto& b) { return a.time < b.time; });
        return track;
    }

    // Fills in either `property`, or `component` and `field`, and the player relies on this to
    // know what it writes to. `Image.sprite` is split at its last dot into the class `Image` and
    // the field `sprite`; a name without a dot is looked up in `kProperties`.
    static const ValueType* FindTarget(Controller::Track& track, const std::string& set) {
        auto dot = set.rfind('.');
        if (dot == set.npos) {
            for (auto& property : kProperties) {
                if (property.name != set) continue;
                track.property = &property;
                return property.type;
            }
            throw std::runtime_error("objects have no '" + set + "'");
        }
        track.component = FindType(set.substr(0, dot));
        if (!track.component) throw std::runtime_error("no class " + set.substr(0, dot));
        track.field = track.component->FindField(set.substr(dot + 1));
        if (!track.field) throw std::runtime_error("no field " + set);
        return track.field->type;
    }

    Controller::State ReadState(pugi::xml_node e) {
        Controller::State state;
        state.name = e.attribute("name").value();
        state.speed = e.attribute("speed").as_float(1);
        // Without a `clip` attribute the state plays the clip that shares its name, or nothing if
        // there is none. A clip that is named but missing is a mistake and costs the state.
        std::string clip = e.attribute("clip").as_string(state.name.c_str());
        state.clip = controller.FindClip(clip);
        if (!state.clip && e.attribute("clip")) throw std::runtime_error("no clip " + clip);
        for (auto child : e.children()) {
            // The name of any other child is taken as the class of a behaviour.
            if (std::string_view(child.name()) == "Then") state.transitions.push_back(ReadTransition(child));
            else Tolerant(child, [&] { state.behaviours.push_back(ReadBehaviour(child)); });
        }
        return state;
    }

    static Controller::Transition ReadTransition(pugi::xml_node e) {
        Controller::Transition transition{e.attribute("state").value(), {}, 0};
        for (auto& part : Split(e.attribute("when").value(), ","))
            if (auto text = Trim(part); !text.empty()) transition.when.push_back(ReadCondition(text));
        // 1 is the end of the clip and 0 its start, so a transition without conditions waits for
        // the end and one with conditions can be followed at once.
        transition.after = e.attribute("after").as_float(transition.when.empty() ? 1 : 0);
        return transition;
    }
    // The text must not be empty. Plain names become comparisons with 0: `playing` is stored as
    // "not equal to 0", `!playing` as "equal to 0", and `count > 2` as `count`, '>' and 2.
    static Controller::Condition ReadCondition(std::string_view text) {
        if (text[0] == '!') return {std::string(Trim(text.substr(1))), '=', 0};
        auto sign = text.find_first_of("=<>");
        if (sign == text.npos) return {std::string(text), '!', 0};
        double value = 0;
        if (!ParseNumber(Trim(text.substr(sign + 1)), value)) throw std::runtime_error("not a number: " + std::string(text));
        return {std::string(Trim(text.substr(0, sign))), text[sign], value};
    }

    Shared<StateBehaviour> ReadBehaviour(pugi::xml_node e) const {
        auto* type = FindType(e.name());
        if (!type || !type->Is(typeid(StateBehaviour)) || !type->create)
            throw std::runtime_error(std::string("not a state behaviour: ") + e.name());
        Shared<Object> made = type->create(*type);
        for (auto a : e.attributes()) {
            auto* field = type->FindField(a.name());
            if (!field) throw std::runtime_error(std::string("no field ") + e.name() + "." + a.name());
            field->Write(made.Peek(), values.Read(*field->type, a.value()));
        }
        // The cast relies on the type check above. The result is built while `made` still holds
        // the object.
        return static_cast<StateBehaviour*>(made.Peek());
    }

    void PutFirst(std::string_view name) {
        auto& states = controller.states;
        auto first = std::find_if(states.begin(), states.end(), [&](auto& s) { return s.name == name; });
        // Moves the start state to the front and keeps the order of the others: A B C with start C
        // becomes C A B. This has to happen before anything points to a state.
        if (first != states.end()) std::rotate(states.begin(), first, first + 1);
    }

    Controller& controller;
    std::string_view xml;
    std::string file;
    AssetFinder find = &LoadAsset;
    std::vector<SceneObject*> noRoots;
    // Members are initialised in the order of their declaration, so `find` and `noRoots` must stay
    // above this one.
    ValueReader values{find, nullptr, noRoots};
};

AssetKind controllers(typeid(KeyframeController), {"motion"}, [](const AssetFile& file) -> Shared<Asset> {
    return KeyframeController::Parse(file.bytes, file.path);
});

// Both values must hold a `T`, since the pointers aren't checked here; `Blend` makes sure of that
// first.
template <class T> Value Mixed(const Value& a, const Value& b, float t) { return Lerp(*a.As<T>(), *b.As<T>(), t); }

// Values that can't be blended stay at the last key until the next one. All keys of a track have the same type.
Value Blend(const Value& a, const Value& b, float t) {
    if (a.index() != b.index()) return a;
    if (a.As<double>()) return Value(Lerp(*a.As<double>(), *b.As<double>(), t));
    // Whole numbers are blended as fractions and then rounded: halfway from 1 to 4 is 2.5, which
    // gives 3.
    if (a.As<int64_t>()) return Value(std::llround(Lerp(double(*a.As<int64_t>()), double(*b.As<int64_t>()), t)));
    if (a.As<Vec2>()) return Mixed<Vec2>(a, b, t);
    if (a.As<Vec3>()) return Mixed<Vec3>(a, b, t);
    return a.As<Color>() ? Mixed<Color>(a, b, t) : a;
}

}  // namespace

Shared<KeyframeController> KeyframeController::Parse(std::string_view xml, std::string file) {
    auto controller = Make<KeyframeController>();
    Reader(*controller, xml, std::move(file)).Read();
    return controller;
}

// Needs at least one key. Before the first key its value holds, and after the last key that one's.
// In between, `last.time <= time < next->time`, so the division is never by zero. With QuadOut
// from 300 at 0 to 0 at 0.5, time 0.125 is a quarter of the way in time, eased to 0.4375, which
// gives 168.75.
Value KeyframeController::Track::At(float time) const {
    auto next = std::find_if(keys.begin(), keys.end(), [&](auto& k) { return k.time > time; });
    if (next == keys.begin()) return next->value;
    if (next == keys.end()) return keys.back().value;
    auto& last = next[-1];
    return Blend(last.value, next->value, Eased(next->ease, (time - last.time) / (next->time - last.time)));
}

// The pointer leads into `states` and is valid only while that list stays as it is; null means
// that there is no such state.
const KeyframeController::State* KeyframeController::FindState(std::string_view name) const {
    auto found = std::find_if(states.begin(), states.end(), [&](auto& s) { return s.name == name; });
    return found == states.end() ? nullptr : &*found;
}
const KeyframeController::Clip* KeyframeController::FindClip(std::string_view name) const {
    auto found = std::find_if(clips.begin(), clips.end(), [&](auto& c) { return c.name == name; });
    return found == clips.end() ? nullptr : &*found;
}

}  // namespace engine
