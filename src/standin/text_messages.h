#pragma once
#include <functional>
#include <map>
#include <mutex>
#include <string>

namespace standin {

// Verification codes, each sent to a phone as a text message. Any thread.
class TextMessages {
public:
    // Sends a new code, which replaces the last one for this phone.
    void Send(const std::string& mobile, int64_t now);
    // For five minutes: a login that asks for more comes again with the same code.
    bool Accept(const std::string& mobile, const std::string& code, int64_t now);

    // Where the messages go. Called on the thread that answers, as `served` is.
    std::function<void(const std::string& mobile, const std::string& code)> deliver;
    std::function<void()> served;  // a number is bound: its code isn't asked for again

private:
    std::mutex mutex;
    struct Sent {
        std::string code;
        int64_t at = 0;  // seconds since 1970
    };
    std::map<std::string, Sent> codes;
};

TextMessages& Messages();

}  // namespace standin
