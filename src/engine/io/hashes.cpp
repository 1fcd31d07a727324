/*
 * Makes digests, random secrets, Base64, object store names, AES ciphers and GBK text with the
 * help of OpenSSL and ICU. The public functions are mostly thin fronts of a few shared helpers.
 * Both object store functions cut the content into blocks of `kStoreBlock` bytes and join the
 * digests for `StoreName`, so a change to one must be made in the other. Unreadable input gives
 * none in the functions that return an optional, while a key of the wrong length throws.
 */
#include "engine/io/hashes.h"

#include <fcntl.h>
#include <openssl/evp.h>
#include <openssl/rand.h>
#include <unicode/ucnv.h>
#include <unistd.h>

#include <memory>
#include <stdexcept>

#include "engine/base/text.h"

namespace engine {
namespace {

constexpr size_t kStoreBlock = 4 << 20;

std::string Digest(const EVP_MD* kind, std::string_view bytes) {
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned length = 0;
    if (!EVP_Digest(bytes.data(), bytes.size(), digest, &length, kind, nullptr))
        throw std::runtime_error("digest not available");
    return {reinterpret_cast<char*>(digest), length};
}

// One block is named by its digest, several by the digest of their joined digests.
std::string StoreName(const std::string& digests) {
    // A SHA-1 digest has 20 bytes, so more than that means several blocks: 5 MiB give two digests,
    // 40 bytes, which are digested once more. Either way 21 bytes get encoded, which makes 28
    // characters without "=".
    bool isOneBlock = digests.size() <= 20;
    return UrlSafeBase64(isOneBlock ? "\x16" + digests : "\x96" + Sha1(digests));
}

std::string EncodeBase64(std::string_view bytes, const char* digits) {
    std::string text;
    text.reserve((bytes.size() + 2) / 3 * 4);
    for (size_t i = 0; i < bytes.size(); i += 3) {
        uint32_t group = 0;
        // Missing bytes at the end count as zero, and the digits that would hold nothing else
        // become "=". The single byte "M" (77) makes the group 0x4D0000, whose first digits are 19
        // and 16: "TQ==".
        for (size_t k = 0; k < 3; ++k) group = group << 8 | (i + k < bytes.size() ? uint8_t(bytes[i + k]) : 0u);
        for (size_t k = 0; k < 4; ++k) text += i + k > bytes.size() ? '=' : digits[group >> (18 - 6 * k) & 63];
    }
    return text;
}

int Base64Digit(char c) {
    if (c >= 'A' && c <= 'Z') return c - 'A';
    if (c >= 'a' && c <= 'z') return c - 'a' + 26;
    if (c >= '0' && c <= '9') return c - '0' + 52;
    return c == '+' || c == '-' ? 62 : c == '/' || c == '_' ? 63 : -1;
}

std::optional<std::string> Aes(const EVP_CIPHER* kind, bool encipher, std::string_view in, std::string_view key,
                               std::string_view start) {
    // ECB has no start block, so `start` may be empty there; CBC needs one of 16 bytes.
    if (key.size() != 32 || (EVP_CIPHER_iv_length(kind) && start.size() != 16))
        throw std::invalid_argument("the cipher key has the wrong length");
    std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    auto bytes = [](auto text) { return reinterpret_cast<const unsigned char*>(text.data()); };
    // Padding adds 1 to 16 bytes, so 16 bytes become 32 when enciphered. The room is enough for
    // both directions.
    std::string out(in.size() + 32, 0);
    auto* target = reinterpret_cast<unsigned char*>(out.data());
    int length = 0, rest = 0;
    // When deciphering, the last call fails if the padding at the end isn't valid or the length
    // isn't a multiple of the block.
    if (!EVP_CipherInit_ex(context.get(), kind, nullptr, bytes(key), bytes(start), encipher) ||
        !EVP_CipherUpdate(context.get(), target, &length, bytes(in), int(in.size())) ||
        !EVP_CipherFinal_ex(context.get(), target + length, &rest))
        return std::nullopt;
    out.resize(size_t(length + rest));
    return out;
}

std::string Convert(const char* to, const char* from, std::string_view text) {
    // A byte of GBK makes at most three of UTF-8, even if ICU puts a replacement character in its
    // place, and text doesn't grow in the other direction. A failed conversion gives an empty
    // text.
    std::string result(text.size() * 3 + 8, 0);
    UErrorCode status = U_ZERO_ERROR;
    int length = ucnv_convert(to, from, result.data(), int(result.size()), text.data(), int(text.size()), &status);
    result.resize(U_SUCCESS(status) ? size_t(length) : 0);
    return result;
}

}  // namespace

std::string Md5(std::string_view bytes) { return Digest(EVP_md5(), bytes); }
std::string Sha1(std::string_view bytes) { return Digest(EVP_sha1(), bytes); }

std::string HexText(std::string_view bytes) {
    constexpr char kDigits[] = "0123456789abcdef";
    std::string text;
    // The casts keep bytes from 128 up from becoming negative indexes: 0xA7 gives "a7".
    for (char c : bytes) text.append({kDigits[uint8_t(c) >> 4], kDigits[uint8_t(c) & 15]});
    return text;
}

std::string Secret() {
    std::string bytes(16, 0);
    if (RAND_bytes(reinterpret_cast<unsigned char*>(bytes.data()), int(bytes.size())) != 1)
        throw std::runtime_error("OpenSSL has no random numbers");
    return HexText(bytes);
}

std::string Base64(std::string_view bytes) {
    return EncodeBase64(bytes, "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/");
}
std::string UrlSafeBase64(std::string_view bytes) {
    return EncodeBase64(bytes, "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_");
}

std::optional<std::string> FromBase64(std::string_view text) {
    std::string bytes;
    uint32_t group = 0;
    int count = 0;
    bool ended = false;
    for (char c : text) {
        if (c == ' ' || c == '\t' || c == '\r' || c == '\n') continue;
        if (c == '=') {
            ended = true;
            continue;
        }
        int digit = Base64Digit(c);
        if (digit < 0 || ended) return std::nullopt;
        group = group << 6 | uint32_t(digit);
        int place = count++ % 4;  // in a group of four digits, which hold three bytes
        // From the second digit on, each one completes a byte. "TQ" gives 19 and 16, so the group
        // is 1232, and shifted right by 4 that is 77, "M". Older bits that stay in the group are
        // masked off.
        if (place > 0) bytes += char(group >> (6 - 2 * place) & 255);
    }
    // One digit left over has only 6 bits, too few for a byte.
    if (count % 4 == 1) return std::nullopt;
    return bytes;
}

std::string ObjectStoreHashOf(std::string_view bytes) {
    // The first block is taken outside the loop, so that empty content has a digest, too.
    std::string digests = Sha1(bytes.substr(0, kStoreBlock));
    for (size_t at = kStoreBlock; at < bytes.size(); at += kStoreBlock) digests += Sha1(bytes.substr(at, kStoreBlock));
    return StoreName(digests);
}

std::optional<std::string> ObjectStoreHash(const std::string& path) {
    int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0) return std::nullopt;
    std::string block(kStoreBlock, 0), digests;
    size_t filled = 0;
    ssize_t count;
    // A read may return less than was asked for, so a block is digested only once it is full;
    // otherwise the borders would depend on the reads.
    while ((count = read(file, block.data() + filled, block.size() - filled)) > 0) {
        filled += size_t(count);
        if (filled < block.size()) continue;
        digests += Sha1(block);
        filled = 0;
    }
    close(file);
    if (count < 0) return std::nullopt;
    // Digests the shorter last block. An empty file gets the digest of no bytes, and one of
    // exactly 4 MiB gets no extra block, just as in `ObjectStoreHashOf`.
    if (filled || digests.empty()) digests += Sha1({block.data(), filled});
    return StoreName(digests);
}

std::string EncipherCbc(std::string_view plain, std::string_view key, std::string_view start) {
    return Aes(EVP_aes_256_cbc(), true, plain, key, start).value();
}
std::string EncipherEcb(std::string_view plain, std::string_view key) {
    return Aes(EVP_aes_256_ecb(), true, plain, key, {}).value();
}
std::optional<std::string> DecipherCbc(std::string_view ciphered, std::string_view key, std::string_view start) {
    return Aes(EVP_aes_256_cbc(), false, ciphered, key, start);
}
std::optional<std::string> DecipherEcb(std::string_view ciphered, std::string_view key) {
    return Aes(EVP_aes_256_ecb(), false, ciphered, key, {});
}

// ICU writes the byte 0x1A for characters that GBK lacks. One that was in the text itself becomes
// "?" as well.
std::string ToGb2312(std::string_view utf8) { return Replace(Convert("GBK", "UTF-8", utf8), "\x1A", "?"); }
std::string FromGb2312(std::string_view bytes) { return Convert("UTF-8", "GBK", bytes); }

}  // namespace engine
