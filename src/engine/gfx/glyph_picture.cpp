// A character picture that has no file is drawn with the writing font, or else with the Chinese one:
// `Load<Sprite>("Sprites/ChineseNew/1200/学")`.

#include "engine/gfx/glyph_picture.h"

#include <ft2build.h>
#include FT_FREETYPE_H

#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/scene/resources.h"

namespace engine {
namespace {

constexpr const char* kWriting = "fonts/writing.ttf";
constexpr const char* kFont = "/usr/share/fonts/opentype/noto/NotoSansCJK-Bold.ttc";
constexpr int kSimplifiedChinese = 2;  // face in the font collection; the others have regional forms of the same characters
constexpr int kSize = 256;             // pixels on a side, with a small margin around the character
constexpr int kGlyphSize = 220;
constexpr int kBaseline = 44;          // leaves room for the tails of letters like g
constexpr Color kInk = Color::Hex(0x34315A);

// FreeType isn't thread-safe: each thread has its own fonts.
struct Fonts {
    FT_Library library = nullptr;
    std::vector<FT_Face> faces{nullptr, nullptr};

    Fonts() {
        static const std::string writing = ResourceFiles().at(kWriting).Read();
        if (FT_Init_FreeType(&library) || FT_New_Memory_Face(library, reinterpret_cast<const FT_Byte*>(writing.data()), FT_Long(writing.size()), 0, &faces[0]) ||
            FT_New_Face(library, kFont, kSimplifiedChinese, &faces[1])) {
            LogError(std::string("the fonts for character pictures are missing: ") + kFont);
            faces.clear();
        }
        for (auto* face : faces) FT_Set_Pixel_Sizes(face, 0, kGlyphSize);
    }
    ~Fonts() { FT_Done_FreeType(library); }
};

// All characters share one baseline, so that a small one (一, 口, 。) keeps its place in the square.
Shared<Texture> DrawGlyph(char32_t character) {
    thread_local const Fonts fonts;
    auto found = std::ranges::find_if(fonts.faces, [&](FT_Face face) { return FT_Get_Char_Index(face, character) != 0; });
    if (found == fonts.faces.end()) return nullptr;
    FT_Face face = *found;
    if (FT_Load_Char(face, character, FT_LOAD_RENDER | FT_LOAD_NO_HINTING)) return nullptr;
    auto& glyph = *face->glyph;
    auto& bitmap = glyph.bitmap;
    if (!bitmap.width) return nullptr;
    int left = (kSize - int(glyph.advance.x >> 6)) / 2 + glyph.bitmap_left;
    auto texture = Make<Texture>(kSize, kSize);
    texture->Fill(kInk.WithAlpha(0));
    auto pixels = texture->Pixels();
    for (int y = 0; y < int(bitmap.rows); ++y) {
        int row = kBaseline + glyph.bitmap_top - 1 - y;
        if (row < 0 || row >= kSize) continue;
        for (int x = std::max(0, -left); x < std::min(int(bitmap.width), kSize - left); ++x)
            pixels[size_t((row * kSize + left + x) * 4 + 3)] = bitmap.buffer[y * bitmap.pitch + x];
    }
    return texture;
}

Shared<Texture> GlyphPicture(std::string_view path) {
    auto name = path.substr(path.rfind('/') + 1);
    auto characters = Decode(name);
    auto texture = characters.size() == 1 ? DrawGlyph(characters[0]) : nullptr;
    if (texture) {
        texture->name = name;
        texture->path = path;
    }
    return texture;
}

AssetProvider textures(typeid(Texture), [](std::string_view path) -> Shared<Asset> { return GlyphPicture(path); });
Shared<Sprite> GlyphSprite(std::string_view path) {
    auto texture = GlyphPicture(path);
    if (!texture) return nullptr;
    auto sprite = Make<Sprite>(texture);
    sprite->path = path;
    return sprite;
}
AssetProvider sprites(typeid(Sprite), [](std::string_view path) -> Shared<Asset> { return GlyphSprite(path); });

bool HasFile(const std::string& path) {
    auto next = ResourceFiles().lower_bound(ToLower(path) + ".");
    return next != ResourceFiles().end() && next->first.starts_with(ToLower(path) + ".");
}

}  // namespace

Async<Shared<Sprite>> LoadCharacter(std::string path) {
    Async<Shared<Sprite>> result;
    if (FindLoaded(path, TypeOf<Sprite>()) || HasFile(path)) {
        result.Resolve(Load<Sprite>(path));
        return result;
    }
    OnWorker([path, result] {
        auto picture = GlyphSprite(path);
        OnMainThread([path, result, picture] {
            if (picture) KeepLoaded(path, TypeOf<Sprite>(), picture);
            result.Resolve(picture);
        });
    });
    return result;
}

}  // namespace engine
