/*
 * Puts the pieces of a figure into one texture and finds them by name. From an SVG, Drawing paints
 * each named shape on a surface of its own and trims it, Pack gives the parts their places, and
 * FromSvg copies them into the texture and notes where they lie in it and in the drawing. FromJson
 * takes a finished texture with a list of its pieces, and ToJson writes such a list.
 */
#include "engine/skeleton/atlas.h"

#include <pugixml.hpp>
#include <sstream>

#include "engine/gfx/material.h"
#include "engine/gfx/svg.h"
#include "engine/io/json.h"
#include "engine/io/outside_limits.h"
#include "engine/scene/resources.h"

SC_CLASS(engine::Atlas, engine::Asset)

namespace engine {
namespace {

constexpr float kSharpness = 1.5f;  // texture pixels for a unit of the drawing
constexpr int kGap = 8;             // pixels between two pieces, so that they stay apart when the texture shrinks
// Pack tries widths up to kWidth. A single part may be wider than that, but FromSvg refuses a
// texture with a side above kLargest.
constexpr int kWidth = 2048, kLargest = 4096;

AssetKind atlases(typeid(Atlas), {"svg"}, [](const AssetFile& file) -> Shared<Asset> { return Atlas::FromSvg(file.bytes); });

using Surface = std::unique_ptr<cairo_surface_t, void (*)(cairo_surface_t*)>;

// One element of a drawing that is being put into the texture.
struct Part {
    std::string id;
    Surface painted{nullptr, &cairo_surface_destroy};
    Vec2 corner;            // the upper left one, in the drawing
    int left = 0, top = 0;  // where it begins in `painted`
    // `x` and `y` are the place in the texture, set by Stack; the size is in pixels, with the
    // margin, and shrinks in Trim.
    int x = 0, y = 0, width = 0, height = 0;

    // Librsvg reports areas up to ten times too large. Keeps only the visible part, with one pixel around it.
    void Trim() {
        // Cairo must finish its pending drawing before the pixels are read directly.
        cairo_surface_flush(painted.get());
        auto* bytes = cairo_image_surface_get_data(painted.get());
        int stride = cairo_image_surface_get_stride(painted.get());
        int right = 0, bottom = 0, first = width, upper = height;
        for (int row = 0; row < height; ++row) {
            // The stride counts bytes and may exceed four per pixel of the width. In ARGB32 the
            // alpha is in the top eight bits.
            auto* pixel = reinterpret_cast<const uint32_t*>(bytes + row * stride);
            auto isSeen = [](uint32_t p) { return p >> 24 != 0; };
            auto* begin = std::find_if(pixel, pixel + width, isSeen);
            if (begin == pixel + width) continue;
            upper = std::min(upper, row);
            bottom = row + 1;
            // `right` ends one past the rightmost visible pixel of the rows so far: pixels 3 and 7
            // give 8.
            first = std::min(first, int(begin - pixel));
            while (right < width && std::any_of(pixel + right, pixel + width, isSeen)) ++right;
        }
        // Nothing is visible: one transparent pixel stays, so that the piece exists and has a
        // size.
        if (!bottom) {
            width = height = 1;
            return;
        }
        left = std::max(first - 1, 0);
        top = std::max(upper - 1, 0);
        // With pixels 5 to 9 visible in a width of 20, `left` is 4 and `right` is 10, so the new
        // width is 7. `corner` moves along in units of the drawing: 3 pixels are 2 units.
        width = std::min(right + 1, width) - left;
        height = std::min(bottom + 1, height) - top;
        corner += Vec2(float(left), float(top)) / kSharpness;
    }
};

bool IsShape(pugi::xml_node element) {
    static constexpr std::string_view kShapes[] = {"g", "path", "ellipse", "circle", "rect", "line", "polyline", "polygon", "use"};
    return element.attribute("id") && std::find(std::begin(kShapes), std::end(kShapes), element.name()) != std::end(kShapes);
}

class Drawing {
public:
    explicit Drawing(std::string_view svg) {
        pugi::xml_document document;
        if (!document.load_buffer(svg.data(), svg.size())) throw std::runtime_error("not an SVG picture");
        auto root = document.child("svg");
        std::vector<pugi::xml_node> hidden;
        // The shapes are collected first, because moving them at once would disturb the walk
        // through the children of <defs>.
        for (auto element : root.child("defs").children())
            if (IsShape(element)) hidden.push_back(element);
        for (auto element : hidden) root.append_move(element);  // nothing below <defs> can be drawn by itself
        for (auto element : root.children())
            if (IsShape(element)) ids.push_back(element.attribute("id").value());

        std::ostringstream text;
        document.save(text, "", pugi::format_raw);
        handle = OpenSvg(text.str());
        // `sheet` is the viewport for measuring and for rendering; both need the same one, or the
        // measured area wouldn't fit what is drawn.
        if (!rsvg_handle_get_intrinsic_size_in_pixels(handle.get(), &sheet.width, &sheet.height))
            throw std::runtime_error("the drawing of an armature needs a width and a height");
    }

    std::vector<Part> Parts() const {
        std::vector<Part> parts;
        for (auto& id : ids) parts.push_back(Paint(id));
        return parts;
    }

private:
    Part Paint(const std::string& id) const {
        GError* error = nullptr;
        RsvgRectangle ink;
        if (!rsvg_handle_get_geometry_for_layer(handle.get(), ("#" + id).c_str(), &sheet, &ink, nullptr, &error)) ThrowSvgError(error);
        Part part{.id = id};
        // The limit keeps the conversion to int in range. A width of 10 units gives 15 pixels and
        // the 2 of the margin.
        part.width = int(std::ceil(std::min(ink.width, 1e4) * double(kSharpness))) + 2;
        part.height = int(std::ceil(std::min(ink.height, 1e4) * double(kSharpness))) + 2;
        if (int64_t(part.width) * part.height > OutsideLimits::kPixels) throw std::runtime_error("a piece of the drawing is too large: " + id);
        part.painted.reset(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, part.width, part.height));
        part.corner = {float(ink.x) - 1 / kSharpness, float(ink.y) - 1 / kSharpness};
        std::unique_ptr<cairo_t, void (*)(cairo_t*)> context(cairo_create(part.painted.get()), &cairo_destroy);
        // Cairo applies the last of these steps to a point first: the area's corner moves to zero,
        // is scaled, and then lands on pixel (1, 1).
        cairo_translate(context.get(), 1, 1);  // one pixel is left free on each side
        cairo_scale(context.get(), double(kSharpness), double(kSharpness));
        cairo_translate(context.get(), -ink.x, -ink.y);
        if (!rsvg_handle_render_layer(handle.get(), context.get(), ("#" + id).c_str(), &sheet, &error)) ThrowSvgError(error);
        part.Trim();
        return part;
    }

    Svg handle;
    RsvgRectangle sheet{};
    std::vector<std::string> ids;
};

// Puts each part as near to the top as the parts before it allow. Returns the size of the whole.
std::pair<int, int> Stack(const std::vector<Part*>& order, int mostWidth) {
    int width = 1, height = 1;
    for (auto part = order.begin(); part != order.end(); ++part) {
        auto& p = **part;
        std::span before(order.begin(), part);
        // The first free y below all earlier parts that overlap in x, gap included: below a part
        // of height 100 at the top it is 108. Holes above such parts stay empty.
        auto lowest = [&](int x) {
            int y = 0;
            for (auto* other : before)
                if (x < other->x + other->width + kGap && other->x < x + p.width + kGap) y = std::max(y, other->y + other->height + kGap);
            return y;
        };
        p.x = 0;
        p.y = lowest(0);
        // Tries the place just right of each earlier part; on a tie the first one found stays. x =
        // 0 isn't checked against `mostWidth`, which therefore must be no less than the widest
        // part.
        for (auto* other : before) {
            int x = other->x + other->width + kGap;
            if (x + p.width <= mostWidth && lowest(x) < p.y) {
                p.x = x;
                p.y = lowest(x);
            }
        }
        width = std::max(width, p.x + p.width);
        height = std::max(height, p.y + p.height);
    }
    return {width, height};
}

// Stacks the parts in the width that leaves the least empty space.
std::pair<int, int> Pack(std::vector<Part>& parts) {
    std::vector<Part*> order;
    for (auto& part : parts) order.push_back(&part);
    // The tallest parts go first; equal ones keep the order of the drawing.
    std::stable_sort(order.begin(), order.end(), [](auto* a, auto* b) { return a->height > b->height; });
    // Needs at least one part, which FromSvg checks before.
    int widest = std::ranges::max_element(parts, {}, &Part::width)->width, best = widest;
    auto area = [&](int width) {
        auto [w, h] = Stack(order, width);
        // A stack that is too tall loses to one that fits. If none fits, FromSvg throws.
        return h > kLargest ? INT64_MAX : int64_t(w) * h;
    };
    // Widths grow in steps of 64: 300, 364, 428 and so on.
    for (int width = widest; width <= kWidth; width += kWidth / 32)
        if (area(width) < area(best)) best = width;
    // The trials moved the parts, so the best width has to be stacked once more.
    return Stack(order, best);
}

Rect TexturePart(float x, float y, float width, float height, const Texture& texture) {
    // Pixels count from the top and texture coordinates from the bottom: y 10 and height 20 in a
    // texture of height 100 give 0.7.
    float w = float(texture.Width()), h = float(texture.Height());
    return {x / w, (h - y - height) / h, width / w, height / h};
}

}  // namespace

Shared<Atlas> Atlas::FromSvg(std::string_view svg) {
    Drawing drawing(svg);
    auto parts = drawing.Parts();
    if (parts.empty()) throw std::runtime_error("no element of the drawing has an id");
    auto [width, height] = Pack(parts);
    if (width > kLargest || height > kLargest) throw std::runtime_error("the pieces of the drawing are too large for one texture");
    auto atlas = Make<Atlas>();
    atlas->scale = kSharpness;
    atlas->texture = PaintTexture(width, height, [&](cairo_t* context) {
        for (auto& part : parts) {
            cairo_rectangle(context, part.x, part.y, part.width, part.height);
            // The surface is shifted so that its pixel (left, top) falls on (x, y): with x 100 and
            // left 4 it begins at 96. The rectangle cuts off what Trim left out.
            cairo_set_source_surface(context, part.painted.get(), part.x - part.left, part.y - part.top);
            cairo_fill(context);
        }
    });
    atlas->texture->SetMipmaps(true);
    atlas->texture->SetOnlyShown();
    for (auto& part : parts) {
        Vec2 size{float(part.width) / kSharpness, float(part.height) / kSharpness};
        atlas->pieces.push_back({part.id, TexturePart(float(part.x), float(part.y), float(part.width), float(part.height), *atlas->texture), size,
                                 part.corner + size / 2});
    }
    return atlas;
}

Shared<Atlas> Atlas::FromJson(std::string_view text, Shared<Texture> texture) {
    auto json = Json::Parse(text);
    if (!json) throw std::runtime_error(json.Error().details);
    auto list = (*json)["SubTexture"];
    if (!texture || !list.IsList()) throw std::runtime_error(texture ? "an atlas needs the list SubTexture" : "an atlas needs its texture");
    auto atlas = Make<Atlas>();
    auto name = (*json)["name"];
    if (!name.IsMissing()) atlas->name = name.To<std::string>();
    atlas->texture = std::move(texture);
    auto scale = (*json)["scale"];
    // A scale of 0 or less is ignored, since the sizes below are divided by it.
    if (!scale.IsMissing() && scale.To<float>() > 0) atlas->scale = scale.To<float>();
    for (size_t i = 0; i < list.Count(); ++i) {
        auto e = list[i];
        Vec2 size{e["width"].To<float>(), e["height"].To<float>()};
        Piece piece{e["name"].To<std::string>(), TexturePart(e["x"].To<float>(), e["y"].To<float>(), size.x, size.y, *atlas->texture),
                    size / atlas->scale, std::nullopt};
        // A width of 300 at scale 2 is 150 units; with 40 as the left edge, the centre lies at
        // 115.
        if (auto at = e["at"]; at.IsList()) piece.center = Vec2(at[0].To<float>(), at[1].To<float>()) + piece.size / 2;
        atlas->pieces.push_back(std::move(piece));
    }
    return atlas;
}

// Reverses TexturePart, with rounding because the fractions aren't exact. The texture must be set.
std::string Atlas::ToJson() const {
    float w = float(texture->Width()), h = float(texture->Height());
    auto list = std::make_shared<ValueList>();
    for (auto& piece : pieces) {
        auto row = std::make_shared<ValueMap>(ValueMap{{"name", piece.name},
                                                       {"x", std::lround(piece.uv.x * w)},
                                                       {"y", std::lround(h - piece.uv.Top() * h)},
                                                       {"width", std::lround(piece.uv.width * w)},
                                                       {"height", std::lround(piece.uv.height * h)}});
        if (piece.center) {
            Vec2 corner = *piece.center - piece.size / 2;
            row->emplace_back("at", std::make_shared<ValueList>(ValueList{corner.x, corner.y}));
        }
        list->push_back(row);
    }
    return WriteJson(std::make_shared<ValueMap>(ValueMap{{"name", name}, {"scale", scale}, {"SubTexture", list}}));
}

// The pointer leads into `pieces`, so it holds only while the atlas lives; an armature keeps both.
const Atlas::Piece* Atlas::Find(std::string_view wanted) const {
    auto found = std::find_if(pieces.begin(), pieces.end(), [&](auto& p) { return p.name == wanted; });
    return found == pieces.end() ? nullptr : &*found;
}

Shared<Material> Atlas::GetMaterial() {
    // Made at the first request; later callers get the same material, so a change to it reaches
    // all of them.
    if (!material) {
        material = Make<Material>();
        material->SetTexture("_MainTex", texture);
    }
    return material;
}

}  // namespace engine
