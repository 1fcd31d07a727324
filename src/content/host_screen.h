#pragma once
#include "base/course.h"

// How downloads show messages and ask questions, on the host of their course. Without a host nothing is shown, and
// every question is answered with no.
class HostScreen {
public:
    virtual ~HostScreen() = default;
    virtual void ShowMsg(const std::string& /*msg*/) {}
    virtual void ShowNetworkAlert(const std::string& /*msg*/) {}
    virtual void ShowParentalgate(const std::string& /*msg*/, Action /*pass*/, Action cancel) { cancel(); }
    virtual void ShowConfirmBox(const std::string& /*msg*/, Action /*confirm*/, Action cancel) { cancel(); }

    virtual void ShowProgress(const std::string& /*title*/, const std::string& /*msg*/, bool /*isloading*/) {}
    virtual void UpdateProgress(int64_t /*done*/, int64_t /*all*/) {}  // bytes
    virtual void CloseProgress() {}

    static HostScreen& Of(AppType course);
    // Replaces all hosts, for tests; null restores them.
    static void Install(HostScreen*);
};
