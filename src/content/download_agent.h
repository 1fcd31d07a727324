#pragma once
#include "content/download_handler.h"

// Runs all pack downloads, one transfer per address. Each continues where the last attempt ended. Transfers outlive the
// scenes and hosts that asked for them.
class DownlaodFile : public Object {
public:
    static DownlaodFile& Instance();
    static DownlaodFile* Get_Instance() { return &Instance(); }  // as code modules call it
    explicit DownlaodFile(const char* slowKey = nullptr);

    // Null when this address is being fetched already (see `Find`), or when there is no room for the file. Listeners
    // can still be registered after this returns.
    Shared<DownloadHandler> StartDownload(const std::string& url, const std::string& savePath, bool checkSpeed = true);
    // The same, with the reason for a failure; a second caller gets the running transfer.
    Result<Shared<DownloadHandler>> Join(const std::string& url, const std::string& savePath);
    DownloadHandler* Find(const std::string& url) const;

    void StopDownload(const std::string& url);  // raises no event; the next attempt continues the file
    void StopDownload();                        // all of them; their owners are told that the connection was lost

private:
    struct Transfer {
        std::string url;
        Shared<DownloadHandler> handler;
        Shared<HttpRequest> request;
    };
    Task<> Fetch(Shared<DownloadHandler> handler, std::string url);
    Task<> WatchSpeed(Shared<DownloadHandler> handler);
    Shared<HttpRequest> Send(DownloadHandler& handler, const std::string& url);

    const char* slowKey;  // the message that tells everybody that a transfer has stalled
    std::vector<Transfer> listRequest;
};

// The Pinyin course's downloads, which are started and stopped separately.
struct DownlaodFileSpell : DownlaodFile {
    static DownlaodFile& Instance();
};
