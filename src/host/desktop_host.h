#pragma once
#include "base/native_host.h"
#include "base/settings_file.h"
#include "host/host_calls.h"

// Stands in for the phone's host application on a desktop: does what a computer can do, and answers for the rest as
// host.conf says. host_calls.cpp lists all calls. It is installed while it exists.
class DesktopHost : public NativeHost {
public:
    DesktopHost();
    ~DesktopHost() override;

    Value Call(HostTarget target, std::string_view method, const Texts& arguments) override;

    // A line of host.conf, and another answer until the settings are read again.
    std::string Setting(std::string_view key) const;
    bool Has(std::string_view key) const;  // neither "no" nor empty
    void Set(const std::string& key, const std::string& value);
    void ReadSettingsAgain();
    // From now on the program knows how this computer reaches others, unless the settings say it. Who has servers inside as well
    // goes on without any network: `isNeeded` is false.
    void WatchNetwork(bool isNeeded);

    // Sends a message to the receivers (written as in `HostCall`), never inside this call.
    void Tell(const std::string& receivers, const Value& argument = {}, double seconds = 0);
    void Start(Task<> task) { StartTask(*messages, std::move(task)); }  // whatever scene comes and goes

    Object& Messages() const { return *messages; }  // owns what ends with the host

    // The latest calls, oldest first, as "name(argument, argument)"; secrets show as "***".
    const std::vector<std::string>& LatestCalls() const { return latest; }

private:
    void Note(const HostCall&, const Texts& arguments);
    void UseNetwork() const;

    Settings settings;
    std::vector<std::string> latest;
    Shared<Object> messages;  // owns all tasks
};
