#pragma once
#include "engine/gfx/texture.h"
#include "engine/prelude.h"
#include "engine/ui/text.h"

// For people who look for faults on a device.

// Writes size, aspect, user, and what others add, into a text on the screen.
class InfoLogger : public Component {
public:
    Ref<Text> view;
    static inline std::vector<std::function<std::string()>> appendString;
    static void AddLog(std::function<std::string()> text) { appendString.push_back(std::move(text)); }
    static void Clean() { appendString.clear(); }
    void OnFrame() override;
};

// Shows, once a second, how long a server takes to be reached.
class PingDialog : public Component {
public:
    std::string IP;  // none: the home course's server
    float delayTime = 0;  // in milliseconds
    Rect dialogPos;  // in pixels, from the upper left corner downwards
    int fontSize = 25;
    Shared<Texture> texture2d;  // behind the words

    void OnStart() override;
    void OnFrame() override;

    void SendPing();
    void ChangeIpOrAddress(const std::string& ip_string);
    void ChangeDialogPos(Rect rect) { dialogPos = rect; }
    void SetFontSize(int value) { fontSize = value; }

private:
    Task<> Measure();
    TaskHandle measuring;
};

// A line in the log of the phone itself.
struct AndroidDebug {
    static void AndroidLog(const std::string& log);
};
