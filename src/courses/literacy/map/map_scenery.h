#pragma once
#include "engine/prelude.h"
#include "engine/ui/scroll_view.h"

// How a page of the map differs from the others.
struct MapPage {
    std::string tint;     // the light: "morning", "noon", "evening" or "night"
    std::string village;  // pieces along the road, from left to right, repeated: "house wall pine"
    std::string props;    // props that react to taps, spread evenly along the page
};

// The village along the road. It fills the layers of a place with houses, lamps and props, as the page's row says. They move
// with the map, the distant ones more slowly.
class MapScenery : public Component {
public:
    Ref<ScrollView> road;
    Ref<SceneObject> pieces, props;  // the originals of all pieces and props, hidden
    std::vector<MapPage> pages;

    void Show(int page);
    void OnLateFrame() override;

private:
    SC_PRIVATE;
    void Line(const std::string& layer, const std::string& names, float step, float length);
    float shownAt = -1;  // the scroll position that the layers match
};
