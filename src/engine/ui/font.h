#pragma once
#include <unordered_map>

#include "engine/core/asset.h"
#include "engine/core/registry.h"

namespace engine {

// How much of each pixel a character covers, top row first. `left` and `top` lead from the pen to its upper left corner.
struct GlyphPicture {
    int left = 0, top = 0, width = 0, height = 0;
    std::vector<uint8_t> coverage;
};

// Measures and draws characters, and keeps the results. Main thread only.
class Font : public Asset {
public:
    Font() = default;
    explicit Font(std::string fileBytes);
    Font(const char* file, int face);
    ~Font() override;

    // Noto Sans in its Chinese form, which has every character that the program shows.
    static Font& Standard(bool bold = false);

    float Advance(char32_t character);  // width for a size of 1
    // `shift` moves the pen to the right, in quarters of a pixel. With an `outline`, draws the character's shape
    // widened by that many pixels.
    const GlyphPicture& Draw(char32_t character, float pixels, int shift = 0, float outline = 0);

protected:
    void OnUnload() override;

private:
    struct Face;
    struct Key {
        char32_t character;
        int size, shift, outline;
        bool operator==(const Key&) const = default;
    };
    struct KeyHash {
        size_t operator()(const Key& k) const {
            return std::hash<uint64_t>()(uint64_t(k.character) << 40 ^ uint64_t(k.size) << 16 ^ uint64_t(k.outline) << 2 ^ uint64_t(k.shift));
        }
    };
    GlyphPicture Render(const Key&);
    Font* FallbackFor(char32_t character) const;

    std::string bytes;
    std::shared_ptr<Face> face;
    std::unordered_map<char32_t, float> advances;
    std::unordered_map<Key, GlyphPicture, KeyHash> pictures;
    size_t pictureBytes = 0;
};

}  // namespace engine
