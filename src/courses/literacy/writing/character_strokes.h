#pragma once
#include "courses/literacy/writing/stroke_data.h"

namespace CCWrite {

// The area where the finger may be while it writes a stroke: a band around its path.
class StrokeBand : public PolygonCollider {
public:
    static constexpr float kReach = 0.5f;  // to each side
    bool Contains(Vec2 world) const override;
};

// Everything that a scene has to define for its character. On waking, it fills the other components' lists and sets up the finger guide.
class CharacterStrokes : public Component {
public:
    std::string paths;                      // "x,y x,y …" in world units; strokes are separated by "|"
    std::vector<Shared<Sprite>> pictures;   // one white picture per stroke, as large as the canvas

    void OnWake() override;
    void OnStart() override;

private:
    void AddStroke(int number, std::vector<Vec3> nodes);
    Task<> LoadVoices();  // one after another, so that the first is ready early
};

}  // namespace CCWrite
