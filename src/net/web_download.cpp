/*
 * Downloads assets into memory and files to the disk. A file passes from GetFile to Save, which
 * writes it in the background and queues the caller's callback on the agent, whose OnFrame runs
 * it. While an attempt lasts, Listed keeps its request in the shared list that GetRequest
 * searches. WebDownloadUtil and WebDownloadClass each have their own agent, so the alert of the
 * latter, which stops all tasks of its agent, leaves the file downloads alone.
 */
#include "net/web_download.h"

#include "engine/io/files.h"
#include "engine/scene/scenes.h"

SC_CLASS(BackGroundDownloadAgent, Component)

namespace {

constexpr float kPatience = 20;
constexpr int kAttempts = 6;  // with pauses of 1, 2, 4, 8 and 16 seconds

template <class T> Task<Shared<T>> Fetch(std::string url, float timeout) {
    Log("download from " + url);
    auto request = Make<HttpRequest>(url);
    request->timeout = timeout;
    co_await request->Send();
    // Null stands for a failed request; Deliver then stays silent, and FetchWithRetries counts it.
    if (!request->Succeeded()) co_return nullptr;
    if constexpr (std::is_same_v<T, Texture>) co_return co_await request->Picture();
    else if constexpr (std::is_same_v<T, Bundle>) co_return Bundle::FromBytes(request->Text(), url);
    else co_return request->As<T>();
}

template <class T> Task<> Deliver(std::string url, WebDownloadUtil::Taker<T> result) {
    if (auto asset = co_await Fetch<T>(url, 0)) result(asset);
}

// ---------- Files

struct FileDownload {
    std::string url, savePath;
    WebDownloadUtil::FileTaker result;
    WebDownloadUtil::RequestTaker webRequest;
    int id = 0;
    float timeout = kPatience;
    // Attempts count from 1, and the one equal to attempts is the last. Each attempt works on its
    // own copy of this struct.
    int attempt = 1, attempts = kAttempts;
};

std::vector<WebRequest> requests;
// Both kinds of file download draw their ids from this counter, so an id is unique in the list
// above.
int lastId = 0;

// Keeps a request in the list during an attempt, however that ends.
struct Listed {
    Shared<HttpRequest> request;
    Listed(const FileDownload& file, Shared<HttpRequest> sent) : request(std::move(sent)) {
        requests.push_back({request, file.url, file.id});
    }
    // A copy's destructor would remove the entry while the original still needs it.
    Listed(const Listed&) = delete;
    ~Listed() {
        std::erase_if(requests, [&](auto& r) { return r.request == request; });
    }
};

Task<> Save(FileDownload file, std::string bytes) {
    auto saved =
        co_await InBackground([path = file.savePath, bytes = std::move(bytes)] { return WriteFile(path, bytes); });
    // The file is captured by value, because this coroutine has ended by the time the agent runs
    // the action.
    if (saved) WebDownloadUtil::DownloadAgent().callback.push_back([file] { file.result(file.savePath); });
    else LogError(saved.Error().details);
}

Task<> GetFile(FileDownload file) {
    Log("download from " + file.url);
    Listed listed(file, Make<HttpRequest>(file.url));
    auto& request = *listed.request;
    request.timeout = file.timeout;
    if (file.webRequest) file.webRequest(request);
    co_await request.Send();
    if (request.Succeeded()) {
        // Saving is a task of the agent, so it goes on even if the host of the first attempt
        // disappears. The request leaves the list when this function returns, possibly before the
        // file is written.
        StartTask(WebDownloadUtil::DownloadAgent(), Save(file, request.Text()));
        co_return;
    }
    LogError("url: " + file.url + (file.attempt < file.attempts ? " 网络异常重试" : " 网络异常"));
    if (file.attempt < file.attempts) {
        // Doubles with each failure: attempt 1 is followed by 1 second, attempt 5 by 1 << 4 = 16.
        // The sixth attempt isn't followed by a pause.
        double pause = 1 << (file.attempt - 1);
        ++file.attempt;
        // Listed ends with this attempt, so GetRequest returns null during the pause and finds the
        // new request afterwards.
        WebDownloadUtil::DownloadAgent().After(pause,
                                               [file] { StartTask(WebDownloadUtil::DownloadAgent(), GetFile(file)); });
    }
}

}  // namespace

void BackGroundDownloadAgent::OnFrame() {
    if (callback.empty()) return;
    // The action leaves the queue before it runs, because it may itself cause another one to be
    // queued, which could move the elements.
    auto next = std::move(callback.front());
    callback.erase(callback.begin());
    next();
}

// The caller owns the reference, so each download class gets its own agent, and a new one is made
// whenever that reference is empty.
BackGroundDownloadAgent& BackGroundDownloadAgent::Of(Ref<BackGroundDownloadAgent>& kept) {
    if (!kept) {
        auto* object = NewObject("downloadAgent");
        KeepAcrossScenes(object);
        kept = object->Add<BackGroundDownloadAgent>();
    }
    return *kept;
}

BackGroundDownloadAgent& WebDownloadUtil::DownloadAgent() {
    static Ref<BackGroundDownloadAgent> agent;
    return BackGroundDownloadAgent::Of(agent);
}

void WebDownloadUtil::DownLoadTexture(Component& host, const std::string& url, Taker<Texture> result) {
    host.Start(Deliver<Texture>(url, std::move(result)));
}
void WebDownloadUtil::DownLoadAudioClip(Component& host, const std::string& url, Taker<AudioClip> result) {
    host.Start(Deliver<AudioClip>(url, std::move(result)));
}
void WebDownloadUtil::DownLoadAssetBundle(Component& host, const std::string& url, Taker<Bundle> result) {
    host.Start(Deliver<Bundle>(url, std::move(result)));
}

int WebDownloadUtil::DownLoadFile(Component& host, const std::string& url, const std::string& savePath,
                                  FileTaker result, RequestTaker webRequest) {
    int id = ++lastId;
    // Repeated attempts copy the id along with the rest, so the caller can use the same one for
    // the whole download.
    host.Start(GetFile({.url = url,
                        .savePath = savePath,
                        .result = std::move(result),
                        .webRequest = std::move(webRequest),
                        .id = id}));
    return id;
}

static Task<> BeginAndEnd(Action begin, Action end) {
    co_await InBackground(std::move(begin));
    end();
}
void WebDownloadUtil::WriteFile(Action begin, Action end) {
    DownloadAgent().Start(BeginAndEnd(std::move(begin), std::move(end)));
}

// The pointer leads into the shared list and is valid only until an attempt starts or ends, so it
// shouldn't be kept across frames.
const WebRequest* WebDownloadUtil::GetRequest(int id) {
    auto found = std::find_if(requests.begin(), requests.end(), [&](auto& r) { return r.threadId == id; });
    return found == requests.end() ? nullptr : &*found;
}
void WebDownloadUtil::RemoveOverRequest(int id) {
    std::erase_if(requests, [&](auto& r) { return r.threadId == id && r.request->IsDone(); });
}

WebDownloadOperationParam WebDownloadOperation::GetFile(const std::string& url, const std::string& savePath,
                                                        WebDownloadUtil::FileTaker result) {
    WebDownloadOperationParam operation{.instanceId = ++lastId, .url = url};
    // The lambda writes the request into a local variable. This relies on GetFile running up to
    // its first wait within StartTask, and on the single attempt: a second one would call the
    // lambda after this function has returned.
    StartTask(WebDownloadUtil::DownloadAgent(),
              ::GetFile({.url = url,
                         .savePath = savePath,
                         .result = std::move(result),
                         .webRequest = [&](auto& request) { operation.request = &request; },
                         .id = operation.instanceId,
                         .timeout = 0,
                         .attempts = 1}));
    return operation;
}

// ---------- Downloads with an alert

BackGroundDownloadAgent& WebDownloadClass::DownloadAgent() {
    static Ref<BackGroundDownloadAgent> agent;
    return BackGroundDownloadAgent::Of(agent);
}

template <class T> static Task<> FetchWithRetries(std::string url, WebDownloadUtil::Taker<T> result) {
    auto& failures = WebDownloadClass::downloadStatus;
    // Counts failures from 0: the first two raise the number to 1 and 2 and lead to another
    // attempt, the third finds 2 and shows the alert. A success removes the entry.
    for (failures.try_emplace(url, 0);; ++failures[url]) {
        if (auto asset = co_await Fetch<T>(url, kPatience)) {
            failures.erase(url);
            co_return result(asset);
        }
        if (failures[url] >= 2) co_return WebDownloadClass::ShowNetworkError();
    }
}
template <class T> void WebDownloadClass::Download(const std::string& url, Taker<T> result) {
    DownloadAgent().Start(FetchWithRetries<T>(url, std::move(result)));
}
// The template is defined in this file, so every asset type that the header offers has to be
// instantiated here.
template void WebDownloadClass::Download(const std::string&, Taker<Texture>);
template void WebDownloadClass::Download(const std::string&, Taker<AudioClip>);
template void WebDownloadClass::Download(const std::string&, Taker<Bundle>);

void WebDownloadClass::ShowNetworkError(Action action) {
    // Ends the remaining downloads of this agent, so they can't raise further alerts. The task
    // that calls this is among them, which is why nothing follows the call there.
    DownloadAgent().StopAllTasks();
    // Without an installed alert the downloads just end. The caller's action runs after the scene
    // has been told to reload.
    if (showNetworkAlert) showNetworkAlert("与服务器断开连接，请重试", [action] {
        ReloadScene();
        if (action) action();
    });
}
