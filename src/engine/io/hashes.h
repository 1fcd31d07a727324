#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// Digests as raw bytes; `HexText` makes them readable, in lower case.
std::string Md5(std::string_view bytes);
std::string Sha1(std::string_view bytes);
std::string HexText(std::string_view bytes);
std::string Secret();  // 32 digits and letters that nobody can guess

std::string Base64(std::string_view bytes);
std::string UrlSafeBase64(std::string_view bytes);  // "-" and "_" in place of "+" and "/"
// Either alphabet, with or without "=" at the end; blanks and line breaks are skipped. None if the text is anything else.
std::optional<std::string> FromBase64(std::string_view text);

// The name that the object store gives to a file of this content. None when the file can't be read.
std::optional<std::string> ObjectStoreHash(const std::string& path);
std::string ObjectStoreHashOf(std::string_view bytes);

// AES with a 256-bit key and padding. Deciphering gives none if the key doesn't fit the text.
std::string EncipherCbc(std::string_view plain, std::string_view key, std::string_view start);
std::string EncipherEcb(std::string_view plain, std::string_view key);
std::optional<std::string> DecipherCbc(std::string_view ciphered, std::string_view key, std::string_view start);
std::optional<std::string> DecipherEcb(std::string_view ciphered, std::string_view key);

// The older Chinese encoding with its usual extension; characters that it lacks become "?".
std::string ToGb2312(std::string_view utf8);
std::string FromGb2312(std::string_view bytes);

}  // namespace engine
