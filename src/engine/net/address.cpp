/*
 * Converts text to percent escapes and back, and resolves links against a base address. The form
 * variants wrap the plain ones and differ only in how they treat blanks and plus signs. Links are
 * resolved by libcurl's URL functions.
 */
#include "engine/net/address.h"

#include <curl/curl.h>

#include <memory>

#include "engine/base/text.h"

namespace engine {
namespace {

bool IsPlain(char c) {
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '-' || c == '.' ||
           c == '_' || c == '~';
}

int HexDigit(char c) {
    if (c >= '0' && c <= '9') return c - '0';
    // Setting bit 32 folds capitals onto small letters: 'A' is 65, and 65 | 32 is 97, 'a'.
    c = char(c | 32);
    return c >= 'a' && c <= 'f' ? c - 'a' + 10 : -1;
}

}  // namespace

std::string PercentEncode(std::string_view text) {
    constexpr char kDigits[] = "0123456789ABCDEF";
    std::string result;
    for (char c : text) {
        if (IsPlain(c)) result += c;
        else result.append({'%', kDigits[uint8_t(c) >> 4], kDigits[uint8_t(c) & 15]});
    }
    return result;
}

std::string PercentDecode(std::string_view text) {
    std::string result;
    for (size_t i = 0; i < text.size(); ++i) {
        // Both stay -1 unless two hex digits follow, so "%4" and "%zz" are copied as they stand,
        // while "%41" becomes 'A'.
        int high = text[i] == '%' && i + 2 < text.size() ? HexDigit(text[i + 1]) : -1;
        int low = high >= 0 ? HexDigit(text[i + 2]) : -1;
        if (low < 0) {
            result += text[i];
        } else {
            result += char(high << 4 | low);
            i += 2;
        }
    }
    return result;
}

std::string FormEncode(std::string_view text) { return Replace(PercentEncode(text), "%20", "+"); }
// Plus signs go first, so that an escaped one survives: "a%2Bb+c" gives "a+b c".
std::string FormDecode(std::string_view text) { return PercentDecode(Replace(std::string(text), "+", " ")); }

std::string EncodeAddress(std::string_view url) {
    std::string result;
    // '%' passes unchanged, so escapes already in the address aren't encoded twice.
    for (char c : url) result += c > ' ' && c < 127 ? std::string(1, c) : PercentEncode({&c, 1});
    return result;
}

std::string ResolveAddress(const std::string& base, const std::string& link) {
    auto scheme = link.substr(0, link.find_first_of(":/?#"));
    if (EqualIgnoreCase(scheme, "javascript")) return {};
    if (scheme.size() < link.size() && link[scheme.size()] == ':') return link;  // complete already: "app://share" is no path

    constexpr unsigned kFlags = CURLU_NON_SUPPORT_SCHEME | CURLU_URLENCODE;
    std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> address(curl_url(), curl_url_cleanup);
    curl_url_set(address.get(), CURLUPART_URL, base.c_str(), kFlags);
    char* resolved = nullptr;
    // Setting a relative link on a handle that holds an address resolves it: "../c" on a page at
    // "/a/b" leads to "/c".
    if (link.empty() || curl_url_set(address.get(), CURLUPART_URL, link.c_str(), kFlags) != CURLUE_OK ||
        curl_url_get(address.get(), CURLUPART_URL, &resolved, 0) != CURLUE_OK)
        return {};
    std::string result = resolved;
    curl_free(resolved);
    return result;
}

}  // namespace engine
