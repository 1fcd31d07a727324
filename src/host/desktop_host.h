#pragma once
#include "base/native_host.h"
#include "base/settings_file.h"
#include "host/host_calls.h"

// Replaces the phone's host application on a desktop: does what a computer can do, and answers everything else as
// host.conf says. host_calls.cpp lists all calls. The host is installed for as long as this object exists.
class DesktopHost : public NativeHost {
public:
    DesktopHost();
    ~DesktopHost() override;

    Value Call(HostTarget target, std::string_view method, const Texts& arguments) override;

    // The value of a line in host.conf. `Set` overrides it until the settings are read again.
    std::string Setting(std::string_view key) const;
    bool Has(std::string_view key) const;  // neither "no" nor empty
    void Set(const std::string& key, const std::string& value);
    void ReadSettingsAgain();
    // Keeps the program informed about this computer's connection, unless the settings name one. A program with its own
    // servers inside also works without any network: pass false for `isNeeded`.
    void WatchNetwork(bool isNeeded);

    // Sends a message to the receivers (written as in `HostCall`) after this call has returned.
    void Tell(const std::string& receivers, const Value& argument = {}, double seconds = 0);
    void Start(Task<> task) { StartTask(*messages, std::move(task)); }  // goes on when the scene changes

    Object& Messages() const { return *messages; }  // owner of everything that ends with the host

    // The latest calls, oldest first, as "name(argument, argument)"; secrets show as "***".
    const std::vector<std::string>& LatestCalls() const { return latest; }

private:
    void Note(const HostCall&, const Texts& arguments);
    void UseNetwork() const;

    Settings settings;
    std::vector<std::string> latest;
    Shared<Object> messages;  // owns all tasks
};
