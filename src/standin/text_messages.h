#pragma once
#include <functional>
#include <map>
#include <mutex>
#include <string>

namespace standin {

// Verification codes, sent to phones as text messages. Can be used from any thread.
class TextMessages {
public:
    // Sends a new code, which replaces the last one for this phone.
    void Send(const std::string& mobile, int64_t now);
    // A code is valid for five minutes, even repeatedly: a login that asks for more data sends it again.
    bool Accept(const std::string& mobile, const std::string& code, int64_t now);

    // Delivers the messages. Like `served`, it is called on the thread that answers the request.
    std::function<void(const std::string& mobile, const std::string& code)> deliver;
    std::function<void()> served;  // a number has been linked, so its code is no longer needed

private:
    std::mutex mutex;
    struct Sent {
        std::string code;
        int64_t at = 0;  // in seconds since 1970
    };
    std::map<std::string, Sent> codes;
};

TextMessages& Messages();

}  // namespace standin
