/*
 * Reads skeletons from JSON and gives the values of their timelines at a moment. Parse reads the
 * armatures in order; within one, bones come before slots and slots before animations, since the
 * later ones refer to the earlier by name and are stored with an index. Places and turns are
 * changed here from the drawing's downward y to an upward one, so code that plays them doesn't
 * convert them again.
 */
#include "engine/skeleton/skeleton_data.h"

#include "engine/io/json.h"
#include "engine/scene/resources.h"

SC_CLASS(engine::SkeletonData, engine::Asset, scale)

namespace engine {
namespace {

using Data = SkeletonData;

AssetKind skeletons(typeid(SkeletonData), {"json"}, [](const AssetFile& file) -> Shared<Asset> { return SkeletonData::Parse(file.bytes); });

template <class T> T Read(const Json& json, T missing) { return json.IsMissing() ? missing : json.To<T>(); }
Vec2 ReadPoint(const Json& json) { return json.IsList() ? Vec2(json[0].To<float>(), json[1].To<float>()) : Vec2(); }

// Throws for an unknown name. Called on a list that is still being filled, it finds just the
// earlier entries, which is why a parent's index is lower than its child's.
template <class List> int IndexOf(const List& list, const std::string& name, const char* kind) {
    for (size_t i = 0; i < list.size(); ++i)
        if (list[i].name == name) return int(i);
    throw std::runtime_error(std::string("no ") + kind + " '" + name + "'");
}

// Adds the place to the message of an error inside.
template <class F> void Within(const std::string& place, F read) {
    // Nested calls add up to a path, such as "armature vom: animation idle: body.turn: ...".
    try {
        read();
    } catch (const std::exception& e) {
        throw std::runtime_error(place + ": " + e.what());
    }
}
template <class F> void ForEach(const Json& list, const char* kind, F read) {
    for (size_t i = 0; i < list.Count(); ++i) {
        // An entry without a name is called by its index, so the third one is "2".
        auto name = Read(list[i]["name"], std::to_string(i));
        Within(std::string(kind) + " " + name, [&] { read(list[i], name); });
    }
}

template <class F> void ForEachMember(const Json& json, F read) {
    for (size_t i = 0; i < json.Count(); ++i) read(json.MemberName(i), json[i]);
}

struct ChannelName {
    const char* name;
    Data::Channel channel;
    size_t numbers;
};
constexpr ChannelName kOfBones[] = {{"move", Data::Channel::Move, 2}, {"turn", Data::Channel::Turn, 1}, {"scale", Data::Channel::Scale, 2}};
constexpr ChannelName kOfSlots[] = {{"color", Data::Channel::Color, 1}, {"alpha", Data::Channel::Alpha, 1}, {"show", Data::Channel::Show, 1}};

std::array<float, 3> ReadColor(const std::string& text) {
    Color c;
    if (text.size() != 7 || !ParseColor(text, c)) throw std::runtime_error("a colour must be #rrggbb: " + text);
    return {c.r, c.g, c.b};
}

Data::Key ReadKey(const Json& json, const ChannelName& channel, Ease ease) {
    Data::Key key{json[0].To<float>(), {}, ease};
    size_t count = json.Count() - 1;
    // A text at the end is the key's own ease. A colour is a text itself, so colour keys keep the
    // ease of the animation.
    if (count > 0 && channel.channel != Data::Channel::Color && json[count].GetKind() == Json::Kind::Text)
        key.ease = json[count--].To<Ease>();
    // One number scales both axes: [0.5, 2] gives 2 and 2.
    if (count == 1 && channel.channel == Data::Channel::Scale) {
        key.value = {json[1].To<float>(), json[1].To<float>(), 0};
    } else if (channel.channel == Data::Channel::Color) {
        key.value = ReadColor(json[1].To<std::string>());
    } else {
        if (count != channel.numbers) throw std::runtime_error("a key must be [time, value, ease]");
        for (size_t i = 0; i < count; ++i) key.value[i] = json[i + 1].To<float>();
    }
    // The bounds keep the later conversion to int in range; a negative number shows nothing.
    if (channel.channel == Data::Channel::Show) key.value[0] = std::clamp(key.value[0], -1.f, 1000.f);
    // With y upwards, the key [0, 5, 10] moves by (5, -10), and turns change their sign too.
    if (channel.channel == Data::Channel::Move) key.value[1] = -key.value[1];
    if (channel.channel == Data::Channel::Turn) key.value[0] = -key.value[0];
    return key;
}

template <size_t N, class List>
void ReadTimelines(const Json& json, const ChannelName (&channels)[N], const List& targets, const char* kind, Ease ease, Data::Animation& animation) {
    for (size_t i = 0; i < json.Count(); ++i) {
        auto& name = json.MemberName(i);
        int target = IndexOf(targets, name, kind);
        auto lines = json[name];
        for (auto& channel : channels) {
            auto keys = lines[channel.name];
            // An empty timeline is left out, because keys.back() below and At need at least one
            // key.
            if (keys.Count() == 0) continue;
            Data::Timeline timeline{channel.channel, target, {}};
            Within(name + "." + channel.name, [&] {
                for (size_t k = 0; k < keys.Count(); ++k) timeline.keys.push_back(ReadKey(keys[k], channel, ease));
            });
            // Keys at the same time keep their order, so At goes towards the first of them and
            // jumps to the last when that time is reached.
            std::stable_sort(timeline.keys.begin(), timeline.keys.end(), [](auto& a, auto& b) { return a.time < b.time; });
            animation.length = std::max(animation.length, timeline.keys.back().time);
            animation.timelines.push_back(std::move(timeline));
        }
    }
}

Data::Armature ReadArmature(const Json& json, const std::string& name, const std::vector<Data::Armature>& earlier) {
    if (!json["like"].IsMissing()) {
        // Takes over everything from the earlier armature; of this entry, only the name and the
        // displays count.
        auto copy = earlier[size_t(IndexOf(earlier, json["like"].To<std::string>(), "earlier armature"))];
        copy.name = name;
        ForEachMember(json["display"], [&](const std::string& slot, const Json& displays) {
            copy.slots[size_t(IndexOf(copy.slots, slot, "slot"))].displays = displays.To<std::vector<std::string>>();
        });
        return copy;
    }
    Data::Armature armature{name, ReadPoint(json["origin"]), {}, {}, {}};
    // For origin (100, 200), the point (120, 150) becomes (20, 50). Joints are stored from the
    // origin, not from the parent.
    auto place = [&](Vec2 p) { return Vec2(p.x - armature.origin.x, armature.origin.y - p.y); };
    ForEach(json["bone"], "bone", [&](const Json& e, const std::string& bone) {
        int parent = e["parent"].IsMissing() ? -1 : IndexOf(armature.bones, e["parent"].To<std::string>(), "earlier bone");
        armature.bones.push_back({bone, parent, place(ReadPoint(e["at"]))});
    });
    ForEach(json["slot"], "slot", [&](const Json& e, const std::string& slot) {
        // Without `bone` a slot hangs on the bone of its own name. An empty `display` list stays
        // empty, for pictures that are set later.
        int bone = IndexOf(armature.bones, Read(e["bone"], slot), "bone");
        armature.slots.push_back({slot, bone, Read(e["display"], std::vector<std::string>{slot}), Read(e["show"], 0)});
    });
    ForEach(json["animation"], "animation", [&](const Json& e, const std::string& animation) {
        if (!e["same"].IsMissing()) {
            auto copy = armature.animations.at(IndexOf(armature.animations, e["same"].To<std::string>(), "earlier animation"));
            copy.name = animation;
            armature.animations.push_back(std::move(copy));
            return;
        }
        Data::Animation a{animation, 0, Read(e["playTimes"], 1), {}};
        Ease ease = Read(e["ease"], Ease::CubicInOut);
        ReadTimelines(e["bone"], kOfBones, armature.bones, "bone", ease, a);
        ReadTimelines(e["slot"], kOfSlots, armature.slots, "slot", ease, a);
        // Comes after the timelines, whose last key is the default length. With keys up to 1.2 and
        // a length of 2, the last values hold for 0.8 seconds.
        a.length = std::clamp(Read(e["length"], a.length), 0.f, 3600.f);
        armature.animations.push_back(std::move(a));
    });
    return armature;
}

}  // namespace

Shared<SkeletonData> SkeletonData::Parse(std::string_view text) {
    auto json = Json::Parse(text);
    if (!json) throw std::runtime_error(json.Error().details);
    auto data = Make<SkeletonData>();
    data->name = Read(json->operator[]("name"), std::string());
    // ReadArmature returns a finished value before the list grows, so its reference to the earlier
    // armatures stays valid while it reads.
    ForEach((*json)["armature"], "armature", [&](const Json& e, const std::string& name) { data->armatures.push_back(ReadArmature(e, name, data->armatures)); });
    if (data->armatures.empty()) throw std::runtime_error("a skeleton needs the list armature");
    return data;
}

const SkeletonData::Armature* SkeletonData::Find(std::string_view wanted) const {
    // An empty name gives the first armature; the search for an animation has no such default.
    for (auto& armature : armatures)
        if (wanted.empty() || armature.name == wanted) return &armature;
    return nullptr;
}
const SkeletonData::Animation* SkeletonData::Armature::Find(std::string_view wanted) const {
    for (auto& animation : animations)
        if (animation.name == wanted) return &animation;
    return nullptr;
}

std::array<float, 3> SkeletonData::Timeline::At(float time) const {
    // Before the first key its value holds, after the last key that one's. Show doesn't blend: it
    // keeps a picture until the next key.
    auto next = std::find_if(keys.begin(), keys.end(), [&](auto& k) { return k.time > time; });
    if (next == keys.begin()) return next->value;
    auto& last = next[-1];
    if (next == keys.end() || channel == Channel::Show) return last.value;
    // The ease belongs to the key being approached. With keys at 1 and 3, time 2 gives 0.5 before
    // easing; the divisor is above 0, since `next` is later than `time` and `last` isn't.
    float share = Eased(next->ease, (time - last.time) / (next->time - last.time));
    std::array<float, 3> value;
    for (size_t i = 0; i < 3; ++i) value[i] = Lerp(last.value[i], next->value[i], share);
    return value;
}

}  // namespace engine
