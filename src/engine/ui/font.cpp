/*
 * Measures and draws single characters with FreeType and caches both results. `Advance` gives
 * widths independent of size, while `Draw` returns a coverage picture for one size, shift and
 * outline, made by `Render` on first use. Both first ask `FallbackFor` whether the standard font
 * must stand in for a missing character. Each font owns one FreeType face, whose current size is
 * changed as needed.
 */
#include "engine/ui/font.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_STROKER_H

#include "engine/scene/resources.h"

SC_CLASS(engine::Font, engine::Asset)

namespace engine {
namespace {

constexpr size_t kKeptBytes = 16 << 20;
constexpr const char* kStandardFiles[] = {"/usr/share/fonts/opentype/noto/NotoSansCJK-Regular.ttc",
                                          "/usr/share/fonts/opentype/noto/NotoSansCJK-Bold.ttc"};
constexpr int kChineseFace = 2;  // the first one has Japanese shapes

FT_Library Library() {
    static FT_Library library = [] {
        FT_Library made = nullptr;
        if (FT_Init_FreeType(&made)) throw std::runtime_error("FreeType doesn't start");
        return made;
    }();
    return library;
}

AssetKind fonts(typeid(Font), {"ttf", "otf", "ttc"}, [](const AssetFile& file) -> Shared<Asset> { return Make<Font>(file.bytes); });

}  // namespace

struct Font::Face {
    FT_Face face = nullptr;
    int size = 0;

    ~Face() {
        if (face) FT_Done_Face(face);
    }
    void SetSize(int sixtyFourths) {
        if (size == sixtyFourths) return;
        size = sixtyFourths;
        // Sizes are in 1/64 point, and at 72 dots per inch a point is one pixel.
        FT_Set_Char_Size(face, 0, size, 72, 72);
    }
};

Font::Font(std::string fileBytes) : bytes(std::move(fileBytes)), face(std::make_shared<Face>()) {
    // FreeType doesn't copy this memory, so `bytes` must stay unchanged for as long as the face is
    // in use.
    if (FT_New_Memory_Face(Library(), reinterpret_cast<const FT_Byte*>(bytes.data()), FT_Long(bytes.size()), 0, &face->face))
        throw std::runtime_error("not a font");
}
Font::Font(const char* file, int index) : face(std::make_shared<Face>()) {
    path = file;
    if (FT_New_Face(Library(), file, index, &face->face)) throw std::runtime_error(path + " is missing; install fonts-noto-cjk");
}
Font::~Font() { Font::OnUnload(); }

void Font::OnUnload() {
    face = nullptr;
    pictures.clear();
}

Font& Font::Standard(bool bold) {
    static Shared<Font> fonts[2];
    auto& font = fonts[bold];
    if (!font) font = Make<Font>(kStandardFiles[bold], kChineseFace);
    return *font;
}

// Characters that a font lacks come from the standard one, whose strokes are as light as those of the writing font.
Font* Font::FallbackFor(char32_t character) const {
    auto& standard = Standard();
    // The standard fonts never fall back, which ends the recursion in `Advance` and `Draw`. A
    // character they lack too has index 0, the font's sign for a missing glyph.
    return this == &standard || this == &Standard(true) || FT_Get_Char_Index(face->face, character) ? nullptr : &standard;
}

float Font::Advance(char32_t character) {
    auto known = advances.find(character);
    if (known != advances.end()) return known->second;
    float advance = 0;
    if (auto* other = FallbackFor(character))
        advance = other->Advance(character);
    else if (!FT_Load_Glyph(face->face, FT_Get_Char_Index(face->face, character), FT_LOAD_NO_SCALE))
        advance = float(face->face->glyph->advance.x) / float(face->face->units_per_EM);
    advances[character] = advance;
    return advance;
}

const GlyphPicture& Font::Draw(char32_t character, float pixels, int shift, float outline) {
    if (auto* other = FallbackFor(character)) return other->Draw(character, pixels, shift, outline);
    // Sizes are rounded to 1/64 pixel, so 20.5 becomes 1312, and nearly equal sizes share a
    // picture. The smallest is 64, one pixel.
    Key key{character, std::max(64, int(std::lround(pixels * 64))), shift, int(std::lround(outline * 64))};
    auto known = pictures.find(key);
    if (known != pictures.end()) return known->second;
    // The whole cache is emptied at once, which ends references returned earlier; a caller must be
    // done with a picture before it draws the next. The check comes before rendering, so the last
    // picture may exceed the limit.
    if (pictureBytes > kKeptBytes) {
        pictures.clear();
        pictureBytes = 0;
    }
    auto picture = Render(key);
    pictureBytes += picture.coverage.size() + sizeof(GlyphPicture);
    return pictures[key] = std::move(picture);
}

GlyphPicture Font::Render(const Key& key) {
    face->SetSize(key.size);
    FT_Glyph glyph = nullptr;
    // Embedded bitmaps are refused because the stroker needs an outline.
    if (FT_Load_Glyph(face->face, FT_Get_Char_Index(face->face, key.character), FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP)) return {};
    if (FT_Get_Glyph(face->face->glyph, &glyph)) return {};
    if (key.outline > 0) {
        FT_Stroker stroker = nullptr;
        FT_Stroker_New(Library(), &stroker);
        FT_Stroker_Set(stroker, key.outline, FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
        // Takes the outer border only and replaces `glyph`, freeing the old one. The result is the
        // letter widened on all sides by the outline.
        FT_Glyph_StrokeBorder(&glyph, stroker, false, true);
        FT_Stroker_Done(stroker);
    }
    GlyphPicture picture;
    // A shift counts quarter pixels: 3 gives 48/64, or 0.75 pixel to the right.
    FT_Vector pen{key.shift * 16, 0};
    if (!FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, &pen, true)) {
        auto* drawn = reinterpret_cast<FT_BitmapGlyph>(glyph);
        auto& bitmap = drawn->bitmap;
        picture = {drawn->left, drawn->top, int(bitmap.width), int(bitmap.rows), {}};
        for (unsigned y = 0; y < bitmap.rows; ++y) {
            // Rows in the bitmap may be padded to `pitch` bytes; only `width` of them are copied,
            // so `coverage` has no gaps.
            auto* row = bitmap.buffer + std::ptrdiff_t(y) * bitmap.pitch;
            picture.coverage.insert(picture.coverage.end(), row, row + bitmap.width);
        }
    }
    // Frees the bitmap, or the outline if the conversion failed, as `glyph` then still holds that.
    FT_Done_Glyph(glyph);
    return picture;
}

}  // namespace engine
