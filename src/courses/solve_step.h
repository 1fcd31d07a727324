#pragma once
#include <functional>

// What the story step `solve right` or `solve wrong` plays: the question of whichever test is open. Each kind of test brings its own:
//   static Solver maths([](bool rightly) { … });
struct Solver {
    // Does what a child would do. False when no such test asks anything now.
    using Play = std::function<bool(bool rightly)>;
    explicit Solver(Play play);
};
