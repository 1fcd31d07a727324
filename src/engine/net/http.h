#pragma once
#include "engine/core/asset.h"
#include "engine/core/task.h"
#include "engine/net/http_form.h"

namespace engine {

// Scripts write a form as a map of fields.
template <> struct Conversion<HttpForm> {
    static constexpr Kind kind = Kind::Any;
    static HttpForm Get(const Value& fields);
};

class HttpRequest;
class Texture;
class Transfer;
struct TransferReply;

// Receives the body of a reply piece by piece, so that it is never in memory as a whole. Main thread. The status and
// the headers of the request can be read from the first call on.
class DataReceiver : public Object {
public:
    Ref<HttpRequest> request;  // the request that it serves; set on sending

    virtual void OnLength(int64_t /*bytes*/) {}    // of the whole body; not called if the server doesn't announce it
    virtual bool OnData(std::string_view bytes) = 0;  // at most 204,800 bytes; false ends the request
    // Override it to work on pieces in the background: the connection waits while too many are held.
    virtual bool OnPiece(const std::shared_ptr<const std::string>& piece) { return OnData(*piece); }
    virtual void OnEnd() {}                        // once, when all has arrived; never after an abort or a lost connection
};

// One question to a server, and its answer. A file address works the same way.
//
//   auto request = Make<HttpRequest>("https://…/v1/words");
//   request->SetHeader("ts", timestamp);
//   co_await request->Send();
//   if (request->Succeeded()) Show(request->Text());
//
// Once sent, it runs to its end, even if nothing holds it any more; only `Abort` ends it early.
class HttpRequest : public Object {
public:
    explicit HttpRequest(std::string url = {}) : url(std::move(url)) {}
    static Shared<HttpRequest> Post(std::string url, const HttpBody& body);

    // ---------- Before sending
    std::string url;
    float timeout = 0;  // in seconds, from when it leaves the queue; 0 waits for ever
    Shared<DataReceiver> receiver;  // takes the body; `Text` then stays empty
    void SetHeader(const std::string& name, const std::string& value);  // one that is set again keeps its place
    void SetBody(const HttpBody& body);  // makes it a POST, and sets the body's own headers
    const HttpFields& Headers() const { return headers; }
    std::string Header(const std::string& name) const;
    const std::string& Body() const { return body; }

    // ---------- Sending, once
    Async<Shared<HttpRequest>> Send();
    // `done` is dropped with its owner; without one it is always called.
    void Send(const Object* owner, std::function<void(HttpRequest&)> done);
    void Abort();
    // A copy of this request that hasn't been sent.
    Shared<HttpRequest> Again() const;

    // ---------- Answer
    bool IsQueued() const;  // others are ahead of it
    bool IsDone() const { return state == State::Done; }
    bool Succeeded() const { return IsDone() && !IsNetworkError() && !IsHttpError(); }
    bool IsNetworkError() const { return !error.empty(); }
    bool IsHttpError() const { return status >= 400; }
    int Status() const { return status; }  // 0 without an answer
    const std::string& Error() const { return error; }
    const std::string& Text() const { return reply; }
    // The answer as a sound, sprite, text or other kind of asset. Null if it is something else, which is logged.
    template <class T> Shared<T> As() const { return static_cast<T*>(Read(TypeOf<T>()).Get()); }
    Shared<Asset> Read(const TypeInfo& kind) const;
    Async<Shared<Texture>> Picture() const;  // decoded in the background
    std::string ReplyHeader(const std::string& name) const;  // upper and lower case are the same

    float Progress() const;  // 0 to 1, of the reply
    float UploadProgress() const;
    int64_t BytesReceived() const;
    double LookUpSeconds() const { return lookUpSeconds; }  // until the server's name was resolved
    double ConnectSeconds() const { return connectSeconds; }

    static void EndTimedOut();  // called by the loop

private:
    SC_PRIVATE;
    friend class Transfer;
    enum class State { New, Sent, Done };
    struct Listener {
        Ref<const Object> owner;
        bool owned;
        std::function<void(HttpRequest&)> done;
    };

    void Begin();
    void FailSoon(std::string reason);
    void TakeHead(const TransferReply&);
    void TakePiece(const std::shared_ptr<const std::string>& piece);
    void Finish(TransferReply);

    State state = State::New;
    HttpFields headers, replyHeaders;
    std::string body, reply, error;
    bool isPost = false;
    int status = 0;
    double lookUpSeconds = 0, connectSeconds = 0;
    std::shared_ptr<Transfer> transfer;
    Async<Shared<HttpRequest>> answer;
    std::vector<Listener> listeners;
};

enum class Reach { None, Mobile, Local };
}  // namespace engine
SC_ENUM(engine::Reach, None, Mobile, Local)
namespace engine {

// The program's view of its connection, and where hosts are found.
class Network {
public:
    // Without a connection, every request fails at once, except those for files.
    static Reach Reachability();
    static void SetReachability(Reach);

    // Sends requests for `host` to `address`, such as "http://127.0.0.1:8080". "*.example.org" stands for all hosts of that
    // domain, "*" for all others except this machine. The host keeps its name in URLs, headers and logs. An empty address
    // ends the mapping.
    static void MapHost(const std::string& host, const std::string& address);
    // The address that serves this URL. If its host is mapped, a header with the host's own name is added.
    static std::string Route(const std::string& url, HttpFields& headers);
    // The address at which a browser finds the page: it doesn't know the hosts that were mapped by their own name.
    static std::string ForBrowser(const std::string& url);
};

}  // namespace engine
