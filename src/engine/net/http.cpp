/*
 * Carries a request from its setup to its answer, and decides which server a host name leads to.
 * Sending registers the request in a list that keeps it alive, then hands copies of its data to a
 * transfer. The head, the pieces and the end of the reply come back through private methods.
 * Failures, aborts and timeouts take the same way out as a reply, so there is one place where a
 * request ends, and it takes effect only once.
 */
#include "engine/net/http.h"

#include "engine/base/log.h"
#include "engine/core/workers.h"
#include "engine/core/world.h"
#include "engine/gfx/texture.h"
#include "engine/io/file_fence.h"
#include "engine/io/files.h"
#include "engine/io/json.h"
#include "engine/net/address.h"
#include "engine/net/transfer.h"
#include "engine/scene/resources.h"

// Send has two overloads, so its parameter types pick the one with a callback.
SC_CLASS(engine::DataReceiver, engine::Object, OnLength, OnData, OnEnd)
SC_CLASS(engine::HttpRequest, engine::Object, url, timeout, receiver, SetHeader, Header, Body, Abort, Again, IsDone,
         Succeeded, IsNetworkError, IsHttpError, Status, Error, Text, ReplyHeader, Progress, UploadProgress,
         BytesReceived, (Send, const engine::Object*, std::function<void(engine::HttpRequest&)>))
SC_STATIC(engine::Network, Reachability)

namespace engine {
namespace {

// These references keep a sent request alive until Finish removes it. The list itself is never
// deleted, so it can still be used while the program shuts down.
std::vector<Shared<HttpRequest>>& UnderWay() {
    static auto* requests = new std::vector<Shared<HttpRequest>>;
    return *requests;
}

Reach reach = Reach::Local;
std::map<std::string, std::string>& HostMap() {
    static auto* map = new std::map<std::string, std::string>;
    return *map;
}

// The first match wins. A missing header and an empty one both give an empty text.
std::string FindHeader(const HttpFields& headers, const std::string& name) {
    for (auto& [key, value] : headers)
        if (EqualIgnoreCase(key, name)) return value;
    return {};
}

// In HTTP a line break ends a header, so one inside a value would start another header.
std::string WithoutLineBreaks(std::string text) { return Replace(Replace(std::move(text), "\r", " "), "\n", " "); }

std::string FileUrl(const std::string& address) {
    return "file://" + Replace(PercentEncode(PathOfAddress(address)), "%2F", "/");
}

}  // namespace

Reach Network::Reachability() { return reach; }
void Network::SetReachability(Reach r) { reach = r; }
// One closing slash is dropped, since Route puts in a slash itself where the rest of the URL has
// none.
void Network::MapHost(const std::string& host, const std::string& address) {
    if (address.empty()) HostMap().erase(host);
    else HostMap()[host] = address.ends_with('/') ? address.substr(0, address.size() - 1) : address;
}

// Route adds a header only for a mapped host, so an empty list means unmapped. A host that was
// found through a pattern isn't a key of the map, and its URL is returned unchanged.
std::string Network::ForBrowser(const std::string& url) {
    HttpFields headers;
    auto served = Route(url, headers);
    return headers.empty() || !HostMap().contains(headers[0].second) ? url : served;
}

std::string Network::Route(const std::string& url, HttpFields& headers) {
    auto hostAt = url.find("://");
    if (hostAt == url.npos) return url;
    hostAt += 3;
    auto hostEnd = std::min(url.find_first_of("/?#", hostAt), url.size());
    // The port stays in the authority, which becomes the Host header, but plays no part in the
    // lookup.
    std::string authority = url.substr(hostAt, hostEnd - hostAt), host = authority.substr(0, authority.find(':'));
    bool isHere = host == "127.0.0.1" || host == "localhost";
    auto found = HostMap().find(host);
    // An exact entry comes first, then the pattern for the domain, then "*": "api.example.org"
    // tries "*.example.org" next. A name without a dot gives "*" both times. This machine is
    // reached by patterns never, only by an exact entry.
    for (auto& all : {"*" + host.substr(std::min(host.find('.'), host.size())), std::string("*")})
        if (found == HostMap().end() && !isHere) found = HostMap().find(all);
    if (found == HostMap().end()) return url;
    headers.emplace_back("Host", authority);
    // Without a path, hostEnd may equal the size, where a string yields a null character. A slash
    // is then added, as it is before "?q=1".
    return found->second + (url[hostEnd] == '/' ? "" : "/") + url.substr(hostEnd);
}

HttpForm Conversion<HttpForm>::Get(const Value& fields) {
    HttpForm form;
    // Text goes in bare, because JSON would put quotes around it; other values are written as
    // JSON.
    for (auto& [name, value] : Conversion<std::map<std::string, Value>>::Get(fields))
        form.Add(name, value.As<std::string>() ? ToText(value) : WriteJson(value));
    return form;
}

// ---------- Before sending

Shared<HttpRequest> HttpRequest::Post(std::string url, const HttpBody& body) {
    auto request = Make<HttpRequest>(std::move(url));
    request->SetBody(body);
    return request;
}

void HttpRequest::SetHeader(const std::string& name, const std::string& text) {
    auto value = WithoutLineBreaks(text);
    // A header that is set again keeps its place and the spelling of its name; only the value
    // changes.
    auto known = std::ranges::find_if(headers, [&](auto& header) { return EqualIgnoreCase(header.first, name); });
    if (known != headers.end()) known->second = value;
    else headers.emplace_back(WithoutLineBreaks(name), value);
}
std::string HttpRequest::Header(const std::string& name) const { return FindHeader(headers, name); }

void HttpRequest::SetBody(const HttpBody& content) {
    body = content.bytes;
    isPost = true;
    // Going through SetHeader lets the body's headers replace equal ones set earlier, and lets
    // later calls replace these.
    for (auto& [name, value] : content.headers) SetHeader(name, value);
}

// Copies only what is set up before sending, not the answer or the listeners. The receiver is
// shared, and points to whichever request was sent last.
Shared<HttpRequest> HttpRequest::Again() const {
    auto request = Make<HttpRequest>(url);
    request->timeout = timeout;
    request->receiver = receiver;
    request->headers = headers;
    request->body = body;
    request->isPost = isPost;
    return request;
}

// ---------- Sending

Async<Shared<HttpRequest>> HttpRequest::Send() {
    Begin();
    return answer;
}
void HttpRequest::Send(const Object* owner, std::function<void(HttpRequest&)> done) {
    // `owned` records that there was an owner, since a reference whose object is gone looks just
    // like one that was never set.
    if (done) listeners.push_back({owner, owner != nullptr, std::move(done)});
    Begin();
}

void HttpRequest::Begin() {
    if (state != State::New) throw std::logic_error("a request can only be sent once: " + url);
    state = State::Sent;
    if (receiver) receiver->request = this;
    // Registered before the first check that can fail, so that a refused request also lives until
    // Finish has told its listeners.
    UnderWay().push_back(this);
    bool isFile = url.starts_with("file:") || url.starts_with('/');
    if (!isFile && reach == Reach::None) return FailSoon("no network");
    auto allowed = isFile ? FileFence::MayRead(PathOfAddress(url)) : Result<>();
    if (!allowed) return FailSoon(allowed.Error().details);

    transfer = std::make_shared<Transfer>();
    transfer->request = this;
    // Route adds its Host header to this copy, so that Header and Again see only what the caller
    // has set.
    transfer->headers = headers;
    transfer->url = isFile ? FileUrl(url) : Network::Route(EncodeAddress(url), transfer->headers);
    transfer->body = body;
    transfer->isPost = isPost;
    transfer->inPieces = receiver != nullptr;
    Transfer::Start(transfer);
}

// Ends the request in the next step, as a reply would.
void HttpRequest::FailSoon(std::string reason) {
    // There is no transfer yet if Begin refused the request.
    if (transfer) transfer->Drop();
    OnMainThread([self = Shared<HttpRequest>(this), reason = std::move(reason)] {
        TransferReply reply;
        // Keeps the status that TakeHead may have stored: a request aborted after a 200 still
        // reports 200, along with the error.
        reply.status = self->status;
        reply.error = reason;
        self->Finish(std::move(reply));
    });
}

void HttpRequest::Abort() {
    // The state stays Sent until Finish runs, so IsDone is still false right after this call.
    // Listeners are called as usual, with "aborted" as the error.
    if (state == State::Sent) FailSoon("aborted");
}

// Timeouts follow the program's clock, so that a test needn't wait for them.
void HttpRequest::EndTimedOut() {
    for (auto& request : UnderWay()) {
        // A negative start means that no time limit is running. With a timeout of 5 and a start at
        // 12, the request fails in the first step at 17 or later.
        double start = request->timeout > 0 && request->transfer ? request->transfer->startedAt.load() : -1;
        if (start < 0 || Time::SinceStart() < start + request->timeout) continue;
        // Stops the clock, or the request would be failed again before Finish has run. As that
        // happens later, the list doesn't change during this loop.
        request->transfer->startedAt = -1;
        request->FailSoon("timed out");
    }
}

static StepHook endLateRequests(Phase::Input, &HttpRequest::EndTimedOut);

// ---------- Answer

void HttpRequest::TakeHead(const TransferReply& head) {
    status = head.status;
    replyHeaders = head.headers;
    lookUpSeconds = head.lookUpSeconds;
    connectSeconds = head.connectSeconds;
    // Comes last, so that the receiver can already read the status and headers. A negative length
    // means that none was announced.
    if (receiver && head.length >= 0) receiver->OnLength(head.length);
}

void HttpRequest::TakePiece(const std::shared_ptr<const std::string>& piece) {
    // Stays false without a receiver or if the call doesn't complete, which ends the request too.
    bool goesOn = false;
    Guarded("data receiver", [&] { goesOn = receiver && receiver->OnPiece(piece); });
    if (!goesOn) FailSoon("stopped by its receiver");
}

void HttpRequest::Finish(TransferReply result) {
    // Drops whatever comes second, such as a reply that arrives after an abort.
    if (state == State::Done) return;
    // The list may hold the last reference, and erasing it would otherwise free the object in the
    // middle of this method.
    Shared<HttpRequest> self = this;
    state = State::Done;
    std::erase(UnderWay(), self);
    status = result.status;
    error = std::move(result.error);
    reply = std::move(result.body);
    // A failure made by FailSoon carries no headers or times, so those from TakeHead remain.
    if (!result.headers.empty()) replyHeaders = std::move(result.headers);
    if (result.connectSeconds > 0) {
        lookUpSeconds = result.lookUpSeconds;
        connectSeconds = result.connectSeconds;
    }
    // Only a transfer error prevents this: a complete reply with status 404 still gets its OnEnd.
    if (receiver && error.empty()) Guarded("data receiver", [&] { receiver->OnEnd(); });
    std::exchange(answer, {}).Resolve(self);  // the answer holds the request: kept here, neither would ever be freed
    // Taken out of the member first, so that callbacks that hold the request are freed after the
    // loop and don't keep it alive. The label leaves out the query.
    for (auto& listener : std::exchange(listeners, {}))
        if (!listener.owned || listener.owner) Guarded("reply of " + url.substr(0, url.find('?')), [&] { listener.done(*this); });
}

bool HttpRequest::IsQueued() const { return state == State::Sent && transfer && !transfer->isOpen; }
std::string HttpRequest::ReplyHeader(const std::string& name) const { return FindHeader(replyHeaders, name); }

float HttpRequest::Progress() const {
    // Success counts as 1 whatever the byte counts say. After a failure the progress stays at the
    // part that was done.
    if (Succeeded()) return 1;
    return transfer ? PartDone(transfer->received, transfer->toReceive) : 0;
}
float HttpRequest::UploadProgress() const {
    if (Succeeded()) return 1;
    return transfer ? PartDone(transfer->sent, transfer->toSend) : 0;
}
int64_t HttpRequest::BytesReceived() const { return transfer ? transfer->received.load() : 0; }

Shared<Asset> HttpRequest::Read(const TypeInfo& kind) const {
    auto* reader = AssetKind::Of(kind);
    // A kind without a reader is a mistake in the calling code, so it throws, unlike a reply that
    // can't be read as that kind.
    if (!reader) throw std::logic_error(kind.name + " can't be read from a file");
    return reader->Read({.path = url, .bytes = reply, .name = url}, kind);
}

Async<Shared<Texture>> HttpRequest::Picture() const {
    // The job gets its own copies of the address and bytes, so it doesn't depend on the request. A
    // picture that can't be decoded is logged and gives null.
    return InBackground([url = url, bytes = reply]() -> Shared<Texture> {
        auto picture = Texture::Decode(bytes);
        if (picture) return *picture;
        LogError(url + ": " + picture.Error().details);
        return nullptr;
    });
}

}  // namespace engine
