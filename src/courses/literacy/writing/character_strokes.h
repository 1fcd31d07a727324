#pragma once
#include "courses/literacy/writing/stroke_data.h"

namespace CCWrite {

// Where the finger may be while it writes a stroke: the band around its path.
class StrokeBand : public PolygonCollider {
public:
    static constexpr float kReach = 0.5f;  // to each side
    bool Contains(Vec2 world) const override;
};

// All that a scene has to say of its character. When it wakes, it fills the lists beside it and tells the finger guide.
class CharacterStrokes : public Component {
public:
    std::string paths;                      // "x,y x,y …" in world units, a "|" between two strokes
    std::vector<Shared<Sprite>> pictures;   // by stroke, white, as large as the canvas

    void OnWake() override;
    void OnStart() override;

private:
    void AddStroke(int number, std::vector<Vec3> nodes);
    Task<> LoadVoices();  // a child hears the first one while the others are spoken
};

}  // namespace CCWrite
