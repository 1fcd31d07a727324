#pragma once
#include <functional>
#include <string>

namespace engine {

// The device as the program presents it to servers and to people. Everything can be set, so that tests and the host's
// settings can pretend to be another device.
struct Device {
    std::string id;      // the same at every start on this machine, but reveals nothing about it
    std::string model;
    std::string system;
    int memoryMegabytes = 0;
    std::string appVersion = "1.0.0";
    std::string packageName = "com.dru.app.chinese";

    static Device& Get();

    static int ScreenWidth();
    static int ScreenHeight();

    // Asks the system not to switch the screen off.
    static void KeepAwake(bool awake);
    // These do nothing: the window keeps its shape and the program its pace, since sizes are worked out only once.
    static void RequestOrientation(bool /*portrait*/) {}
    static void RequestFrameRate(int /*framesPerSecond*/) {}
    static void Quit();
};

void CopyToClipboard(const std::string& text);

bool IsWebAddress(std::string_view url);  // http or https, and nothing that could be a second argument

// Shows a web page (http and https only) in the browser of the system. False when the address is refused. A program
// without a visible window only logs it.
bool OpenInBrowser(const std::string& url);
// Sets a function to call instead of the browser.
void SetBrowser(std::function<void(const std::string& url)> open);

}  // namespace engine
