/*
 * Starts and stops the built-in servers and decides by host name which requests reach them.
 * `Start` connects the text messages, creates the server, then reads the faults and maps the
 * hosts, since the last two steps need a server. Verification codes come back through the
 * `deliver` callback, which passes them to the main thread for the note, the event and the story
 * step. Each host mapped to the built-in server is noted, so that `Stop` can take the mapping
 * back.
 */
#include "standin/standin.h"

#include "base/deployment.h"
#include "base/settings_file.h"
#include "engine/io/files.h"
#include "engine/net/http.h"
#include "engine/run/folders.h"
#include "engine/run/story_step.h"
#include "engine/run/window.h"
#include "standin/server.h"
#include "standin/text_message_note.h"
#include "standin/text_messages.h"

namespace {

standin::Server* server = nullptr;
std::string lastCode;
std::vector<std::string> hostsInside;

void RouteToServer(const std::string& host, const std::string& address) {
    hostsInside.push_back(host);
    Network::MapHost(host, address);
}

// Whether the family's own settings name a server, in a line that starts with `lines`. Hosts that the settings don't name
// must then be reachable too, since that server's answers may lead to them.
bool HasServersOutside(const Settings& given, std::string_view lines = "") {
    // A line counts if its value contains "://" and `given` lacks its name or has another value
    // for it. A server that is the same in both is no reason to let requests out.
    return std::ranges::any_of(ReadSettings("deployment.conf"), [&](auto& line) {
        auto before = given.find(line.first);
        return line.first.starts_with(lines) && line.second.find("://") != std::string::npos && (before == given.end() || before->second != line.second);
    });
}

// Without the file there are no faults. Only the first "=" of a line splits it, so the fault text
// may contain more of them; it keeps its leading space, as in " delay 3".
void ReadFaults() {
    auto text = ReadFile(Folders::Persistent() + "/standin.conf");
    if (!text) return;
    for (auto& line : Split(*text, "\n")) {
        auto equals = line.find('=');
        if (line.starts_with('#') || equals == line.npos) continue;
        Guarded("standin.conf", [&] { Standin::Misbehave(std::string(Trim(line.substr(0, equals))), line.substr(equals + 1)); });
    }
}

// Story steps:
//   code inputCaptcha                        types the latest verification code into this field
//   servers v1/scene-new/list delay 3        makes the servers misbehave at this path
//   servers well                             ends all misbehaviour
StoryStep typeCode("code", [](std::string_view field) { PlayStoryStep("type " + std::string(field) + " " + lastCode); });
StoryStep misbehave("servers", [](std::string_view rest) {
    if (rest == "well") return Standin::BehaveWell();
    // Without a space, `find` returns npos; the minimum turns that into the length, so the second
    // `substr` gives an empty text instead of throwing.
    auto space = std::min(rest.find(' '), rest.size());
    Standin::Misbehave(std::string(rest.substr(0, space)), std::string(rest.substr(space)));
});

}  // namespace

void Standin::Start() {
    auto named = Deployment("servers");
    if (!named.empty()) return Network::MapHost("*", named.find("://") == named.npos ? "http://" + named : named);
    if (server) return;
    // Set before the server exists, because it can answer as soon as its constructor returns. The
    // lambda copies both strings, since the references may be gone when the main thread gets to
    // it.
    standin::Messages().deliver = [](const std::string& mobile, const std::string& code) {
        OnMainThread([=] {
            lastCode = code;
            if (Window::IsOpen()) TextMessageNote::Show(code);
            onCode(mobile, code);
        });
    };
    standin::Messages().served = [] { OnMainThread(TextMessageNote::Hide); };
    server = new standin::Server(Folders::Persistent() + "/standin.db", known());
    // Needs the server, as `Misbehave` does nothing without one.
    ReadFaults();
    auto given = GivenSettings("deployment.conf");
    RouteToServer(HasServersOutside(given) ? "*." + given["domain"] : "*", server->Address());  // otherwise no request leaves this machine
    RouteToServer("www." + given["domain"], server->PublicAddress());
}

void Standin::Stop() {
    if (!server) return;
    // Mappings go before the server does, so that no request is still led to a port that has
    // closed.
    for (auto& host : std::exchange(hostsInside, {})) Network::MapHost(host, "");
    delete server;
    server = nullptr;
}

bool Standin::IsRunning() { return server != nullptr; }
bool Standin::LeadsOutside() {
    auto named = Deployment("servers");
    // Only "host." lines count here, while `Start` lets any line with an outside server narrow the
    // mapping.
    if (named.empty()) return HasServersOutside(GivenSettings("deployment.conf"), "host.");
    return named.find("127.0.0.1") == named.npos && named.find("localhost") == named.npos;
}
std::string Standin::LastCode() { return lastCode; }
void Standin::Misbehave(const std::string& path, const std::string& faults) {
    if (server) server->faults.Set(path, standin::Fault::FromText(faults));
}
std::vector<std::string> Standin::AskedPaths() { return server ? server->faults.Asked() : std::vector<std::string>(); }
void Standin::BehaveWell() {
    if (server) server->faults.Clear();
}
