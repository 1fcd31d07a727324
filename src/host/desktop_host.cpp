/*
 * Answers the program's native calls from a map of settings and runs what they do on this
 * computer. A call is looked up, noted and acted on; then its result message is scheduled and its
 * answer returned. Messages run as tasks of one object that belongs to the host. Changes of the
 * package or the network are passed on at once, since the device and the network keep their own
 * values.
 */
#include "host/desktop_host.h"

#include "engine/net/system_reach.h"
#include "engine/run/story_step.h"
#include "engine/system/device.h"

namespace {

constexpr size_t kCallsToRemember = 200;
constexpr double kMoment = 0.3;  // seconds that another app takes to answer
constexpr char kMissingApp[] = "手机上没有这个应用";

std::vector<Component*> AllComponents() { return FindComponents(TypeOf<Component>()); }

// Returns whether there was a receiver.
bool TellFirst(std::string_view receiver, const Value& argument) {
    // "LoginQQ.LoginSuccess" looks for an object LoginQQ. Once that object exists it counts as the
    // receiver, and the remaining alternatives are not tried.
    auto dot = receiver.find('.');
    if (dot != receiver.npos) {
        auto* object = Find(receiver.substr(0, dot));
        if (object) Send(object, receiver.substr(dot + 1), argument);
        return object;
    }
    for (auto* component : AllComponents())
        if (component->Type().HasMethod(receiver)) {
            Send(component->object, receiver, argument);
            return true;
        }
    return false;
}

Task<> TellLater(std::string receivers, Value argument, double seconds) {
    // Receivers are looked up after the wait, so the scene of that moment decides who gets the
    // message.
    co_await RealSeconds(seconds);
    for (auto& receiver : Split(receivers, "|"))
        if (TellFirst(receiver, argument)) co_return;
    LogWarning("nothing in the scene takes the host's message " + receivers);
}

Task<> FollowNetwork(bool isNeeded) {
    constexpr double kPause = 5;  // seconds
    while (true) {
        auto reach = SystemReach();
        // A program that doesn't need the network is told that it has a local one when there is
        // none.
        Network::SetReachability(reach == Reach::None && !isNeeded ? Reach::Local : reach);
        co_await RealSeconds(kPause);
    }
}

// A step for stories, valid until the next start: phone login.qq openid=1001
StoryStep setPhone("phone", [](std::string_view line) {
    // Without a space both parts split at the end of the line: the value becomes empty, and `Has`
    // then answers false for that key.
    auto space = std::min(line.find(' '), line.size());
    auto& host = dynamic_cast<DesktopHost&>(NativeHost::Instance());
    host.Set(std::string(line.substr(0, space)), std::string(Trim(line.substr(space))));
});

}  // namespace

DesktopHost::DesktopHost() : messages(new Object) {
    ReadSettingsAgain();
    Install(this);
}
DesktopHost::~DesktopHost() { Install(nullptr); }

void DesktopHost::ReadSettingsAgain() {
    // This replaces the whole map, including everything that `Set` changed, so the package and the
    // network must be passed on again.
    settings = ReadSettings("host.conf");
    Device::Get().packageName = Setting("package");
    UseNetwork();
}

void DesktopHost::UseNetwork() const {
    constexpr std::pair<std::string_view, Reach> kNetworks[] = {{"wifi", Reach::Local}, {"mobile", Reach::Mobile}, {"none", Reach::None}};
    // A name that isn't in the list, or none, leaves the reachability as it is.
    for (auto& [name, reach] : kNetworks)
        if (Setting("network") == name) Network::SetReachability(reach);
}
void DesktopHost::WatchNetwork(bool isNeeded) {
    if (Setting("network").empty()) Start(FollowNetwork(isNeeded));
}

std::string DesktopHost::Setting(std::string_view key) const {
    auto found = settings.find(key);
    return found == settings.end() ? "" : found->second;
}
bool DesktopHost::Has(std::string_view key) const {
    auto value = Setting(key);
    return !value.empty() && value != "no";
}
void DesktopHost::Set(const std::string& key, const std::string& value) {
    settings[key] = value;
    if (key == "package") Device::Get().packageName = value;
    if (key == "network") UseNetwork();
}

Value DesktopHost::Call(HostTarget target, std::string_view method, const Texts& arguments) {
    auto* call = FindHostCall(method, target == HostTarget::SpellBridge);
    // The number of arguments must match exactly. Actions rely on this and index their arguments
    // without checking.
    if (!call || call->arguments != int(arguments.size()))
        throw std::invalid_argument("the host has no " + std::string(method) + " with " + std::to_string(arguments.size()) + " arguments");
    Note(*call, arguments);
    if (call->action) call->action(*this, arguments);
    std::string key = call->setting ? call->setting : "";
    // "app." with the argument "QQ" becomes "app.qq", so such keys must be in lower case in the
    // settings.
    if (key.ends_with('.')) key += ToLower(arguments[0]);
    if (call->works) {
        // A call with messages but no key counts as working. The message comes a moment later,
        // when the caller already has its answer.
        if (key.empty() || Has(key)) Tell(call->works, key.empty() ? Value() : Setting(key), kMoment);
        else Tell(call->fails, kMissingApp, kMoment);
    }
    switch (call->answer) {
        case HostAnswer::YesNo: return Has(key);
        case HostAnswer::Text: return Setting(key);
        default: return {};
    }
}

void DesktopHost::Note(const HostCall& call, const Texts& arguments) {
    // The secret is masked in a copy, because the action still needs the real argument.
    Texts shown = arguments;
    if (call.secret >= 0) shown[size_t(call.secret)] = "***";
    if (latest.size() == kCallsToRemember) latest.erase(latest.begin());
    latest.push_back(std::string(call.name) + "(" + Join(shown, ", ") + ")");
}

void DesktopHost::Tell(const std::string& receivers, const Value& argument, double seconds) {
    Start(TellLater(receivers, argument, seconds));
}
