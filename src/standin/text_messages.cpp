#include "standin/text_messages.h"

#include <random>

namespace standin {

void TextMessages::Send(const std::string& mobile) {
    static std::random_device random;
    std::string code;
    {
        std::lock_guard lock(mutex);
        code = std::to_string(std::uniform_int_distribution(1000, 9999)(random));
        codes[mobile] = code;
    }
    if (deliver) deliver(mobile, code);
}

bool TextMessages::Accept(const std::string& mobile, const std::string& code) {
    std::lock_guard lock(mutex);
    auto sent = codes.find(mobile);
    if (sent == codes.end() || sent->second != code) return false;
    codes.erase(sent);
    return true;
}

TextMessages& Messages() {
    static auto* messages = new TextMessages;
    return *messages;
}

}  // namespace standin
