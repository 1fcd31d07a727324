#pragma once
#include <functional>

// Answers the question of the open test, for the story steps `solve right` and `solve wrong`. Each kind of test brings its own:
//   static Solver maths([](bool rightly) { … });
struct Solver {
    // Answers as a child would. False when no test of this kind is asking anything now.
    using Play = std::function<bool(bool rightly)>;
    explicit Solver(Play play);
};
