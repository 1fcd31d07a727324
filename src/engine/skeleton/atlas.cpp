#include "engine/skeleton/atlas.h"

#include <pugixml.hpp>
#include <sstream>

#include "engine/gfx/material.h"
#include "engine/gfx/svg.h"
#include "engine/io/json.h"
#include "engine/scene/resources.h"

SC_CLASS(engine::Atlas, engine::Asset)

namespace engine {
namespace {

constexpr float kSharpness = 1.5f;  // texture pixels for a unit of the drawing
constexpr int kGap = 8;             // pixels between two pieces, so that they stay apart when the texture shrinks
constexpr int kWidth = 2048, kLargest = 4096;

AssetKind atlases(typeid(Atlas), {"svg"}, [](const AssetFile& file) -> Shared<Asset> { return Atlas::FromSvg(file.bytes); });

// One element of a drawing on its way into the texture.
struct Part {
    std::string id;
    RsvgRectangle ink;  // in the drawing
    int x = 0, y = 0, width = 0, height = 0;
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
        for (auto element : root.child("defs").children())
            if (IsShape(element)) hidden.push_back(element);
        for (auto element : hidden) root.append_move(element);  // nothing below <defs> can be drawn by itself
        for (auto element : root.children())
            if (IsShape(element)) ids.push_back(element.attribute("id").value());

        std::ostringstream text;
        document.save(text, "", pugi::format_raw);
        handle = OpenSvg(text.str());
        if (!rsvg_handle_get_intrinsic_size_in_pixels(handle.get(), &sheet.width, &sheet.height))
            throw std::runtime_error("the drawing of an armature needs a width and a height");
    }

    std::vector<Part> Parts() const {
        std::vector<Part> parts;
        for (auto& id : ids) {
            Part part{id, {}};
            GError* error = nullptr;
            if (!rsvg_handle_get_geometry_for_layer(handle.get(), ("#" + id).c_str(), &sheet, &part.ink, nullptr, &error)) ThrowSvgError(error);
            part.width = int(std::ceil(std::min(part.ink.width, 1e4) * double(kSharpness))) + 2;
            part.height = int(std::ceil(std::min(part.ink.height, 1e4) * double(kSharpness))) + 2;
            parts.push_back(std::move(part));
        }
        return parts;
    }

    // Leaves one pixel free on each side.
    void Draw(const Part& part, cairo_t* context) const {
        cairo_save(context);
        cairo_rectangle(context, part.x, part.y, part.width, part.height);
        cairo_clip(context);
        cairo_translate(context, part.x + 1, part.y + 1);
        cairo_scale(context, double(kSharpness), double(kSharpness));
        cairo_translate(context, -part.ink.x, -part.ink.y);
        GError* error = nullptr;
        bool drawn = rsvg_handle_render_layer(handle.get(), context, ("#" + part.id).c_str(), &sheet, &error);
        cairo_restore(context);
        if (!drawn) ThrowSvgError(error);
    }

private:
    Svg handle;
    RsvgRectangle sheet{};
    std::vector<std::string> ids;
};

// In rows, the highest first. Gives the size of the whole.
std::pair<int, int> Pack(std::vector<Part>& parts) {
    std::vector<Part*> order;
    for (auto& part : parts) order.push_back(&part);
    std::stable_sort(order.begin(), order.end(), [](auto* a, auto* b) { return a->height > b->height; });
    int x = 0, y = 0, row = 0, width = 1;
    for (auto* part : order) {
        if (x > 0 && x + part->width > kWidth) x = 0, y += row + kGap, row = 0;
        part->x = x, part->y = y;
        x += part->width + kGap;
        row = std::max(row, part->height);
        width = std::max(width, x);
    }
    return {width, y + row};
}

Rect TexturePart(float x, float y, float width, float height, const Texture& texture) {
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
        for (auto& part : parts) drawing.Draw(part, context);
    });
    atlas->texture->SetMipmaps(true);
    for (auto& part : parts) {
        Vec2 size{float(part.width) / kSharpness, float(part.height) / kSharpness};
        Vec2 corner{float(part.ink.x) - 1 / kSharpness, float(part.ink.y) - 1 / kSharpness};
        atlas->pieces.push_back({part.id, TexturePart(float(part.x), float(part.y), float(part.width), float(part.height), *atlas->texture), size,
                                 corner + size / 2});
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
    if (!scale.IsMissing() && scale.To<float>() > 0) atlas->scale = scale.To<float>();
    for (size_t i = 0; i < list.Count(); ++i) {
        auto e = list[i];
        Vec2 size{e["width"].To<float>(), e["height"].To<float>()};
        Piece piece{e["name"].To<std::string>(), TexturePart(e["x"].To<float>(), e["y"].To<float>(), size.x, size.y, *atlas->texture),
                    size / atlas->scale, std::nullopt};
        if (auto at = e["at"]; at.IsList()) piece.center = Vec2(at[0].To<float>(), at[1].To<float>()) + piece.size / 2;
        atlas->pieces.push_back(std::move(piece));
    }
    return atlas;
}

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

const Atlas::Piece* Atlas::Find(std::string_view wanted) const {
    auto found = std::find_if(pieces.begin(), pieces.end(), [&](auto& p) { return p.name == wanted; });
    return found == pieces.end() ? nullptr : &*found;
}

Shared<Material> Atlas::GetMaterial() {
    if (!material) {
        material = Make<Material>();
        material->SetTexture("_MainTex", texture);
    }
    return material;
}

}  // namespace engine
