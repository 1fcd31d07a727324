#pragma once
#include "content/download_handler.h"

// Sends all pack downloads to the network: one transfer an address at a time. Each goes on where the last attempt
// ended. Transfers outlive the scenes and hosts that asked for them.
class DownlaodFile : public Object {
public:
    static DownlaodFile& Instance();
    static DownlaodFile* Get_Instance() { return &Instance(); }  // as code modules write it
    explicit DownlaodFile(const char* slowKey = nullptr);

    // None when this address is on its way already (see `Find`), or when there is no room for the file. Listeners may
    // still register after this returns.
    Shared<DownloadHandler> StartDownload(const std::string& url, const std::string& savePath, bool checkSpeed = true);
    // The same, with the reason of a failure; who comes second gets the transfer that runs.
    Result<Shared<DownloadHandler>> Join(const std::string& url, const std::string& savePath);
    DownloadHandler* Find(const std::string& url) const;

    void StopDownload(const std::string& url);  // quietly; what is there stays for the next attempt
    void StopDownload();                        // all, whose owners hear of it as of a lost connection

private:
    struct Transfer {
        std::string url;
        Shared<DownloadHandler> handler;
        Shared<HttpRequest> request;
    };
    Task<> Fetch(Shared<DownloadHandler> handler, std::string url);
    Task<> WatchSpeed(Shared<DownloadHandler> handler);
    Shared<HttpRequest> Send(DownloadHandler& handler, const std::string& url);

    const char* slowKey;  // the message that tells everybody of a transfer that has stalled
    std::vector<Transfer> listRequest;
};

// Those of the Pinyin course, which starts and stops them apart from the others'.
struct DownlaodFileSpell : DownlaodFile {
    static DownlaodFile& Instance();
};
