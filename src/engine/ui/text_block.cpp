/*
 * Turns a laid-out text into textures and draws them. `Layout` must come first: it marks the block
 * stale when text, style or width change. `Draw` then decides from the scale on the screen and the
 * colours whether the pictures still serve; if not, `Begin` cuts the lines into empty slices, and
 * `RenderLines` fills each slice once it comes into view. All blocks share one count of pixels,
 * which limits what is rendered and decides whether unseen slices are kept.
 */
#include "engine/ui/text_block.h"

#include "engine/base/log.h"
#include "engine/io/outside_limits.h"

namespace engine {
namespace {

constexpr int kSliceHeight = 2048;
constexpr float kWidest = 4096;   // pixels; what is wider is stretched
constexpr float kLargestGlyph = 800;
constexpr float kFarthest = 64;   // pixels that an outline or a shadow reaches
constexpr float kReach = 0.35f;   // in font sizes: how far letters reach beyond their own width and line
constexpr size_t kKeptSlices = 4;  // of a longer text, only those in view
constexpr float kManyPixels = 8 << 20;

// Counts the pixels of all texts that are kept.
class TextPicture : public Texture {
public:
    // The destructor subtracts the same product, so the size must not change in between, or the
    // shared total would drift.
    TextPicture(int width, int height) : Texture(width, height) { ofAll += Count(); }
    ~TextPicture() override { ofAll -= Count(); }

    static inline int64_t ofAll = 0;

private:
    int64_t Count() const { return int64_t(Width()) * Height(); }
};

// Premultiplied pixels, top row first, on which characters are laid.
struct Sheet {
    int width, height;
    std::vector<uint8_t> pixels;

    Sheet(int w, int h) : width(w), height(h), pixels(size_t(w) * size_t(h) * 4) {}

    void Blend(const GlyphPicture& glyph, int x, int y, const Color& color) {
        const float parts[4] = {color.r, color.g, color.b, 1};
        int alpha = int(std::lround(color.a * 255));
        // The starting values and the conditions of both loops clip the glyph to the sheet, so x
        // and y may be negative or too large.
        for (int row = std::max(0, -y); row < glyph.height && y + row < height; ++row) {
            for (int column = std::max(0, -x); column < glyph.width && x + column < width; ++column) {
                int a = glyph.coverage[size_t(row) * size_t(glyph.width) + size_t(column)] * alpha / 255;
                if (!a) continue;
                auto* pixel = &pixels[(size_t(y + row) * size_t(width) + size_t(x + column)) * 4];
                // Lays the colour over what is there, with 127 for rounding. White with a = 128 on
                // an empty pixel gives (255 * 128 + 127) / 255 = 128 in all four parts.
                for (int i = 0; i < 4; ++i) pixel[i] = uint8_t((int(parts[i] * 255) * a + pixel[i] * (255 - a) + 127) / 255);
            }
        }
    }

    Shared<Texture> ToTexture() const {
        auto texture = Make<TextPicture>(width, height);
        auto out = texture->Pixels();
        for (int y = 0; y < height; ++y) {
            auto* from = &pixels[size_t(y) * size_t(width) * 4];
            // The texture has its bottom row first, so rows are swapped here.
            auto* to = &out[size_t(height - 1 - y) * size_t(width) * 4];
            for (int x = 0; x < width * 4; x += 4) {
                int a = from[x + 3];
                if (!a) continue;
                // Divides the alpha out again: a premultiplied 128 at alpha 128 becomes 255.
                // Rounding could lead past 255, hence the limit.
                for (int i = 0; i < 3; ++i) to[x + i] = uint8_t(std::min(255, from[x + i] * 255 / a));
                to[x + 3] = uint8_t(a);
            }
        }
        return texture;
    }
};

bool HasEffects(const TextColors& colors) { return (colors.outline.a > 0 && colors.outlineWidth > 0) || colors.shadow.a > 0; }

}  // namespace

const TextLayout& TextBlock::Layout(const std::string& newText, const TextStyle& newStyle, float newWidth) {
    // The width is -1 until the first layout, so that even an empty text is laid out once.
    if (width >= 0 && newText == text && newStyle == style && newWidth == width) return layout;
    text = newText;
    style = newStyle;
    width = newWidth;
    layout = TextLayout(text, style, width);
    isStale = true;
    return layout;
}

void TextBlock::Draw(Painter& painter, const Affine& place, Vec2 corner, const TextColors& colors, const Affine& toPixels) {
    // Texts that are much smaller on the screen are drawn larger than that, unless they are long.
    const float smallest = std::min(0.5f, std::sqrt(kManyPixels / std::max(layout.Size().x * layout.Size().y, 1.f)));
    // The ratio compares the picture's scale with the wanted one. A picture made for scale 1 is
    // kept while the wanted scale lies between 0.9 and about 1.02, so small changes don't render
    // it again.
    constexpr float kTooLarge = 1 / 0.9f, kTooSmall = 0.98f;
    Affine onScreen = toPixels * place;
    float scale = onScreen.ApplyVector({0, 1}).Length();
    // Written as a negation so that a scale that isn't a number returns too. A determinant other
    // than 0 also means that `toPixels` can be inverted below.
    if (!(scale > 0 && scale < 1e6f) || onScreen.Determinant() == 0) return;
    bool isStill = std::abs(scale - lastScale) < 1e-3f * scale;
    lastScale = scale;
    float wanted = SharpScale(std::max(scale, smallest)), ratio = drawnScale / wanted;
    bool isWrongSize = ratio > kTooLarge || ratio < kTooSmall;

    // A text in one colour is drawn white and tinted, so that its picture stays the same while it fades.
    bool isPlain = !layout.HasColors() && !HasEffects(colors);
    TextColors baked = colors;
    // With tags or effects the fill is baked opaque and its alpha goes into the tint, so fading
    // the fill fades the whole picture without a new one.
    baked.fill = isPlain ? kWhite : colors.fill.WithAlpha(1);
    Color tint = isPlain ? colors.fill : kWhite.WithAlpha(colors.fill.a);
    // A wrong size alone waits until the scale has stayed the same for two calls in a row; only a
    // picture at less than half the wanted scale is replaced during the movement.
    if (isStale || baked != drawnColors || (isWrongSize && isStill) || ratio < 0.5f) Begin(baked, wanted);

    bool isUpright = std::abs(onScreen.b) + std::abs(onScreen.c) < 1e-4f * scale && onScreen.a > 0 && onScreen.d > 0;
    bool fitsPixels = isUpright && std::abs(drawnScale - scale) < 1e-3f * scale;
    // A dropped slice also loses `isDrawn`, so it is rendered again when it comes back into view.
    bool keepsUnseen = slices.size() <= kKeptSlices && TextPicture::ofAll <= OutsideLimits::kPixelsOfTexts / 2;
    for (auto& slice : slices) {
        bool isSeen = IsInView(painter, slice, place, corner);
        // `isDrawn` is set even if no texture results, so a blank or refused slice isn't tried
        // again, nor its warning logged, at every draw.
        if (isSeen && !std::exchange(slice.isDrawn, true)) RenderLines(slice);
        if (!isSeen && !keepsUnseen) {
            slice.isDrawn = false;
            slice.texture = nullptr;
        }
        if (!isSeen || !slice.texture) continue;
        Vec2 size(float(slice.texture->Width()), float(slice.texture->Height()));
        if (fitsPixels) {
            // One texel covers one pixel here, so the lower left corner is rounded to a whole
            // pixel. The painter takes world coordinates, hence the way back through the inverse.
            Vec2 start = onScreen.Apply(corner) + Vec2(slice.corner.x, -slice.corner.y - size.y);
            Quad pixels = Corners({std::round(start.x), std::round(start.y), size.x, size.y});
            painter.DrawQuad(slice.texture, Apply(toPixels.Inverse(), pixels), {0, 0, 1, 1}, tint);
        } else {
            Vec2 start = corner + Vec2(slice.corner.x, -slice.corner.y - size.y) / drawnScale;
            painter.DrawQuad(slice.texture, Apply(place, Corners({start.x, start.y, size.x / drawnScale, size.y / drawnScale})),
                             {0, 0, 1, 1}, tint);
        }
    }
}

float TextBlock::SharpScale(float scale) const {
    // A text 1000 wide with font size 32, wanted at scale 5, gets min(5, 4.096, 25) = 4.096 and is
    // stretched for the rest.
    return std::min({scale, kWidest / std::max(layout.Size().x, 1.f), kLargestGlyph / layout.FontSize()});
}

bool TextBlock::IsInView(const Painter& painter, const Slice& slice, const Affine& place, Vec2 corner) const {
    // An outline and a shadow reach up to `kFarthest` pixels each, and their reaches add up, hence
    // twice that. Dividing by the scale turns pixels into the text's units.
    float margin = kReach * layout.FontSize() + 2 * kFarthest / drawnScale;
    float top = corner.y - float(slice.from) * layout.LineHeight(), bottom = corner.y - float(slice.to) * layout.LineHeight();
    return painter.Shows(Apply(place, Corners({corner.x - margin, bottom - margin, layout.Size().x + 2 * margin, top - bottom + 2 * margin})));
}

void TextBlock::Begin(const TextColors& colors, float scale) {
    isStale = false;
    drawnColors = colors;
    drawnScale = scale;
    slices.clear();
    // With lines of 40 at scale 1.5, 2048 / 60 gives 34 lines, so 100 lines become slices of 34,
    // 34 and 32. A line taller than a slice still gets one of its own.
    int linesInSlice = std::max(1, int(kSliceHeight / (layout.LineHeight() * scale)));
    for (int line = 0; line < layout.LineCount(); line += linesInSlice) slices.push_back({line, std::min(line + linesInSlice, layout.LineCount())});
}

void TextBlock::RenderLines(Slice& slice) {
    auto [from, to] = std::pair(slice.from, slice.to);
    auto& colors = drawnColors;
    float left = 1e9f, right = -1e9f;
    for (auto& glyph : layout.Glyphs()) {
        if (glyph.line < from || glyph.line >= to || glyph.hidden || glyph.character <= ' ') continue;
        left = std::min(left, glyph.x);
        right = std::max(right, glyph.x + glyph.advance);
    }
    // Without a visible character the bounds keep their starting values, and the texture stays
    // null.
    if (right <= left) return;
    // A value that isn't a number fails the comparison and becomes -kFarthest, which for the
    // outline then ends at 0.
    auto limited = [](float pixels) { return pixels >= -kFarthest ? std::min(pixels, kFarthest) : -kFarthest; };
    float outline = colors.outline.a > 0 ? std::max(0.f, limited(colors.outlineWidth * drawnScale)) : 0;
    Vec2 shadow = colors.shadow.a > 0 ? Vec2(limited(colors.shadowOffset.x * drawnScale), limited(colors.shadowOffset.y * drawnScale)) : Vec2();
    // Letters reach a little beyond their own width and line.
    float margin = std::ceil(outline + std::max(std::abs(shadow.x), std::abs(shadow.y)) + layout.FontSize() * drawnScale * kReach) + 1;
    // Both parts are whole numbers, since the margin is rounded up, so the sheet's pixels line up
    // with those of the text.
    Vec2 corner{std::floor(left * drawnScale) - margin, std::floor(float(from) * layout.LineHeight() * drawnScale) - margin};
    float across = std::ceil((right - left) * drawnScale + 2 * margin) + 1;
    float down = std::ceil(float(to - from) * layout.LineHeight() * drawnScale + 2 * margin) + 1;
    // Compared as a float, before the sizes are turned into integers and memory is taken for them.
    if (across * down > float(OutsideLimits::kPixels)) return LogWarning("a line of a text is too large to be drawn");
    if (TextPicture::ofAll + int64_t(across * down) > OutsideLimits::kPixelsOfTexts)
        return LogWarning("a text isn't drawn: together with all others it would take too much memory");
    Sheet sheet{int(across), int(down)};

    Font& font = style.UsedFont();
    auto layAll = [&](float thickness, Vec2 shift, const Color& color, bool tagged) {
        for (auto& glyph : layout.Glyphs()) {
            if (glyph.line < from || glyph.line >= to || glyph.hidden || glyph.character <= ' ') continue;
            float x = glyph.x * drawnScale - corner.x + shift.x, whole = std::floor(x);
            float y = std::round(layout.Baseline(glyph.line) * drawnScale - corner.y - shift.y);
            // Letters are placed in quarters of a pixel across but on whole rows: x = 10.6 gives
            // column 10 and quarter 2.
            auto& picture = font.Draw(glyph.character, layout.FontSize() * drawnScale, int((x - whole) * 4), thickness);
            sheet.Blend(picture, int(whole) + picture.left, int(y) - picture.top, tagged && glyph.color ? *glyph.color : color);
        }
    };
    // Later layers cover earlier ones. The shadow takes the outline's thickness, so it has the
    // shape of the outlined letters; only the fill heeds colour tags.
    if (colors.shadow.a > 0) layAll(outline, shadow, colors.shadow, false);
    if (outline > 0) layAll(outline, {}, colors.outline, false);
    layAll(0, {}, colors.fill, true);
    slice.texture = sheet.ToTexture();
    slice.corner = corner;
}

}  // namespace engine
