#pragma once
#include "courses/literacy/writing/item_replace.h"
#include "courses/literacy/writing/stroke_items.h"

namespace CCWrite {

// Lays things along the strokes of whatever character the scene has. In free tracing the child collects them with the pen;
// in guided tracing a string of beads shows each stroke first, and this leads from stroke to stroke.
class ItemsOnStrokes : public Component {
public:
    Shared<Sprite> thing;
    float spacing = 0.9f;  // world units, about

    void OnStart() override;

private:
    SC_PRIVATE;
    std::vector<Vec2> PlacesOn(int stroke) const;
    void LayOut(ItemManager& manager);
    void StringBeads(LineStep& line);

    int strokes = 0;
};

}  // namespace CCWrite
