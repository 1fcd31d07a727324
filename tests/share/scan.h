/*
 * Finds codes in a texture with zbar and returns the first one's text, or an empty string.
 */
#pragma once
#include <zbar.h>

#include "engine/gfx/texture.h"

// What a phone's camera would read in the picture.
inline std::string Scan(const engine::Texture& picture) {
    std::vector<uint8_t> grey;
    // Row 0 is the bottom of a texture, while zbar expects the top row first.
    for (int y = picture.Height() - 1; y >= 0; --y)
        for (int x = 0; x < picture.Width(); ++x) grey.push_back(uint8_t(picture.Pixel(x, y).g * 255));
    zbar::Image image(unsigned(picture.Width()), unsigned(picture.Height()), "Y800", grey.data(), grey.size());
    zbar::ImageScanner scanner;
    scanner.scan(image);
    auto first = image.symbol_begin();
    return first == image.symbol_end() ? "" : first->get_data();
}
