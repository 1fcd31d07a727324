#include "base/native_host.h"

namespace {
NativeHost* installed = nullptr;
}

void NativeHost::Install(NativeHost* host) { installed = host; }
NativeHost& NativeHost::Instance() {
    if (!installed) throw std::logic_error("no host application is installed");
    return *installed;
}
