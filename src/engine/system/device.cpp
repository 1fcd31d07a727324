/*
 * Describes the machine and passes requests on to the system, the window and the browser. The
 * description is gathered once, at the first `Device::Get`, and then stays open to changes for the
 * rest of the run. Web addresses pass `IsWebAddress` before they reach a function set by the host
 * or the system's browser.
 */
#include "engine/system/device.h"

#include <SDL.h>
#include <spawn.h>
#include <sys/utsname.h>
#include <sys/wait.h>

#include <cstring>
#include <fstream>
#include <string_view>
#include <thread>

#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/core/registry.h"
#include "engine/gfx/screen.h"
#include "engine/io/hashes.h"
#include "engine/net/http.h"
#include "engine/run/window.h"

SC_STATIC(engine::Device, Get, ScreenWidth, ScreenHeight, KeepAwake, RequestOrientation, RequestFrameRate, Quit, id,
          model, system, memoryMegabytes, appVersion, packageName)

extern char** environ;

namespace engine {
namespace {

// Reads without `ReadFile`, which refuses these files if the first call comes from a code module.
std::string SystemText(const char* path) {
    // A file that can't be opened gives an empty text instead of an error.
    std::ifstream file(path);
    return {std::istreambuf_iterator<char>(file), {}};
}

Device ThisMachine() {
    Device device;
    // Hashed together with a fixed word, so the id stays the same between starts without showing
    // the machine's own id.
    device.id = HexText(Md5("mokala " + SystemText("/etc/machine-id")));
    utsname names{};
    uname(&names);
    device.system = std::string(names.sysname) + " " + names.release;
    device.model = Trim(SystemText("/sys/devices/virtual/dmi/id/product_name"));
    if (device.model.empty()) device.model = "PC";
    device.memoryMegabytes = SDL_GetSystemRAM();
    return device;
}

std::function<void(const std::string&)>& Browser() {
    static std::function<void(const std::string&)> browser;
    return browser;
}

// The address is a single argument of the program; there is no shell in between.
void StartBrowser(std::string url) {
    // The arguments must be writable characters, which is why the name is an array and the address
    // a copy.
    char program[] = "xdg-open";
    char* arguments[] = {program, url.data(), nullptr};
    pid_t child = 0;
    // The call returns its error code, so `strerror` gets that and not `errno`.
    if (int error = posix_spawnp(&child, program, nullptr, nullptr, arguments, environ))
        return LogError(std::string("can't start xdg-open: ") + std::strerror(error));
    // A child that has ended stays in the process table until someone waits for it. A thread does
    // so, to keep the caller from blocking.
    std::thread([child] { waitpid(child, nullptr, 0); }).detach();  // it may stay open for hours
}

}  // namespace

Device& Device::Get() {
    static Device device = ThisMachine();
    return device;
}
int Device::ScreenWidth() { return Screen::Width(); }
int Device::ScreenHeight() { return Screen::Height(); }
void Device::KeepAwake(bool awake) {
    if (awake) SDL_DisableScreenSaver();
    else SDL_EnableScreenSaver();
}
void Device::Quit() { Window::Quit(); }

void CopyToClipboard(const std::string& text) {
    if (SDL_SetClipboardText(text.c_str()) != 0) LogError(std::string("can't copy to the clipboard: ") + SDL_GetError());
}

bool IsWebAddress(std::string_view url) {
    auto start = ToLower(url.substr(0, 8));
    if (!start.starts_with("http://") && !start.starts_with("https://")) return false;
    // Refuses blanks, control characters and DEL. Without the cast, bytes from 128 up could count
    // as negative and be refused too.
    return std::all_of(url.begin(), url.end(), [](char c) { return uint8_t(c) > ' ' && c != 127; });
}

void SetBrowser(std::function<void(const std::string&)> open) { Browser() = std::move(open); }

bool OpenInBrowser(const std::string& url) {
    if (!IsWebAddress(url)) {
        LogWarning("not a web address: " + url);
        return false;
    }
    const char* driver = SDL_GetCurrentVideoDriver();
    // The host's function comes first, even without a window. The driver is null while SDL has no
    // video, and then the address is only logged.
    if (Browser()) Browser()(url);
    else if (driver && std::string_view(driver) != "offscreen") StartBrowser(Network::ForBrowser(url));
    else Log("would open in the browser: " + url);
    // True means that the address was accepted, not that a browser has opened.
    return true;
}

}  // namespace engine
