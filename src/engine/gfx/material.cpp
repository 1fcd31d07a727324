/*
 * Stores a material's colours, numbers and textures by property name, next to a fixed table of
 * shaders with their properties and default numbers. Getters fall back to a default when nothing
 * was set, and setters accept any name, whether or not the shader knows it. The loader registered
 * here reads a material file and passes each attribute to the same setters.
 */
#include "engine/gfx/material.h"

#include <span>

#include "engine/base/log.h"
#include "engine/core/registry.h"
#include "engine/scene/field_writer.h"

SC_CLASS(engine::Material, engine::Asset, ShaderName, SetShaderName, Has, GetColor, SetColor, GetFloat, SetFloat, GetTexture, SetTexture, Copy,
         color)

namespace engine {
namespace {

struct Property {
    std::string_view name;
    float number = 0;  // default, for those that are numbers
};
constexpr Property kSpriteProperties[] = {{"_MainTex"}, {"_Color"}};
constexpr Property kBrushProperties[] = {{"_MainTex"}, {"_MaskTex"}, {"_Color"}, {"_Alpha", 1}, {"_FactorA", -1}, {"_Cutoff", 0},
                                         {"_BlendSrc", 5}, {"_BlendDst", 10}, {"_CullMode", 0}};
// The default cutoff of 0.02 applies here, whereas brushes start with 0, below which no alpha can
// fall.
constexpr Property kRevealProperties[] = {{"_SourceTex"}, {"_RenderTex"}, {"_MaskTex"}, {"_Color"}, {"_Alpha", 1}, {"_FactorA", -1},
                                          {"_Cutoff", 0.02f}, {"_BlendSrc", 5}, {"_BlendDst", 10}, {"_CullMode", 0}};
struct ShaderRow {
    std::string_view name;
    std::span<const Property> properties;
};
constexpr ShaderRow kShaders[] = {  // in the order of `Shading`
    {"Sprites/Default", kSpriteProperties},
    {"Sprites/Diffuse", kSpriteProperties},
    {"Paint/Brush", kBrushProperties},
    {"Paint/Reveal", kRevealProperties},
};

// Shading is the index into the table, unchecked, so each of its values needs a row. The result
// points into constant data and stays valid; it is null for a property that the shader doesn't
// list.
const Property* FindProperty(Shading shading, std::string_view name) {
    for (auto& property : kShaders[int(shading)].properties)
        if (property.name == name) return &property;
    return nullptr;
}

// The kind of value is found by trying: colour first, then number, and what is neither must name a
// picture. So "#FF0000" becomes a colour and "pens/round" a texture. A picture that isn't found
// throws.
void SetFromText(Material& material, const std::string& name, const std::string& text, const AssetFinder& find) {
    Color color;
    if (ParseColor(text, color)) return material.SetColor(name, color);
    double number = 0;
    if (ParseNumber(text, number)) return material.SetFloat(name, float(number));
    Shared<Texture> texture = static_cast<Texture*>(find(text, TypeOf<Texture>()).Get());
    if (!texture) throw std::runtime_error("no picture named " + text);
    material.SetTexture(name, texture);
}

// The shader may stand anywhere among the attributes, since the setters don't look at it. A
// document that can't be parsed gives null, and its problems are still logged.
AssetKind materials(typeid(Material), {"material"}, [](const AssetFile& file) -> Shared<Asset> {
    Problems problems;
    auto document = SceneDocument::Parse(file.path, file.bytes, problems);
    auto material = document ? Make<Material>() : nullptr;
    if (material) {
        FieldWriter writer(*document, problems);
        for (auto attribute : document->Top().attributes())
            writer.Try(document->Top(), attribute.name(), attribute.name(), [&] {
                if (std::string_view(attribute.name()) == "shader") material->SetShaderName(attribute.value());
                else SetFromText(*material, attribute.name(), attribute.value(), file.find);
            });
    }
    for (auto& problem : problems) LogError(problem);
    return material;
});

// Unlike the map's operator[], this adds no entry for a missing name, so it works on constant
// maps.
template <class Map> typename Map::mapped_type Get(const Map& map, const std::string& name, typename Map::mapped_type otherwise) {
    auto found = map.find(name);
    return found == map.end() ? otherwise : found->second;
}

}  // namespace

Material::Material(std::string_view shader) { SetShaderName(std::string(shader)); }

// The copy has its own maps but shares the textures themselves. A new field has to be added here,
// or copies lose it.
Shared<Material> Material::Copy() const {
    auto copy = Make<Material>();
    copy->name = name;
    copy->path = path;
    copy->shading = shading;
    copy->color = color;
    copy->colors = colors;
    copy->floats = floats;
    copy->textures = textures;
    return copy;
}

std::string Material::ShaderName() const { return std::string(kShaders[int(shading)].name); }
// Values that were set survive a change of shader; unset numbers take the new shader's defaults.
void Material::SetShaderName(const std::string& wanted) {
    for (size_t i = 0; i < std::size(kShaders); ++i)
        if (kShaders[i].name == wanted) {
            shading = Shading(i);
            return;
        }
    LogWarning("no shader named " + wanted);
}

bool Material::Has(const std::string& property) const {
    return FindProperty(shading, property) || colors.contains(property) || floats.contains(property) || textures.contains(property);
}

Color Material::GetColor(const std::string& property) const { return property == "_Color" ? color : Get(colors, property, kWhite); }
// "_Color" goes to the public field and not into the map, so writing either way has the same
// effect.
void Material::SetColor(const std::string& property, Color value) { (property == "_Color" ? color : colors[property]) = value; }

// What was set comes first, then the shader's default, then 0. An unset "_Cutoff" is 0.02 for
// "Paint/Reveal"; "_Repeat" is in no shader's list, so it is 0 until set.
float Material::GetFloat(const std::string& property) const {
    auto* known = FindProperty(shading, property);
    return Get(floats, property, known ? known->number : 0);
}
void Material::SetFloat(const std::string& property, float value) { floats[property] = value; }

Shared<Texture> Material::GetTexture(const std::string& property) const { return Get(textures, property, nullptr); }
// Setting null still stores an entry, so Has then returns true although GetTexture gives null.
void Material::SetTexture(const std::string& property, Shared<Texture> value) { textures[property] = std::move(value); }

}  // namespace engine
