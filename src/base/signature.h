#pragma once
#include <string>
#include <string_view>

// How requests prove that they come from the app. The client signs with these functions, and the built-in servers
// check with them. A signature covers an address's query as it is sent, not the path; `key` is the channel's signing key.

// The "key=value" pairs of a query, ordered by key. Pairs without a value, or with a second "=", are left out. Throws
// when a key appears twice.
std::string OrderedQuery(std::string_view query, bool encodeValues = true);

// Header "app-sign" of all courses but Pinyin, and of the app centre.
std::string CourseSignature(std::string_view url, std::string_view key);

// Header "sign" of the Pinyin course, which covers the channel and the time stamp of the request too.
std::string SpellSignature(std::string_view url, int channelId, int64_t timestamp, std::string_view key);
