#pragma once
#include "courses/literacy/writing/item_replace.h"
#include "courses/literacy/writing/stroke_items.h"

namespace CCWrite {

// Places items along the strokes of the scene's character, whichever it is. In free tracing, the child collects them with the
// pen. In guided tracing, a string of beads shows each stroke before the child writes it.
class ItemsOnStrokes : public Component {
public:
    Shared<Sprite> thing;
    float spacing = 0.9f;  // approximate, in world units

    void OnStart() override;

private:
    SC_PRIVATE;
    std::vector<Vec2> PlacesOn(int stroke) const;
    void LayOut(ItemManager& manager);
    void StringBeads(LineStep& line);

    int strokes = 0;
};

}  // namespace CCWrite
