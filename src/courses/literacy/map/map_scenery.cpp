/*
 * Builds the scenery of a page from hidden originals and keeps it in step with the scrolling road.
 * Show clears the layers, lays out rows of copies and spreads the props; after that, each late
 * frame shifts the layers by the road's position. The props hang on the road's content, so they
 * scroll without being moved here.
 */
#include "courses/literacy/map/map_scenery.h"

#include "ui/places/place.h"

SC_RECORD(MapPage, tint, village, props)
SC_CLASS(MapScenery, Component, road, pieces, props, pages)
SC_ORDER(MapScenery, 10)  // after the road has scrolled

namespace {

constexpr float kVillageSpeed = 0.75f;  // relative to the road
constexpr float kVillageStep = 290, kRoadPiece = 1756, kBeyondEdge = 900;
constexpr float kFirstProp = 680, kHorizon = 226;

}  // namespace

void MapScenery::Show(int page) {
    auto& row = pages.at(size_t(page));
    float length = road->content->Size().x;
    for (auto* layer : {"Middle", "Near", "Lights"})
        for (auto* old : object->Need(layer)->Children()) Destroy(old);
    // This layer travels only three quarters of the road's way, so a row of three quarters of the
    // length is enough.
    Line("Middle", row.village, kVillageStep, length * kVillageSpeed);
    Line("Near", "road", kRoadPiece, length);
    auto* behindLevels = road->content->NewChild("PropsOfPage");
    behindLevels->Stretch();
    float x = kFirstProp;
    for (auto& name : Split(row.props, " ")) {
        auto* copy = Clone(props->Need(name), behindLevels);
        copy->SetAnchoredPosition({x, kHorizon});
        copy->name = name;
        // With a length of 14680 and four props, the step is 3500: they stand at 680, 4180, 7680
        // and 11180.
        x += (length - kFirstProp) / float(Split(row.props, " ").size());
    }
    Need<Place>()->SetTint(row.tint);
    shownAt = -1;
}

// Repeats the named pieces from before the start of the road to beyond its end.
void MapScenery::Line(const std::string& layer, const std::string& names, float step, float length) {
    auto row = Split(names, " ");
    size_t next = 0;
    // The names take turns: "house wall pine" gives a house at -900, a wall at -610, a pine at
    // -320 and a house at -30. The original's own offset is added, so each piece keeps its height.
    for (float x = -kBeyondEdge; x < length + kBeyondEdge; x += step) {
        auto* piece = Clone(pieces->Need(row[next++ % row.size()]), object->Need(layer));
        piece->SetAnchoredPosition(piece->AnchoredPosition() + Vec2{x, 0});
    }
}

void MapScenery::OnLateFrame() {
    float x = -road->content->AnchoredPosition().x;
    if (x == shownAt) return;
    shownAt = x;
    auto move = [&](const char* layer, float part) {
        auto* moved = object->Need(layer);
        // At a scroll of 400 the village is at -300 and the near layer at -400; the height stays
        // as it was.
        moved->SetAnchoredPosition({-x * part, moved->AnchoredPosition().y});
    };
    move("Middle", kVillageSpeed);
    move("Near", 1);
}
