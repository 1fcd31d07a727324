#pragma once
#include "courses/math/map/math_level_item.h"
#include "engine/ui/scroll_view.h"

// The look of a planet.
struct PlanetLook {
    Shared<Sprite> sprite;
    Color color;
};

// The levels on the maths map, from left to right along a wavy line. It opens at the level that the child has just played, or
// at its next one. On the first visit, a finger points to the first planet.
class MathLevelListUI : public Component {
public:
    Ref<ScrollView> scrollRect;
    Ref<SceneObject> scrollContent;
    Ref<AudioSource> audioDub;
    std::vector<PlanetLook> planets;  // used in turn

    int locationId = 0;  // the level to show in the middle; 0: the start of the map

    static float GetItemPositionY(int index);
    void LoadGuide();

    void OnWake() override;

private:
    SC_PRIVATE;
    Task<> RquestList();
    void BindingList();
    Task<> LocationStar();
    Task<> PointAtFirst();
    void RequestResComplete();
    std::vector<MathLevelItem*> Items() const;
};
