/*
 * Enciphers and deciphers replies in CBC mode with the deployment's key and vector, with two
 * Base64 layers around the result. `OpenReply` opens an envelope whose data is such text and hands
 * back unchanged what it can't open; an empty result means the inner reply's time is too far from
 * the server's.
 */
#include "base/reply_cipher.h"

#include "base/application_util.h"
#include "base/data_converter.h"
#include "base/deployment.h"
#include "base/json_data_converter.h"
#include "engine/io/hashes.h"

namespace {

constexpr int64_t kFreshSeconds = 86400;

std::string FromBase64OrThrow(std::string_view text) {
    auto bytes = FromBase64(text);
    if (!bytes || bytes->empty()) throw BadValue("the reply isn't enciphered");
    return *bytes;
}

}  // namespace

std::string EncipherReply(const std::string& reply) {
    return Base64(Base64(EncipherCbc(reply, Deployment("cipher.key"), Deployment("cipher.vector"))));
}

// Throws `BadValue` if either Base64 layer is malformed or empty, but returns nullopt if
// deciphering fails. `OpenReply` answers both with the reply as it came.
std::optional<std::string> DecipherReply(const std::string& data) {
    auto ciphered = FromBase64OrThrow(FromBase64OrThrow(data));
    auto plain = DecipherCbc(ciphered, Deployment("cipher.key"), Deployment("cipher.vector"));
    if (!plain) LogError("CryptographicException === the reply doesn't fit the key");
    constexpr std::string_view kByteOrderMark = "\xEF\xBB\xBF";
    if (plain && plain->starts_with(kByteOrderMark)) plain->erase(0, kByteOrderMark.size());
    return plain;
}

std::optional<std::string> OpenReply(const std::string& reply) {
    auto envelope = Json::Parse(reply);
    if (!envelope || JsonDataConverter::GetInt(*envelope, "err_code", -1) != 0) return reply;
    auto cipheredData = (*envelope)["data"];
    if (cipheredData.GetKind() != Json::Kind::Text) return reply;
    std::optional<std::string> inner;
    try {
        inner = DecipherReply(cipheredData.To<std::string>());
    } catch (const BadValue&) {
        return reply;
    }
    auto innerEnvelope = Json::Parse(inner.value_or(""));
    if (!innerEnvelope || (*innerEnvelope)["data"].IsMissing()) return reply;
    int64_t made = JsonDataConverter::GetInt64((*innerEnvelope)["data"], "response_time");
    // The gap counts in both directions and the limit is included: 86400 passes, 86401 gives
    // nullopt.
    bool isFresh = std::abs(std::abs(made) - std::abs(ApplicationUtil::ServerTime())) <= kFreshSeconds;
    return isFresh ? inner : std::nullopt;
}
