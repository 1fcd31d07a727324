#include "courses/letters/letter_picture.h"

#include "courses/letters/letter_strokes.h"
#include "engine/gfx/svg.h"
#include "engine/scene/resources.h"

namespace {

constexpr float kHeightOfX = 64, kLine = 15, kMargin = 12;  // in pixels
constexpr float kTop = 2, kBottom = -1;                      // in heights of an x
constexpr Color kInk = Color::Hex(0x34315A);

AssetProvider pictures(typeid(Sprite), [](std::string_view path) -> Shared<Asset> {
    constexpr std::string_view kPrefix = "letter_";
    auto name = path.substr(path.rfind('/') + 1);
    return name.starts_with(kPrefix) ? PictureOfLetters(name.substr(kPrefix.size()), kInk) : nullptr;
});

}  // namespace

Shared<Sprite> PictureOfLetters(std::string_view text, Color color) {
    if (!HasLetterStrokes(text)) return nullptr;
    auto strokes = StrokesOfLetters(text, 0.05f);
    auto bounds = BoundsOf(strokes);
    int width = int(std::ceil(bounds.width * kHeightOfX + 2 * kMargin)), height = int((kTop - kBottom) * kHeightOfX + 2 * kMargin);
    return Make<Sprite>(PaintTexture(width, height, [&](cairo_t* sheet) {
        cairo_set_source_rgb(sheet, color.r, color.g, color.b);
        cairo_set_line_width(sheet, kLine);
        cairo_set_line_cap(sheet, CAIRO_LINE_CAP_ROUND);
        cairo_set_line_join(sheet, CAIRO_LINE_JOIN_ROUND);
        for (auto& stroke : strokes) {
            cairo_new_sub_path(sheet);
            for (auto& point : stroke)
                cairo_line_to(sheet, kMargin + (point.x - bounds.x) * kHeightOfX, kMargin + (kTop - point.y) * kHeightOfX);
        }
        cairo_stroke(sheet);
    }));
}
