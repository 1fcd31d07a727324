#pragma once
#include <vector>

#include "engine/base/math.h"

namespace engine {

// A smooth line through its nodes (Catmull-Rom). It is closed when the last node is the first one.
class Curve {
public:
    explicit Curve(std::vector<Vec3> nodes);

    // The point at a part of the way, 0 to 1, where each section between two nodes counts the same.
    Vec3 At(float part) const;
    // `perNode` points for each node; the very first one, at part 0, isn't among them.
    std::vector<Vec3> Sample(int perNode = 20) const;

    float Length() const { return lengths.back(); }
    // The point at a part of the length: with even steps the movement is even too.
    Vec3 AtLength(float part) const;

private:
    std::vector<Vec3> controls;   // the nodes, with one more at each end
    std::vector<float> lengths;   // from the start to evenly spaced parts of the way
};

}  // namespace engine
