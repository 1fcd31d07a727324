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
    void Send(const std::string& mobile);
    // True once for each code.
    bool Accept(const std::string& mobile, const std::string& code);

    // Where the messages go. Called on the thread that answers.
    std::function<void(const std::string& mobile, const std::string& code)> deliver;

private:
    std::mutex mutex;
    std::map<std::string, std::string> codes;
};

TextMessages& Messages();

}  // namespace standin
