#pragma once
#include "engine/ui/image.h"

namespace engine {

// The frame of buttons, cards and fields: round corners and an outline that stay the same at every size.
class RoundedBox : public MeshImage {
public:
    float radius = 32;  // -1: half the height
    float lineWidth = 4;
    Color lineColor = Color::Hex(0x34315A);
    float lip = 0;      // a darker lower edge that makes it look thick

    void Draw(Painter&) override;

protected:
    void Build(Mesh& mesh) override;
    Color MeshColor() const override { return tint.WithAlpha(tint.a * color.a); }

private:
    struct Look {
        float radius, lineWidth, lip;
        Color lineColor;
        bool operator==(const Look&) const = default;
    };
    Look now{}, built{};
};

}  // namespace engine
