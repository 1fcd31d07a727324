#pragma once
#include "engine/prelude.h"
#include "engine/ui/scroll_view.h"

// What makes a page of the map look different from the others.
struct MapPage {
    std::string tint;     // a light of the place
    std::string village;  // pieces along the road, from left to right, again and again: "house wall pine"
    std::string props;    // what answers a tap, evenly along the page
};

// The village along the road. It sits on a place, and fills its layers with houses, lamps and props as the page's row says;
// they pass as the map scrolls, what is farther away more slowly.
class MapScenery : public Component {
public:
    Ref<ScrollView> road;
    Ref<SceneObject> pieces, props;  // one of each, hidden
    std::vector<MapPage> pages;

    void Show(int page);
    void OnLateFrame() override;

private:
    SC_PRIVATE;
    void Line(const std::string& layer, const std::string& names, float step, float length);
    float shownAt = -1;  // how far the road has scrolled
};
