#pragma once
#include "engine/ui/image.h"

// An area whose colour runs from its upper edge to its lower one.
class Gradient : public MeshImage {
public:
    Color top, low;

    void Draw(Painter&) override;

protected:
    void Build(Mesh& mesh) override;

private:
    Color builtTop, builtLow;
};
