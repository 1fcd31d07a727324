#pragma once
#include <cstdint>
#include <string_view>

// Names the files that keep pictures and sounds from servers: always the same number for the same address.
int32_t UrlHash(std::string_view url);
