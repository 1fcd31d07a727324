#pragma once
#include "base/course.h"

// What downloads show in front of everything and ask people, on the host of their course. Without a host nothing is
// shown, and a question is answered with no.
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
    // Takes the place of all hosts, for checks; null ends that.
    static void Install(HostScreen*);
};
