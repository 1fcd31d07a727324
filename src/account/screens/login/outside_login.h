#pragma once
#include "account/user_api.h"

// Waits for the server's answer to `login`, with the text `loading` on the screen. Returns `begun`, completed with the
// account or with what the checks must still ask for. None when the server has refused, which people are told.
Task<std::optional<CheckLoginData>> TryLogin(std::string loading, Task<LoginReply> login, CheckLoginData begun);

// An account outside the app that parents can log in with. `Ask` makes the phone's host application show the other app,
// whose answer about the account comes back later as a message.
struct OutsideLogin {
    LoginType type;
    const char* hostCall;
    std::vector<std::string> arguments;
    const char* loading;
    const char* failure;  // what people read before the host's own words
    Task<LoginReply> (*logIn)(const Course&, std::string data, std::string pushToken);

    static const OutsideLogin& Of(LoginType);

    void Ask() const;
    Task<std::optional<CheckLoginData>> Try(const Course&, const std::string& data, const std::string& pushToken = {}) const;
    void ShowFailure(const std::string& message) const;
};
