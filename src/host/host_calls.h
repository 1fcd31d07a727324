#pragma once
#include <string>
#include <vector>

#include "engine/prelude.h"

class DesktopHost;
using Texts = std::vector<std::string>;

enum class HostAnswer { None, YesNo, Text };

// One native call. A line of host.conf holds its answer, or says whether it works; "no" and an empty text mean that the
// phone doesn't have it. If the key ends in ".", the first argument is appended.
struct HostCall {
    const char* name;
    int arguments;
    HostAnswer answer = HostAnswer::None;
    const char* setting = nullptr;

    // Messages that follow: `works` with the setting's value, `fails` with a reason. Written as "Object.Method", or as "Method"
    // for the first component that has it; with several receivers, separated by "|", the first that exists gets the message.
    const char* works = nullptr;
    const char* fails = nullptr;

    // What the call does on this computer.
    void (*action)(DesktopHost&, const Texts&) = nullptr;

    int secret = -1;  // index of the argument that must not be logged
};

// The Pinyin course's bridge knows all calls, the activity all but the bridge's own.
const HostCall* FindHostCall(std::string_view name, bool onBridge);
