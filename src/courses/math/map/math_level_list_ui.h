#pragma once
#include "courses/math/map/math_level_item.h"
#include "engine/ui/scroll_view.h"

// What one planet looks like.
struct PlanetLook {
    Shared<Sprite> sprite;
    Color color;
};

// The levels on the maths map, left to right on a wavy line. It opens where the child is: at the level that it has just
// played, or the one that is next. On the first visit a finger shows the first planet.
class MathLevelListUI : public Component {
public:
    Ref<ScrollView> scrollRect;
    Ref<SceneObject> scrollContent;
    Ref<AudioSource> audioDub;
    std::vector<PlanetLook> planets;  // they take turns

    int locationId = 0;  // the level that shows in the middle; 0: the map begins at its start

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
