#pragma once
#include <map>

#include "engine/base/math.h"
#include "engine/gfx/texture.h"

namespace engine {

// How the colour of a pixel is computed. The painting ones use straight colours and their material's blending.
enum class Shading {
    Sprite,  // "Sprites/Default": main texture × colour
    Lit,     // "Sprites/Diffuse": the same, lit by the spot light
    Brush,   // "Paint/Brush": main texture × colour × mask, for pens and for canvases that show what was painted
    Reveal,  // "Paint/Reveal": the source picture, where the painted texture and the mask have alpha
};

// Textures, colours and numbers by name for one shader:
//   _MainTex _SourceTex _RenderTex _MaskTex   textures; the main one of a sprite is the sprite's own
//   _Color                                    what fades and tints change
//   _Alpha                                    multiplied with the colour's alpha
//   _Cutoff                                   pixels with less alpha aren't drawn
//   _BlendSrc _BlendDst                       0 zero, 1 one, 5 source alpha, 10 one minus source alpha
//   _FactorA                                  0 or 1: the source factor of the alpha channel, where it isn't `_BlendSrc`
//   _CullMode                                 0 none, 1 clockwise triangles aren't drawn, 2 the others aren't
//   _Repeat                                   of lines: units after which the texture begins again; 0 stretches it
// A material file is one XML element: <Material shader="Paint/Brush" _BlendSrc="5" _Color="#FF0000" _MainTex="pens/round"/>
class Material : public Asset {
public:
    explicit Material(std::string_view shader = "Sprites/Default");
    Shared<Material> Copy() const;

    std::string ShaderName() const;
    void SetShaderName(const std::string& name);  // an unknown one is logged and changes nothing
    Shading Shader() const { return shading; }

    // Whether its shader uses that property, or it was set.
    bool Has(const std::string& property) const;

    Color GetColor(const std::string& property = "_Color") const;  // white when not set
    void SetColor(const std::string& property, Color value);
    float GetFloat(const std::string& property) const;  // the shader's default when not set
    void SetFloat(const std::string& property, float value);
    Shared<Texture> GetTexture(const std::string& property = "_MainTex") const;
    void SetTexture(const std::string& property, Shared<Texture> value);

    Color color;  // the same as "_Color"

private:
    Shading shading = Shading::Sprite;
    std::map<std::string, Color> colors;
    std::map<std::string, float> floats;
    std::map<std::string, Shared<Texture>> textures;
};

}  // namespace engine
