#include "courses/letters/letter_picture.h"

#include "courses/letters/letter_strokes.h"
#include "engine/gfx/svg.h"
#include "engine/scene/resources.h"

namespace {

constexpr float kHeightOfX = 64, kLine = 15, kMargin = 12;  // in pixels
constexpr float kTop = 2.1f, kBottom = -1.1f;  // in heights of an x, like the next two; the mark of an "ǘ" is the highest
// Smallest size of a picture that stands alone. A smaller one would be enlarged more than others.
constexpr float kLeastAlone = 1.6f;  // height, so that an "a" doesn't look much larger than a "b"
constexpr float kLeastOfTwo = 2;     // width of two letters or more, so that "zi" doesn't look larger than "un"
constexpr Color kInk = Color::Hex(0x34315A);

AssetProvider pictures(typeid(Sprite), [](std::string_view path) -> Shared<Asset> {
    auto name = path.substr(path.rfind('/') + 1);
    for (std::string_view prefix : {"letter_", "alone_"})
        if (name.starts_with(prefix)) return PictureOfLetters(name.substr(prefix.size()), kInk, prefix == "alone_");
    return nullptr;
});

}  // namespace

Shared<Sprite> PictureOfLetters(std::string_view text, Color color, bool isAlone) {
    if (!HasLetterStrokes(text)) return nullptr;
    auto strokes = StrokesOfLetters(text, 0.05f);
    auto bounds = BoundsOf(strokes);
    float around = std::max(0.f, kLeastAlone - bounds.height) / 2;
    float beside = isAlone && CharacterCount(text) > 1 ? std::max(0.f, kLeastOfTwo - bounds.width) / 2 : 0;
    float top = isAlone ? bounds.Top() + around : kTop, bottom = isAlone ? bounds.y - around : kBottom;
    int width = int(std::ceil((bounds.width + 2 * beside) * kHeightOfX + 2 * kMargin)), height = int((top - bottom) * kHeightOfX + 2 * kMargin);
    return Make<Sprite>(PaintTexture(width, height, [&](cairo_t* sheet) {
        cairo_set_source_rgb(sheet, color.r, color.g, color.b);
        cairo_set_line_width(sheet, kLine);
        cairo_set_line_cap(sheet, CAIRO_LINE_CAP_ROUND);
        cairo_set_line_join(sheet, CAIRO_LINE_JOIN_ROUND);
        for (auto& stroke : strokes) {
            cairo_new_sub_path(sheet);
            for (auto& point : stroke)
                cairo_line_to(sheet, kMargin + (point.x - bounds.x + beside) * kHeightOfX, kMargin + (top - point.y) * kHeightOfX);
        }
        cairo_stroke(sheet);
    }));
}
