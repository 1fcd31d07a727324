#pragma once
#include "engine/prelude.h"

// Gives each child as much room as the parent has, one beside the other: the pages of a strip.
class SideBySide : public Component {
public:
    bool NeedsRect() const override { return true; }
    void OnWake() override { Arrange(); }
    void Arrange();  // again after pages came or went
};
