#pragma once
#include "engine/prelude.h"

// Lays out its children side by side, each as large as the parent: the pages of a strip.
class SideBySide : public Component {
public:
    bool NeedsRect() const override { return true; }
    void OnWake() override { Arrange(); }
    void Arrange();  // call it again after pages came or went
};
