#include "engine/gfx/svg.h"

#include <stdexcept>

#include "engine/base/text.h"

namespace engine {
namespace {

uint8_t Straight(int channel, int alpha) { return uint8_t(std::min(255, (channel * 255 + alpha / 2) / alpha)); }

// Cairo has the top row and blue first, and colours multiplied by alpha.
void TakePixels(Texture& texture, const std::vector<uint8_t>& painted) {
    size_t rowBytes = size_t(texture.Width()) * 4;
    auto* out = texture.Pixels().data();
    for (size_t row = size_t(texture.Height()); row-- > 0;) {
        auto* in = painted.data() + row * rowBytes;
        for (auto* end = in + rowBytes; in < end; in += 4, out += 4) {
            int a = in[3];
            if (a) {
                out[0] = Straight(in[2], a);
                out[1] = Straight(in[1], a);
                out[2] = Straight(in[0], a);
                out[3] = uint8_t(a);
            }
        }
    }
}

}  // namespace

void ThrowSvgError(GError* error) {
    std::string message = error ? error->message : "the SVG picture can't be drawn";
    g_clear_error(&error);
    throw std::runtime_error(message);
}

namespace {

// A few words of SVG can cost minutes or gigabytes, or crash the program: filters above all. Our pictures need none of
// them. Anything that could hide them is refused too: other encodings, compression, embedded data and entities.
void RefuseWhatIsDangerous(std::string_view text) {
    auto begin = text.find_first_not_of("\xEF\xBB\xBF \t\r\n");
    if (begin == text.npos || text[begin] != '<' || text.find('\0') != text.npos) throw std::runtime_error("not an SVG picture");
    auto lower = ToLower(text);
    for (auto* word : {"filter", "data:", "<!entity", "encoding=\"utf-7", "encoding='utf-7"})
        if (lower.find(word) != lower.npos) throw std::runtime_error(std::string("an SVG picture may not contain ") + word);
}

}  // namespace

Svg OpenSvg(std::string_view text) {
    RefuseWhatIsDangerous(text);
    GError* error = nullptr;
    Svg svg(rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(text.data()), text.size(), &error));
    if (!svg) ThrowSvgError(error);
    return svg;
}

Shared<Texture> PaintTexture(int width, int height, const std::function<void(cairo_t*)>& draw) {
    auto texture = Make<Texture>(width, height);
    std::vector<uint8_t> painted(texture->Pixels().size());
    auto* surface = cairo_image_surface_create_for_data(painted.data(), CAIRO_FORMAT_ARGB32, width, height, width * 4);
    std::unique_ptr<cairo_t, void (*)(cairo_t*)> context(cairo_create(surface), &cairo_destroy);
    cairo_surface_destroy(surface);  // the context keeps it
    draw(context.get());
    cairo_surface_flush(cairo_get_target(context.get()));
    TakePixels(*texture, painted);
    return texture;
}

}  // namespace engine
