/*
 * Keeps a stack of host pointers without owning them: a host must outlive its time on it.
 */
#include "base/native_host.h"

namespace {
std::vector<NativeHost*> installed;
}

void NativeHost::Install(NativeHost* host) {
    if (host) installed.push_back(host);
    else if (!installed.empty()) installed.pop_back();
}
NativeHost& NativeHost::Instance() {
    if (installed.empty()) throw std::logic_error("no host application is installed");
    return *installed.back();
}
