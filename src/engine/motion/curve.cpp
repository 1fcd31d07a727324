/*
 * Lays a smooth Catmull-Rom curve through the nodes. The constructor adds a control point at both
 * ends and measures the curve in small straight steps; `AtLength` uses that table to turn a share
 * of the length into the parameter of `At`.
 */
#include "engine/motion/curve.h"

namespace engine {
namespace {
constexpr int kStepsPerSection = 20;  // for measuring lengths
}

Curve::Curve(std::vector<Vec3> nodes) {
    if (nodes.empty()) nodes.push_back({});
    if (nodes.size() == 1) nodes.push_back(nodes.front());
    size_t n = nodes.size();
    bool closed = n > 2 && nodes.front() == nodes.back();
    controls.reserve(n + 2);
    // A closed curve borrows the neighbour across the seam, an open one mirrors the second node:
    // nodes 0 and 10 get the ends -10 and 20.
    controls.push_back(closed ? nodes[n - 2] : nodes[0] * 2 - nodes[1]);
    controls.insert(controls.end(), nodes.begin(), nodes.end());
    controls.push_back(closed ? nodes[1] : nodes[n - 1] * 2 - nodes[n - 2]);

    int steps = int(n - 1) * kStepsPerSection;
    Vec3 last = nodes.front();
    lengths.push_back(0);
    for (int i = 1; i <= steps; ++i) {
        Vec3 next = At(float(i) / float(steps));
        lengths.push_back(lengths.back() + Distance(last, next));
        last = next;
    }
}

Vec3 Curve::At(float part) const {
    int sections = int(controls.size()) - 3;
    float position = Clamp01(part) * float(sections);
    // Keeps part 1 in the last section, with u = 1, instead of reading past the controls.
    int section = std::min(int(position), sections - 1);
    float u = position - float(section);
    Vec3 a = controls[size_t(section)], b = controls[size_t(section) + 1], c = controls[size_t(section) + 2],
         d = controls[size_t(section) + 3];
    return ((b * 3 - a - c * 3 + d) * (u * u * u) + (a * 2 - b * 5 + c * 4 - d) * (u * u) + (c - a) * u + b * 2) * 0.5f;
}

// Starts one step in, so the first node is left out.
std::vector<Vec3> Curve::Sample(int perNode) const {
    int count = perNode * (int(controls.size()) - 2);
    std::vector<Vec3> points;
    for (int i = 1; i <= count; ++i) points.push_back(At(float(i) / float(count)));
    return points;
}

Vec3 Curve::AtLength(float part) const {
    float wanted = Clamp01(part) * Length();
    auto above = std::lower_bound(lengths.begin(), lengths.end(), wanted);
    if (above == lengths.begin()) return At(0);
    float from = above[-1], to = *above;
    // With lengths 0, 2, 6 and 3 wanted, the step is 1 + 1/4 and the result At(0.625).
    float step = float(above - lengths.begin()) - 1 + (to > from ? (wanted - from) / (to - from) : 1);
    return At(step / float(lengths.size() - 1));
}

}  // namespace engine
