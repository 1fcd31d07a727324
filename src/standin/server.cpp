/*
 * Runs an HTTP server on the local machine that answers in place of the configured hosts. The
 * constructor lists the hosts, binds a port and starts a thread. For each request, Serve finds the
 * host, applies the faults set for the path and looks up an endpoint in the registered tables;
 * Answer then runs it and wraps the result in the envelope. The store is opened by the first
 * request that needs it.
 */
#include "standin/server.h"

#include <sys/socket.h>

#include "base/deployment.h"
#include "base/reply_cipher.h"
#include "base/settings_file.h"
#include "engine/net/address.h"
#include "engine/prelude.h"

namespace standin {
namespace {

constexpr const char* kHosts[] = {"chinese", "pinyin", "english", "math", "knowledge", "centre", "errorlog", "packs"};
constexpr double kTwoDays = 2 * 86400;

bool Serves(const Endpoint& endpoint, const std::string& host) {
    constexpr std::string_view courses = "chinese pinyin english math knowledge";
    // The word "courses" is short for the five names above. Names are compared whole, so "english
    // math" serves "math" but nothing else that contains it.
    auto names = std::string_view(endpoint.hosts) == "courses" ? courses : std::string_view(endpoint.hosts);
    auto list = Split(names, " ");
    return std::find(list.begin(), list.end(), host) != list.end();
}

// A path with a slash at the end covers everything below it, so "v1/top/" also takes
// "v1/top/school". Others have to be equal.
bool Matches(const Endpoint& endpoint, const Call& call) {
    std::string_view path = endpoint.path;
    return endpoint.method == call.request.method && (path.ends_with('/') ? call.path.starts_with(path) : call.path == path) &&
           Serves(endpoint, call.host);
}

// The first match wins, so endpoints whose paths overlap depend on the order of the tables.
const Endpoint* Find(const Call& call) {
    for (auto table : EndpointTable::All())
        for (auto& endpoint : table)
            if (Matches(endpoint, call)) return &endpoint;
    return nullptr;
}

// The library only accepts small forms, so they are parsed here.
httplib::Params ReadForm(const std::string& body) {
    httplib::Params form;
    for (auto& field : Split(body, "&")) {
        // A field without "=" gets an empty value. Decoding comes after the splitting, so an
        // encoded "&" or "=" stays part of its value.
        auto equals = std::min(field.find('='), field.size());
        if (!field.empty())
            form.emplace(FormDecode(field.substr(0, equals)), FormDecode(std::string_view(field).substr(std::min(equals + 1, field.size()))));
    }
    return form;
}

void ReadParts(const httplib::ContentReader& reader, httplib::MultipartFormDataMap& parts) {
    auto current = parts.end();
    reader(
        [&](const httplib::MultipartFormData& part) {
            // The content that follows belongs to this part until the next one begins. The map
            // allows equal names, so parts never replace each other.
            current = parts.emplace(part.name, part);
            return true;
        },
        [&](const char* data, size_t length) {
            current->second.content.append(data, length);
            return true;
        });
}

// The library can't close a connection from within a handler, but the system can.
void HangUp(const httplib::Request& request) {
    // Looks through the open files, after the three standard ones, for the IPv4 socket with the
    // ports of this request. Both ports are compared: a client in the same process has them the
    // other way round and isn't hit. The file is only shut down, and closing it remains with the
    // library.
    for (int file = 3; file < 4096; ++file) {
        sockaddr_in peer{}, own{};
        socklen_t peerSize = sizeof peer, ownSize = sizeof own;
        if (getpeername(file, reinterpret_cast<sockaddr*>(&peer), &peerSize) != 0 || peer.sin_family != AF_INET) continue;
        if (getsockname(file, reinterpret_cast<sockaddr*>(&own), &ownSize) != 0) continue;
        if (ntohs(peer.sin_port) == request.remote_port && ntohs(own.sin_port) == request.local_port) shutdown(file, SHUT_RDWR);
    }
}

// Announces the full length but sends only the first part.
void Cut(httplib::Response& response, size_t after) {
    // The answer is either streamed by a provider, as with files, or held in the body. Its length
    // has to be taken before the body is moved away.
    auto whole = response.content_provider_;
    size_t length = whole ? response.content_length_ : response.body.size();
    auto type = response.get_header_value("Content-Type");
    // Removed because the call below adds it again.
    response.headers.erase("Content-Type");
    response.set_content_provider(length, type, [=, body = std::move(response.body)](size_t offset, size_t count, httplib::DataSink& sink) {
        // With a length of 1000 and a cut after 300, bytes 0 to 299 are sent, and the next call
        // returns false, which makes the library break off the connection.
        if (offset >= after) return false;
        count = std::min(count, after - offset);
        return whole ? whole(offset, count, sink) : sink.write(body.data() + offset, count);
    });
    response.body.clear();
}

}  // namespace

Server::Server(std::string file, std::vector<Standin::Account> known) : storeFile(std::move(file)), known(std::move(known)) {
    auto add = [this](const std::string& url, const char* name) {
        auto scheme = url.find("://");
        // A setting that is missing or isn't a full address adds no host.
        if (scheme == url.npos) return;
        auto address = url.substr(scheme + 3);
        auto slash = std::min(address.find('/'), address.size());
        hosts.push_back({address.substr(0, slash), address.substr(slash), name});
    };
    auto given = GivenSettings("deployment.conf");
    for (auto* name : kHosts) add(given[std::string("host.") + name], name);
    // This host comes after "centre" on purpose: HostOf takes the first match, and the longer path
    // of the API has to be tried before the shorter one.
    auto& centre = given["host.centre"];
    add(centre.substr(0, centre.rfind("/api")), "www");  // pages for parents, next to the centre's API
    add("https://www." + given["domain"], "www");
    http.new_task_queue = [] { return new httplib::ThreadPool(8); };
    http.set_keep_alive_max_count(1);  // otherwise a few idle connections would block all threads
    http.set_tcp_nodelay(true);
    http.Get(".*", [this](auto& request, auto& response) { Serve(request, response, {}, {}); });
    // With a reader, the body stays unread until the handler asks for it, so the path can be
    // checked first.
    http.Post(".*", [this](auto& request, auto& response, const httplib::ContentReader& reader) {
        if (!request.path.starts_with(ownPath)) {  // otherwise strangers could fill the memory
            response.status = 404;
            return;
        }
        httplib::MultipartFormDataMap parts;
        std::string body;
        auto addToBody = [&](const char* data, size_t length) {
            body.append(data, length);
            return true;
        };
        if (request.is_multipart_form_data()) ReadParts(reader, parts);
        else reader(addToBody);
        Serve(request, response, ReadForm(body), parts);
    });
    // Binding comes before listening, so the port is known and the list of hosts is complete when
    // the first request arrives. The threads then read that list without a lock.
    port = http.bind_to_any_port("127.0.0.1");
    if (port <= 0) throw std::runtime_error("no port is free for the built-in servers");
    hosts.push_back({"127.0.0.1:" + std::to_string(port), "", "www"});  // for requests from browsers
    thread = std::thread([this] { http.listen_after_bind(); });
    while (!http.is_running()) std::this_thread::yield();
}

Server::~Server() {
    // Set first, because a delayed answer watches it while it sleeps. The thread uses this object,
    // so it has to end before the members are destroyed.
    stopping = true;
    http.stop();
    thread.join();
}

Store& Server::Memory() {
    // Several threads can ask at the same time, but only one opens the store while the others
    // wait. If that throws, the next request tries again. The known accounts are only restored
    // into an empty store, so they don't overwrite later progress.
    std::call_once(storeOpened, [this] {
        store = std::make_unique<Store>(storeFile);
        store->MoveGuestTo(device);
        if (!store->IsEmpty()) return;
        for (auto& account : known) store->Restore(account.id, account.mobile, device, account.token, account.coins);
    });
    return *store;
}

const Server::Host* Server::HostOf(const httplib::Request& request, std::string_view path) const {
    auto authority = request.get_header_value("Host");
    for (auto& host : hosts)
        if (host.authority == authority && path.starts_with(host.path)) return &host;
    return nullptr;
}

void Server::Serve(const httplib::Request& request, httplib::Response& response, const httplib::Params& form,
                   const httplib::MultipartFormDataMap& files) {
    bool isOwn = request.path.starts_with(ownPath);
    // Without the prefix, the path looks as it would at the real host. Requests that lack the
    // prefix only reach the "www" pages.
    auto asked = request.path.substr(isOwn ? ownPath.size() : 0);
    auto* host = HostOf(request, asked);
    response.status = 404;
    if (!host || (!isOwn && host->name != "www")) return;
    // Removes the path of the host and the slashes after it: with "/api", "/api/v1/ad" becomes
    // "v1/ad". If nothing is left, the path is empty.
    auto path = asked.substr(std::min(asked.find_first_not_of('/', host->path.size()), asked.size()));
    auto fault = faults.Of(path);
    if (fault.delay > 0) SleepOnGivenClock(fault.delay, &stopping);
    if (fault.refuse) return HangUp(request);
    if (fault.error) {
        response.status = 500;
        return;
    }
    // The library then sends the whole content, as a server without support for ranges would.
    if (fault.ignoreRange) const_cast<httplib::Request&>(request).ranges.clear();
    Call call{request, response, host->name, path, {}, form, files, 0, int64_t(Time::Wall() - (fault.oldTime ? kTwoDays : 0)), Memory()};
    auto* endpoint = Find(call);
    if (!endpoint) return LogWarning("the built-in servers have no endpoint for " + request.method + " " + host->name + " " + path);
    response.status = -1;  // leaves the choice to the library
    if (std::string_view(endpoint->path).ends_with('/')) call.rest = path.substr(std::string_view(endpoint->path).size());
    Answer(*endpoint, call, fault);
    // The last two faults work on the finished answer. The cut comes last, so it also applies to
    // the garbage; a negative number means no cut, while 0 sends no content.
    if (fault.garbage) call.Send("\x8f\x02<%{ 莫", "application/json");
    if (fault.cutAfter >= 0) Cut(response, size_t(fault.cutAfter));
}

void Server::Answer(const Endpoint& endpoint, Call& call, const Fault& fault) {
    Json envelope{{"err_code", 0}, {"err_msg", ""}, {"business_code", 0}};
    try {
        // Comes first, so a refused call never reaches the endpoint. Refusals are thrown and
        // become an envelope below.
        gate.Check(call, endpoint.check);
        for (auto& [name, value] : fault.denies)
            if (call.Number(name.c_str()) == value) throw Refusal{"不能保存"};
        envelope["data"] = endpoint.answer(call);
        for (auto& [name, value] : fault.says) {
            envelope["data"][name] = value;
            // An answer changed by a fault is sent in plain form.
            call.isOpen = true;
        }
        envelope.update(call.beside);
    } catch (const Refusal& refusal) {
        // Replaces the whole envelope, so no data remains beside the error.
        envelope = {{"err_code", refusal.code}, {"err_msg", refusal.message}, {"business_code", refusal.business}};
    } catch (const std::exception& error) {
        LogError("the built-in servers: " + call.path + ": " + error.what());
        envelope = {{"err_code", -1}, {"err_msg", "服务器开小差了，请稍后再试"}, {"business_code", -1}};  // an error rather than a refusal
    }
    // These endpoints have already filled in the response themselves. Their refusals still need
    // the envelope.
    if (endpoint.reply == Reply::Own && envelope["err_code"] == 0) return;
    if (endpoint.reply == Reply::Enciphered && !call.isOpen && envelope["err_code"] == 0 && call.request.get_header_value("encrypt") == "1") {
        envelope["data"]["response_time"] = call.now - int64_t(fault.oldAnswer ? kTwoDays : 0);
        // The whole envelope is enciphered and becomes the data of the outer one, whose err_code
        // stays readable. The time has to be added before, or it would not be part of the
        // enciphered text.
        envelope["data"] = EncipherReply(envelope.dump());
    }
    // Text that isn't valid UTF-8 gets replacement characters. By default dump would throw, and
    // here nothing in this function would catch it.
    call.Send(envelope.dump(-1, ' ', false, Json::error_handler_t::replace), "application/json; charset=utf-8");
}

}  // namespace standin
