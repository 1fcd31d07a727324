/*
 * Downloads addresses into files, with one running transfer per address in each agent. Join opens
 * a handler for the file, lists it and starts two tasks side by side: Fetch requests the bytes
 * that are still missing, and WatchSpeed warns when too few arrive. Stopping ends the handler from
 * outside, so both tasks ask it whether it is over after they have waited.
 */
#include "content/download_agent.h"

#include "base/message_keys.h"
#include "ui/messenger.h"

SC_CLASS(DownlaodFile, Object, Get_Instance, (StartDownload, const std::string&, const std::string&, bool),
         (StopDownload, const std::string&), (StopDownload))
SC_DEFAULTS(DownlaodFile, StartDownload, true)
SC_CLASS(DownlaodFileSpell, DownlaodFile)

namespace {

constexpr char kNetworkError[] = "网络异常，请重试!";
constexpr double kSpeedWindow = 3;  // seconds
constexpr int64_t kLeastBytes = 100;
// The HTTP status for a range that begins at or after the end of the file.
constexpr int kNothingBeyond = 416;

// Each agent has its own list, so stopping all downloads of one leaves the other's running.
Shared<DownlaodFile> agents[2];
DownlaodFile& AgentFor(Shared<DownlaodFile>& agent, const char* slowKey) {
    if (!agent) agent = Make<DownlaodFile>(slowKey);
    return *agent;
}
StepHook forgetAgents(Phase::Shutdown, [] { agents[0] = agents[1] = nullptr; });

}  // namespace

DownlaodFile& DownlaodFile::Instance() { return AgentFor(agents[0], MsgConst::ReloadDownload); }
DownlaodFile& DownlaodFileSpell::Instance() { return AgentFor(agents[1], MsgConstSpell::ReloadDownload); }
DownlaodFile::DownlaodFile(const char* slowKey) : slowKey(slowKey ? slowKey : MsgConst::ReloadDownload) {}

// ---------- Start

Shared<DownloadHandler> DownlaodFile::StartDownload(const std::string& url, const std::string& savePath, bool) {
    // Null tells the caller that the address is already under way; Join hands out the running
    // handler instead.
    if (Find(url)) {
        Log("下载列表已经存在路径=>" + url);
        return nullptr;
    }
    auto started = Join(url, savePath);
    if (!started) LogError(started.Error().details);
    return started.ValueOr(nullptr);
}

Result<Shared<DownloadHandler>> DownlaodFile::Join(const std::string& url, const std::string& savePath) {
    if (auto* running = Find(url)) return Shared<DownloadHandler>(running);
    auto handler = Make<DownloadHandler>();
    if (auto opened = handler->Open(savePath); !opened) return opened.Error();
    // Finished transfers stay listed until the next Join clears them out; Find passes over them
    // meanwhile.
    std::erase_if(listRequest, [](auto& transfer) { return transfer.handler->IsOver(); });
    // Must come before Fetch, because Send looks for this entry to store the request that
    // StopDownload aborts.
    listRequest.push_back({url, handler, nullptr});
    StartTask(*this, Fetch(handler, url));
    StartTask(*this, WatchSpeed(handler));
    return handler;
}

DownloadHandler* DownlaodFile::Find(const std::string& url) const {
    for (auto& transfer : listRequest)
        if (transfer.url == url && !transfer.handler->IsOver()) return transfer.handler.Get();
    return nullptr;
}

// ---------- While it runs

Shared<HttpRequest> DownlaodFile::Send(DownloadHandler& handler, const std::string& url) {
    auto request = Make<HttpRequest>(url);
    // With 500 bytes on the disk this asks for "bytes=500-", and with none for "bytes=0-".
    request->SetHeader("Range", "bytes=" + std::to_string(handler.GetDownedLength()) + "-");
    request->receiver = &handler;
    for (auto& transfer : listRequest)
        if (transfer.handler == &handler) transfer.request = request;
    return request;
}

Task<> DownlaodFile::Fetch(Shared<DownloadHandler> handler, std::string url) {
    auto request = Send(*handler, url);
    co_await request->Send();
    if (request->Status() == kNothingBeyond) {
        if (!co_await handler->AcceptOrEmptyFile()) co_return;
        // A new request is needed, as the range must start from the length that the handler has
        // now.
        request = Send(*handler, url);
        co_await request->Send();
    }
    if (handler->IsOver()) co_return;  // stopped
    if (request->Succeeded() && !handler->IsUseless())
        co_return;  // the handler reports the end once the file is in its place
    LogWarning("request.isNetworkError url=" + url + ": " + std::to_string(request->Status()) + " " + request->Error());
    handler->SendNetworkError(kNetworkError);
}

Task<> DownlaodFile::WatchSpeed(Shared<DownloadHandler> handler) {
    // Starting at -100 lets the first round pass with 0 bytes. Later, 5000 bytes before a wait and
    // 5060 after it are only 60 more, so the loop ends and warns, at most once per transfer.
    for (int64_t before = -kLeastBytes; handler->GetDownedLength() - before >= kLeastBytes;) {
        before = handler->GetDownedLength();
        // Waits again while the request is still queued, so that time doesn't count as slow.
        do co_await RealSeconds(kSpeedWindow);
        while (handler->request && handler->request->IsQueued());
        if (handler->IsOver()) co_return;
    }
    LogWarning("CheckSpeed 网速太慢 itemId=" + std::to_string(handler->ItemId));
    handler->TellSlow();
    Messenger::Broadcast(slowKey, handler->ModuleName, handler->ItemId, MessengerMode::DONT_REQUIRE_LISTENER);
}

// ---------- Stop

void DownlaodFile::StopDownload(const std::string& url) {
    for (auto& transfer : std::vector(listRequest)) {
        if (transfer.url != url) continue;
        // The handler is ended before the abort, so that Fetch finds it over when it wakes and
        // reports no network error.
        transfer.handler->OnDispose();
        if (transfer.request) transfer.request->Abort();
    }
}

void DownlaodFile::StopDownload() {
    // The list is emptied first, so a download that a listener starts in response to the error
    // joins a new list and isn't stopped by this loop.
    for (auto& transfer : std::exchange(listRequest, {})) {
        if (transfer.request) transfer.request->Abort();
        transfer.handler->SendNetworkError(kNetworkError);
    }
}
