#pragma once
#include <mutex>

#include "engine/core/worker_line.h"
#include "engine/io/files.h"
#include "engine/net/http.h"

enum class TransferNews { Complete, Failed, Stopped, Slow };

// Streams one pack into "<save path>.temp", which the next attempt continues, and renames it when it is complete. Files
// are written in the background; listeners are called on the main thread, in order. Each event begins with `ModuleName`
// and `ItemId`; those named "…Identify" go on with `Identify`.
class DownloadHandler : public DataReceiver {
public:
    Result<> Open(std::string filePath);
    void Construct(const std::string& filePath);  // for modules: `_DownloadHandler(path)`

    std::string ModuleName;
    int ItemId = 0;
    std::string Identify;

    using Text = std::string;
    void RegisteReceiveTotalLengthBack(std::function<void(Text, int, int64_t bytes)> f) {
        _eventTotalLength.Add(std::move(f));
    }
    void RegisteProgressBack(std::function<void(Text, int, float part)> f) { _eventProgress.Add(std::move(f)); }
    void RegisteProgressLength(std::function<void(Text, int, float part, int64_t done, int64_t all)> f) {
        _eventProgressLength.Add(std::move(f));
    }
    void RegisteProgressIdentify(std::function<void(Text, int, Text, float part, int64_t done, int64_t all)> f) {
        _eventProgressIdentify.Add(std::move(f));
    }
    void RegisteCompleteBack(std::function<void(Text, int, Text path)> f) { _eventComplete.Add(std::move(f)); }
    void RegisteCompleteIdentify(std::function<void(Text, int, Text, Text path)> f) {
        _eventCompleteIdentify.Add(std::move(f));
    }
    void RegisteErrorBack(std::function<void(Text, int, Text message)> f) { _eventError.Add(std::move(f)); }
    void RegisteErrorIdentify(std::function<void(Text, int, Text, Text message)> f) {
        _eventErrorIdentify.Add(std::move(f));
    }

    // For tasks: the next piece of news. After `Slow` the transfer still runs; all others end it.
    Async<TransferNews> News() const { return news; }
    const Failure& Error() const { return error; }  // after `Failed`

    int64_t ContentLength() const { return contentLength; }  // still missing when this attempt began
    int64_t GetDownedLength() const { return downedLength; }  // on the disk
    int64_t TotalLength() const { return beginLength + contentLength; }
    std::string GetFileName() const { return savePath.substr(savePath.rfind('/') + 1); }
    std::string GetFileNameTemp() const { return GetFileName() + ".temp"; }
    std::string GetDirectoryPath() const { return savePath.substr(0, savePath.rfind('/')); }
    const std::string& SavePath() const { return savePath; }

    // ---------- For the sender of the request
    void OnDispose() { End(TransferNews::Stopped); }  // keeps the partial file
    void SendNetworkError(const std::string& errorMsg) { Fail({errorMsg, savePath}); }
    void TellSlow() { std::exchange(news, {}).Resolve(TransferNews::Slow); }
    bool IsOver() const { return isOver; }
    bool IsUseless() const { return reply == Reply::Useless; }  // what the server sent was dropped
    // For a server that has no bytes beyond those here. If the file is the complete pack, it is accepted; otherwise it
    // is emptied, and the result is true: the request must be sent again.
    Async<bool> AcceptOrEmptyFile();

    void OnLength(int64_t bytes) override;
    bool OnPiece(const std::shared_ptr<const std::string>& piece) override;
    bool OnData(std::string_view bytes) override { return OnPiece(std::make_shared<std::string>(bytes)); }
    void OnEnd() override;

private:
    SC_PRIVATE;
    // Shared with the background jobs. Nothing is written once it is closed, so that the next attempt can rely on the file.
    struct Part {
        std::mutex mutex;
        std::optional<AppendedFile> file;
        std::string temp, target;

        Result<> Change(const std::function<Result<>(AppendedFile&)>& how);
        Result<> Write(std::string_view bytes);
        Result<> CutTo(int64_t length);
        Result<> Finish();
        bool IsWhole();
        void Close();
    };

    void TakeHead();
    void InBackground(std::function<Result<>(Part&)> job, std::function<void()> then);
    void TellProgress();
    void TellComplete();
    void Fail(const Failure& failure);
    void End(TransferNews);

    std::string savePath;
    Failure error;
    int64_t beginLength = 0, downedLength = 0, contentLength = 0;
    enum class Reply { Unknown, Continues, Useless } reply = Reply::Unknown;
    bool isOver = false;
    std::shared_ptr<Part> part;
    WorkerLine line;
    Async<TransferNews> news;
    Async<bool> wantsAgain;

    Event<Text, int, int64_t> _eventTotalLength;
    Event<Text, int, float> _eventProgress;
    Event<Text, int, float, int64_t, int64_t> _eventProgressLength;
    Event<Text, int, Text, float, int64_t, int64_t> _eventProgressIdentify;
    Event<Text, int, Text> _eventComplete, _eventError;
    Event<Text, int, Text, Text> _eventCompleteIdentify, _eventErrorIdentify;
};
