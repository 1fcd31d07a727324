#pragma once
#include "account/user_api.h"

// What the server says to a login that is being tried, as checks go on with it: `begun` with the account, or with what is
// still missing. When it has refused, people are told why, and there is none. `loading` shows meanwhile.
Task<std::optional<CheckLoginData>> TryLogin(std::string loading, Task<LoginReply> login, CheckLoginData begun);

// An account outside of the app that parents can log in with. The phone's host application knows it: `Ask` has it show
// the other app, and what that says about the account comes back later as a message.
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
