#pragma once
#include "engine/audio/audio_clip.h"
#include "engine/gfx/texture.h"
#include "engine/net/http.h"
#include "engine/scene/bundle.h"

// Keeps downloads alive across scenes. Finished files are reported one a frame, since whoever hears of one mostly
// decodes a picture.
class BackGroundDownloadAgent : public Component {
public:
    std::vector<Action> callback;
    void OnFrame() override;

    static BackGroundDownloadAgent& Of(Ref<BackGroundDownloadAgent>& kept);  // makes it when there is none
};

// One attempt to get a file.
struct WebRequest {
    Shared<HttpRequest> request;
    std::string url;
    int threadId = 0;
};

// Single files by address: covers, pictures, voices. Only success is reported. The first attempt ends with its host;
// further ones of a file don't.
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

    // Returns the number of the download, by which its request can be found. `webRequest` sees each attempt's request
    // before it is sent.
    static int DownLoadFile(Component& host, const std::string& url, const std::string& savePath, FileTaker result,
                            RequestTaker webRequest = {});
    static void WriteFile(Action begin, Action end);  // `begin` in the background, then `end` here
    static const WebRequest* GetRequest(int id);  // null when none is under way
    static void RemoveOverRequest(int id);        // when it has finished
};

// A file whose progress can be asked for. One attempt.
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

// Three attempts for each address; then people are told, and begin the scene anew.
class WebDownloadClass {
public:
    template <class T> using Taker = WebDownloadUtil::Taker<T>;

    static void Run() { DownloadAgent(); }
    static BackGroundDownloadAgent& DownloadAgent();
    template <class T> static void Download(const std::string& url, Taker<T> result);  // of the three kinds that follow
    static void DownLoadTexture(const std::string& url, Taker<Texture> result) { Download(url, std::move(result)); }
    static void DownLoadAudioClip(const std::string& url, Taker<AudioClip> result) { Download(url, std::move(result)); }
    static void DownLoadAssetBundle(const std::string& url, Taker<Bundle> result) { Download(url, std::move(result)); }
    static void ShowNetworkError(Action action = {});

    // The persistent host's alert; `confirmed` runs when people tap its button.
    static inline std::function<void(const std::string& text, Action confirmed)> showNetworkAlert;
    static inline std::map<std::string, int> downloadStatus;  // failures by address
};
