#pragma once
#include <atomic>
#include <memory>
#include <optional>

#include "engine/core/workers.h"
#include "engine/net/http_form.h"

namespace engine {

class HttpRequest;

struct TransferReply {
    int status = 0;
    std::string error;
    HttpFields headers;
    std::string body;
    int64_t length = -1;  // as announced
    double lookUpSeconds = 0, connectSeconds = 0;
};

// The part of a request that lives on the network thread. It reports to its request on the main thread, until it is dropped.
class Transfer : public std::enable_shared_from_this<Transfer> {
public:
    HttpRequest* request = nullptr;
    std::string url;
    HttpFields headers;
    std::string body;
    bool isPost = false;
    bool inPieces = false;

    static void Start(std::shared_ptr<Transfer>);
    void Drop();  // main thread: nothing is reported any more, and the connection ends

    std::atomic<bool> isOpen{false};       // stays true after the end
    std::atomic<double> startedAt{-1};  // by the program's clock; below 0 while it is queued
    std::atomic<int64_t> received{0}, toReceive{0}, sent{0}, toSend{0};

private:
    friend class TransferThread;

    void Open(void* multi);
    void Close(void* multi);
    size_t TakeBytes(const char* data, size_t count);
    void TakeHeader(std::string_view line);
    void PostHead();
    void PostPieces(size_t least);
    void PostEnd(int curlCode);
    void Resume();

    std::atomic<bool> dropped{false};
    std::atomic<int> piecesOnTheWay{0};

    // Only for the network thread.
    void* handle = nullptr;
    void* headerLines = nullptr;
    std::string buffer;
    TransferReply reply;
    std::string errorText;
    bool isFile = false, isTooLong = false, headPosted = false, paused = false;
    std::optional<Busy> busy;  // a story waits for the reply
};

}  // namespace engine
