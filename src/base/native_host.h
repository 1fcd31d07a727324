#pragma once
#include <string>
#include <vector>

#include "engine/prelude.h"

// The phone's host application, which owns the window and everything outside of it. It is called by name; what it has to
// say later it sends as messages to named scene objects.
enum class HostTarget { Activity, SpellBridge };

class NativeHost {
public:
    virtual ~NativeHost() = default;
    // Answers with a bool, a text, or nothing. An unknown name throws.
    virtual Value Call(HostTarget target, std::string_view method, const std::vector<std::string>& arguments) = 0;

    static NativeHost& Instance();  // throws when there is none
    static void Install(NativeHost*);  // in place of the one before, which is back after Install(nullptr)
};

inline Value CallHost(std::string_view method, const std::vector<std::string>& arguments = {}) {
    return NativeHost::Instance().Call(HostTarget::Activity, method, arguments);
}
