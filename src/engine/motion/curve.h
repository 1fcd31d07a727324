#pragma once
#include <vector>

#include "engine/base/math.h"

namespace engine {

// A smooth line through its nodes (Catmull-Rom). It is closed when the last node is the first one.
class Curve {
public:
    explicit Curve(std::vector<Vec3> nodes);

    // The point at `part` of the way, 0 to 1; each section between two nodes counts the same, however long it is.
    Vec3 At(float part) const;
    // `perNode` points for each node, without the very first one, at part 0.
    std::vector<Vec3> Sample(int perNode = 20) const;

    float Length() const { return lengths.back(); }
    // The point at `part` of the length: even steps give an even movement.
    Vec3 AtLength(float part) const;

private:
    std::vector<Vec3> controls;   // the nodes, with one more at each end
    std::vector<float> lengths;   // from the start to evenly spaced parts of the way
};

}  // namespace engine
