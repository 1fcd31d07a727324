#pragma once
#include <string>
#include <vector>

#include "engine/prelude.h"

class DesktopHost;
using Texts = std::vector<std::string>;

enum class HostAnswer { None, YesNo, Text };

// One native call. What it answers and whether it works is a line of host.conf; "no" and an empty text mean that the
// phone hasn't got it. A key that ends in "." is completed by the first argument.
struct HostCall {
    const char* name;
    int arguments;
    HostAnswer answer = HostAnswer::None;
    const char* setting = nullptr;

    // Messages that follow: with what the setting says, or with a reason. Written as "Object.Method", or as "Method" for
    // the first component that has it; several choices, the first that is there, are parted by "|".
    const char* works = nullptr;
    const char* fails = nullptr;

    // What it does on this computer.
    void (*action)(DesktopHost&, const Texts&) = nullptr;

    int secret = -1;  // the argument that no log may show
};

// The Pinyin course's bridge knows all of them, the activity not those of the bridge alone.
const HostCall* FindHostCall(std::string_view name, bool onBridge);
