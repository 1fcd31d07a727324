#pragma once
#include <string>
#include <string_view>

namespace engine {

// Encodes everything but letters, digits and "-._~" as the %XX of its UTF-8 bytes.
std::string PercentEncode(std::string_view text);
// Anything that isn't a valid escape stays as it is.
std::string PercentDecode(std::string_view text);

// The same for form fields, where a blank is "+".
std::string FormEncode(std::string_view text);
std::string FormDecode(std::string_view text);

// A whole address, ready to be sent: encodes only blanks and characters beyond ASCII, which people write into addresses.
std::string EncodeAddress(std::string_view url);

// The address that a link on the page at `base` leads to; empty if it leads nowhere.
std::string ResolveAddress(const std::string& base, const std::string& link);

}  // namespace engine
