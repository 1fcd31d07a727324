#pragma once
#include <string>
#include <vector>

#include "engine/prelude.h"

// The phone's host application, which owns the window and everything outside it. Its methods are called by name; later
// news arrives as messages to named scene objects.
enum class HostTarget { Activity, SpellBridge };

class NativeHost {
public:
    virtual ~NativeHost() = default;
    // Answers with a bool, a text, or nothing. An unknown name throws.
    virtual Value Call(HostTarget target, std::string_view method, const std::vector<std::string>& arguments) = 0;

    static NativeHost& Instance();  // throws when there is none
    static void Install(NativeHost*);  // replaces the previous one, which Install(nullptr) brings back
};

inline Value CallHost(std::string_view method, const std::vector<std::string>& arguments = {}) {
    return NativeHost::Instance().Call(HostTarget::Activity, method, arguments);
}
