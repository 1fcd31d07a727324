#pragma once
#include <string>
#include <string_view>

namespace engine {

// Everything but letters, digits and "-._~" as %XX of its UTF-8 bytes.
std::string PercentEncode(std::string_view text);
// Bytes that are no escapes stay as they are.
std::string PercentDecode(std::string_view text);

// The same as forms have it: a blank is "+".
std::string FormEncode(std::string_view text);
std::string FormDecode(std::string_view text);

// A whole address as it travels: only blanks and characters beyond ASCII, which people write into addresses, are encoded.
std::string EncodeAddress(std::string_view url);

// Where a link on the page at `base` leads; empty when that is nowhere.
std::string ResolveAddress(const std::string& base, const std::string& link);

}  // namespace engine
