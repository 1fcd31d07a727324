#pragma once
#include <thread>

#include "engine/io/hashes.h"
#include "engine/system/device.h"
#include "standin/faults.h"
#include "standin/gate.h"
#include "standin/standin.h"
#include "standin/store.h"

namespace standin {

// All outside servers behind one port of this machine; the `Host` header says which one is meant. Other users of the machine can reach
// the port too, and the signing keys are no secret, so accounts and packs are only served below a path that this app alone knows.
class Server {
public:
    // Main thread. The server is ready to answer when the constructor returns.
    Server(std::string storeFile, std::vector<Standin::Account> known);
    ~Server();
    std::string Address() const { return PublicAddress() + ownPath; }
    std::string PublicAddress() const { return "http://127.0.0.1:" + std::to_string(port); }  // for pages that parents open in a browser

    Faults faults;

private:
    struct Host {
        std::string authority, path;  // as in the deployment settings
        std::string name;
    };

    void Serve(const httplib::Request&, httplib::Response&, const httplib::Params& form, const httplib::MultipartFormDataMap& files);
    void Answer(const Endpoint&, Call&, const Fault&);
    const Host* HostOf(const httplib::Request&, std::string_view path) const;
    Store& Memory();

    const std::string ownPath = "/" + engine::Secret();
    std::vector<Host> hosts;
    Gate gate;
    std::string storeFile;
    const std::vector<Standin::Account> known;
    const std::string device = engine::Device::Get().id;
    std::unique_ptr<Store> store;  // opened by the first request
    std::once_flag storeOpened;
    httplib::Server http;
    int port;
    std::atomic<bool> stopping{false};
    std::thread thread;
};

}  // namespace standin
