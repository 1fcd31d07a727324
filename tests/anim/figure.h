#pragma once
#include "../engine/play.h"
#include "engine/skeleton/armature_view.h"

// An armature without pictures whose animations last as long as their names say, in tenths of a second.
inline ArmatureView* NewFigure(SceneObject* object, const std::vector<int>& animations) {
    std::string list;
    for (int tenths : animations)
        list += fmt::format(R"({}{{"name": "{}", "length": {}}})", list.empty() ? "" : ", ", tenths, tenths / 10.0);
    auto data = SkeletonData::Parse(R"({"name": "figure", "armature": [{"name": "figure", "bone": [{"name": "b"}], "slot": [],
        "animation": [)" + list + "]}]}");
    auto* figure = object->Add<ArmatureView>();
    figure->Build(data, Atlas::FromJson(R"({"name": "figure", "SubTexture": []})", Make<Texture>(4, 4)));
    return figure;
}
