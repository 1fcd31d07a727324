#include "standin/standin.h"

#include "base/deployment.h"
#include "engine/io/files.h"
#include "engine/net/http.h"
#include "engine/run/folders.h"
#include "standin/server.h"
#include "standin/text_messages.h"

namespace {

standin::Server* server = nullptr;
std::string lastCode;

void ReadFaults() {
    auto text = ReadFile(Folders::Persistent() + "/standin.conf");
    if (!text) return;
    for (auto& line : Split(*text, "\n")) {
        auto equals = line.find('=');
        if (line.starts_with('#') || equals == line.npos) continue;
        Guarded("standin.conf", [&] { Standin::Misbehave(std::string(Trim(line.substr(0, equals))), line.substr(equals + 1)); });
    }
}

}  // namespace

void Standin::Start() {
    auto named = Deployment("servers");
    if (!named.empty()) return Network::MapHost("*", named.find("://") == named.npos ? "http://" + named : named);
    if (server) return;
    standin::Messages().deliver = [](const std::string& mobile, const std::string& code) {
        OnMainThread([=] {
            lastCode = code;
            onCode(mobile, code);
        });
    };
    server = new standin::Server(Folders::Persistent() + "/standin.db");
    ReadFaults();
    Network::MapHost("*", server->Address());
}

void Standin::Stop() {
    if (!server) return;
    Network::MapHost("*", "");
    delete server;
    server = nullptr;
}

bool Standin::IsRunning() { return server != nullptr; }
std::string Standin::LastCode() { return lastCode; }
void Standin::Misbehave(const std::string& path, const std::string& faults) {
    if (server) server->faults.Set(path, standin::Fault::FromText(faults));
}
std::vector<std::string> Standin::AskedPaths() { return server ? server->faults.Asked() : std::vector<std::string>(); }
void Standin::BehaveWell() {
    if (server) server->faults.Clear();
}
