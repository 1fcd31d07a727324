#include "engine/prelude.h"

// Gives each child as much room as the parent has, one beside the other: the pages of a strip.
class SideBySide : public Component {
public:
    bool NeedsRect() const override { return true; }
    void OnWake() override {
        auto pages = object->Children();
        float count = float(pages.size());
        object->SetAnchors({0, 0}, {count, 1});
        for (size_t i = 0; i < pages.size(); ++i) pages[i]->SetAnchors({float(i) / count, 0}, {float(i + 1) / count, 1});
    }
};
SC_CLASS(SideBySide, Component)
