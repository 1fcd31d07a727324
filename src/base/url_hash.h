#pragma once
#include <cstdint>
#include <string_view>

// Names the files in which pictures and sounds of servers are kept: always the same number for the same address.
int32_t UrlHash(std::string_view url);
