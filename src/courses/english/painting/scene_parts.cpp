#include "courses/english/painting/scene_parts.h"

#include "base/data_converter.h"
#include "engine/input/input.h"
#include "engine/io/json.h"
#include "engine/motion/tween.h"
#include "engine/system/random.h"
#include "ui/tools/touch_util.h"

SC_CLASS(Draw::JsonStateHolder, Component, jsondata, index, GetState)
SC_CLASS(Draw::AutoHide, Component, GetAuto, SetAuto, hide_time, hide_cost_time, show_cost_time, AlwaysShow)
SC_CLASS(Draw::RandomMusic, Component, player, clips, PlayRandomMusic)

namespace Draw {

void JsonStateHolder::OnWake() {
    auto data = Json::Parse(jsondata);
    if (!data) return LogError(object->Path() + ": " + data.Error().details);
    auto state = (*data)["state"];
    if (DataConverter::ToInt((*data)["access_code"].Get(), 0) == 0) return;
    names.clear();
    for (size_t i = 0; i < state.Count(); ++i) names.push_back(state[i]["n"].To<std::string>());
}

void AutoHide::OnStart() {
    origin_pos = object->Position();
    isOn = isAuto;
}

void AutoHide::OnFrame() {
    constexpr Vec3 kAside{2.53f, 0, 0};
    if (!isOn) return;
    if (!hided) {
        current_time += Time::Delta();
        if (current_time < hide_time) return;
        hided = true;
        current_time = 0;
        Tween::MoveTo(object, origin_pos + kAside, hide_cost_time);
    } else if (Input::PointerWentDown()) {
        auto* tapped = TouchUtil::ObjectUnderPointer();
        if (tapped && tapped->name == object->name) {
            Show();
            hide_time = 5;
        }
    }
}

void AutoHide::Show() {
    hided = false;
    Tween::MoveTo(object, origin_pos, show_cost_time);
}
void AutoHide::AlwaysShow() {
    isOn = false;
    Show();
}

void RandomMusic::PlayRandomMusic() {
    if (!player || clips.empty()) return;
    player->loop = true;
    player->Play(clips[size_t(Random::Int(0, int(clips.size())))]);
}

}  // namespace Draw
