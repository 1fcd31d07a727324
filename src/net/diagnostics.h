#pragma once
#include "engine/gfx/texture.h"
#include "engine/prelude.h"
#include "engine/ui/text.h"

// Tools for finding faults on a device.

// Shows the screen size, aspect, user, and whatever `AddLog` adds, in a text on the screen.
class InfoLogger : public Component {
public:
    Ref<Text> view;
    static inline std::vector<std::function<std::string()>> appendString;
    static void AddLog(std::function<std::string()> text) { appendString.push_back(std::move(text)); }
    static void Clean() { appendString.clear(); }
    void OnFrame() override;
};

// Measures once a second how long it takes to connect to a server, and shows the result.
class PingDialog : public Component {
public:
    std::string IP;  // empty: the home course's server
    float delayTime = 0;  // in milliseconds
    Rect dialogPos;  // in pixels, from the upper left corner of the screen
    int fontSize = 25;
    Shared<Texture> texture2d;  // background of the text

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

// Writes a line to the log of the phone itself.
struct AndroidDebug {
    static void AndroidLog(const std::string& log);
};
