#pragma once
#include "engine/audio/audio_clip.h"
#include "engine/gfx/texture.h"
#include "engine/net/http.h"
#include "engine/scene/bundle.h"

// Keeps downloads alive across scenes. Finished files are reported one per frame, because the callback usually decodes a picture.
class BackGroundDownloadAgent : public Component {
public:
    std::vector<Action> callback;
    void OnFrame() override;

    static BackGroundDownloadAgent& Of(Ref<BackGroundDownloadAgent>& kept);  // creates the agent if necessary
};

// A single attempt to download a file.
struct WebRequest {
    Shared<HttpRequest> request;
    std::string url;
    int threadId = 0;
};

// Downloads single files such as covers, pictures and voices. Only success is reported. The first attempt ends with its host;
// repeated attempts to get a file don't.
class WebDownloadUtil {
public:
    template <class T> using Taker = std::function<void(Shared<T>)>;
    using FileTaker = std::function<void(const std::string& path)>;
    using RequestTaker = std::function<void(HttpRequest&)>;

    static void Run() { DownloadAgent(); }
    static BackGroundDownloadAgent& DownloadAgent();

    static void DownLoadTexture(Component& host, const std::string& url, Taker<Texture> result);
    static void DownLoadAudioClip(Component& host, const std::string& url, Taker<AudioClip> result);
    static void DownLoadAssetBundle(Component& host, const std::string& url, Taker<Bundle> result);

    // Returns the id of the download, which `GetRequest` accepts. `webRequest` receives the request of each attempt before it is sent.
    static int DownLoadFile(Component& host, const std::string& url, const std::string& savePath, FileTaker result,
                            RequestTaker webRequest = {});
    static void WriteFile(Action begin, Action end);  // runs `begin` in the background, then `end` on this thread
    static const WebRequest* GetRequest(int id);  // null if there is no active request
    static void RemoveOverRequest(int id);        // does nothing while the request is active
};

// A download whose progress can be queried. It makes only one attempt.
struct WebDownloadOperationParam {
    int instanceId = 0;
    std::string url;
    Shared<HttpRequest> request;
    float Progress() const { return request->IsDone() ? 1 : request->Progress(); }
};
class WebDownloadOperation {
public:
    static void Run() { WebDownloadUtil::Run(); }
    static WebDownloadOperationParam GetFile(const std::string& url, const std::string& savePath,
                                             WebDownloadUtil::FileTaker result);
};

// Makes three attempts for each address. If they fail, an alert says so, and its button reloads the scene.
class WebDownloadClass {
public:
    template <class T> using Taker = WebDownloadUtil::Taker<T>;

    static void Run() { DownloadAgent(); }
    static BackGroundDownloadAgent& DownloadAgent();
    template <class T> static void Download(const std::string& url, Taker<T> result);  // T is one of the three types below
    static void DownLoadTexture(const std::string& url, Taker<Texture> result) { Download(url, std::move(result)); }
    static void DownLoadAudioClip(const std::string& url, Taker<AudioClip> result) { Download(url, std::move(result)); }
    static void DownLoadAssetBundle(const std::string& url, Taker<Bundle> result) { Download(url, std::move(result)); }
    static void ShowNetworkError(Action action = {});

    // The alert of the persistent host; `confirmed` runs when somebody taps its button.
    static inline std::function<void(const std::string& text, Action confirmed)> showNetworkAlert;
    static inline std::map<std::string, int> downloadStatus;  // number of failures by address
};
