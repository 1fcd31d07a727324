/*
 * Creates verification codes and checks them, keeping one per mobile number with the time it was
 * sent.
 */
#include "standin/text_messages.h"

#include <random>

namespace standin {

void TextMessages::Send(const std::string& mobile, int64_t now) {
    static std::random_device random;
    std::string code;
    {
        std::lock_guard lock(mutex);
        code = std::to_string(std::uniform_int_distribution(1000, 9999)(random));
        codes[mobile] = {code, now};
    }
    // Called after the lock is released, so the callback may use this object without a deadlock.
    if (deliver) deliver(mobile, code);
}

bool TextMessages::Accept(const std::string& mobile, const std::string& code, int64_t now) {
    constexpr int64_t kSecondsValid = 300;
    std::lock_guard lock(mutex);
    auto sent = codes.find(mobile);
    // Valid up to 299 seconds after sending; at 300 it has expired.
    return sent != codes.end() && sent->second.code == code && now - sent->second.at < kSecondsValid;
}

TextMessages& Messages() {
    static auto* messages = new TextMessages;
    return *messages;
}

}  // namespace standin
