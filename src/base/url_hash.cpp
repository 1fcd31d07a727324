#include "base/url_hash.h"

#include "engine/base/text.h"

int32_t UrlHash(std::string_view url) {
    uint32_t sums[2] = {5381, 5381};  // one for characters at even places, one for odd
    auto units = engine::ToUtf16(url);
    for (size_t i = 0; i < units.size(); ++i) sums[i % 2] = (sums[i % 2] * 33) ^ units[i];
    return int32_t(sums[0] + sums[1] * 1566083941u);
}
