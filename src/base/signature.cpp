/*
 * Builds the MD5 texts that sign a request. Both signatures take the query out of the address,
 * sort its pairs by key and append the signing key before hashing, so the order of parameters in
 * the address doesn't matter.
 */
#include "base/signature.h"

#include "engine/io/hashes.h"
#include "engine/prelude.h"

namespace {

std::vector<std::string> Pieces(std::string_view text, std::string_view separator) {
    auto pieces = Split(text, separator);
    std::erase(pieces, "");
    return pieces;
}

// Unlike the usual encoding, this one leaves "(", ")", "*" and "~" alone and writes lower-case digits.
std::string EncodeSigned(const std::string& value) {
    constexpr std::string_view kEncoded = "@&;:<>=?\"'/\\!#%+$,{}|^[]`";
    constexpr char kDigits[] = "0123456789abcdef";
    std::string text;
    // Works byte by byte, so one character can give several groups: "é" in UTF-8 becomes "%c3%a9".
    for (char c : value) {
        if (c == ' ') text += '+';
        else if (c > ' ' && c < 127 && kEncoded.find(c) == kEncoded.npos) text += c;
        else text.append({'%', kDigits[uint8_t(c) >> 4], kDigits[uint8_t(c) & 15]});
    }
    return text;
}

// An address with two question marks counts as one without a query.
std::string QueryOf(std::string_view url) {
    auto pieces = Pieces(url, "?");
    return pieces.size() == 2 ? pieces[1] : "";
}

std::string Digest(const std::string& text) { return ToUpper(HexText(Md5(text))); }

}  // namespace

std::string OrderedQuery(std::string_view query, bool encodeValues) {
    std::map<std::string, std::string> pairs;
    for (auto& piece : Pieces(query, "&")) {
        auto parts = Pieces(piece, "=");
        if (parts.size() != 2) continue;
        if (!pairs.emplace(parts[0], encodeValues ? EncodeSigned(parts[1]) : parts[1]).second)
            throw BadValue("the query names \"" + parts[0] + "\" twice");
    }
    std::string text;
    for (auto& [key, value] : pairs) text.append(text.empty() ? "" : "&").append(key).append("=").append(value);
    return text;
}

std::string CourseSignature(std::string_view url, std::string_view key) {
    // The signing key is appended after the change to lower case and keeps its own case:
    // "?b=X&a=1" with the key "K" hashes "a=1&b=xK".
    return Digest(ToLower(OrderedQuery(QueryOf(url))).append(key));
}

std::string SpellSignature(std::string_view url, int channelId, int64_t timestamp, std::string_view key) {
    auto query = QueryOf(url);
    if (query.find("channel_id") == query.npos)
        query += (query.empty() ? "channel_id=" : "&channel_id=") + std::to_string(channelId);
    // Added before the sort, so it takes its place by key. An address that already gives "ts" a
    // value makes OrderedQuery throw.
    query += "&ts=" + std::to_string(timestamp);
    bool encodeValues = url.find("app-startup-for-corvent") != url.npos;
    return Digest(OrderedQuery(query, encodeValues).append(key));
}
