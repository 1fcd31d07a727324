/*
 * Shows live readings on the screen while the app runs. PingDialog's Measure loop writes delayTime
 * and OnFrame draws whatever value is there, so drawing never waits for the network.
 */
#include "net/diagnostics.h"

#include <fmt/format.h>

#include "base/course.h"
#include "base/native_host.h"
#include "engine/gfx/camera.h"
#include "engine/gfx/screen.h"
#include "engine/io/preferences.h"
#include "engine/net/http.h"
#include "engine/system/debug_label.h"

SC_CLASS(InfoLogger, Component, view, AddLog, Clean)
SC_CLASS(PingDialog, Component, IP, delayTime, dialogPos, fontSize, texture2d, SendPing, ChangeIpOrAddress,
         ChangeDialogPos, SetFontSize)
SC_STATIC(AndroidDebug, AndroidLog)

void InfoLogger::OnFrame() {
    if (!view) return;
    auto* camera = Camera::Main();
    auto text =
        fmt::format("分辨率: {} x {}\n缩放: {}\n用户id: {:05}", Screen::Width(), Screen::Height(),
                    NumberText(camera ? camera->Aspect() : Screen::Aspect()), Preferences::GetInt("user_id", 1));
    // Each function runs on every frame and must bring its own line break, as none is added here.
    for (auto& more : appendString) text += more();
    view->text = text;
}

// ---------- Ping

void PingDialog::OnStart() {
    // A position set before the start is kept. Otherwise a screen 1080 high gives a top edge of
    // 1050.
    if (dialogPos == Rect()) dialogPos = {10, float(Screen::Height()) - 30, 125, 50};
    SendPing();
}

void PingDialog::ChangeIpOrAddress(const std::string& ip_string) {
    IP = ip_string;
    SendPing();
}

void PingDialog::SendPing() {
    // Without this, the old loop would go on writing delays for the former address.
    measuring.Stop();
    measuring = Start(Measure());
}

Task<> PingDialog::Measure() {
    // The pause sits in the loop's last clause, so the first measurement starts at once.
    for (;; co_await RealSeconds(1)) {
        auto address = IP.empty() ? HomeCourse().ApiHost() : "https://" + IP + "/";
        auto request = Make<HttpRequest>(address);
        request->timeout = 10;
        co_await request->Send();
        // The time for looking up the name is taken off: 0.085 s less 0.020 s shows as 65 ms.
        // Without a connection time, the last delay stays.
        if (request->ConnectSeconds() > 0)
            delayTime = float(std::round((request->ConnectSeconds() - request->LookUpSeconds()) * 1000));
    }
}

void PingDialog::OnFrame() {
    constexpr Color kGreen{0, 1, 0}, kYellow{1, 0.92f, 0.016f}, kRed{1, 0, 0};
    bool isOnline = Network::Reachability() != Reach::None;
    auto* label = GetOrAdd<DebugLabel>();
    label->text = isOnline ? "延迟: " + NumberText(delayTime) + "ms" : "未接入互联网";
    label->color = !isOnline ? kWhite : delayTime < 80 ? kGreen : delayTime < 200 ? kYellow : kRed;
    label->area = dialogPos;
    label->fontSize = fontSize;
    label->background = texture2d;
}

void AndroidDebug::AndroidLog(const std::string& log) { CallHost("LogDebug", {log}); }
