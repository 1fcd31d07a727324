#include "content/download_handler.h"

#include <cstdio>

#include "base/file_util.h"
#include "engine/io/hashes.h"
#include "engine/io/outside_limits.h"

SC_CLASS(DownloadHandler, DataReceiver, ModuleName, ItemId, Identify, RegisteReceiveTotalLengthBack,
         RegisteProgressBack, RegisteProgressLength, RegisteProgressIdentify, RegisteCompleteBack,
         RegisteCompleteIdentify, RegisteErrorBack, RegisteErrorIdentify, OnDispose, SendNetworkError,
         GetDownedLength, GetFileName, GetFileNameTemp, GetDirectoryPath, Construct)
SC_ALIAS("_DownloadHandler", DownloadHandler)
SC_ALIAS("_DownloadHandlerSpell", DownloadHandler)

namespace {

constexpr int kPartOfFile = 206, kWholeFile = 200;

// The offset at which a partial reply begins; -1 when it doesn't say.
int64_t RangeStart(const HttpRequest& request) {
    long long start = -1;
    std::sscanf(request.ReplyHeader("Content-Range").c_str(), "bytes %lld-", &start);
    return start;
}

}  // namespace

// ---------- The file, in the background

Result<> DownloadHandler::Part::Change(const std::function<Result<>(AppendedFile&)>& how) {
    std::lock_guard lock(mutex);
    if (!file) return {};
    auto done = how(*file);
    if (!done) file.reset();  // what was written is good; pieces that are still to come mustn't follow it
    return done;
}
Result<> DownloadHandler::Part::Write(std::string_view bytes) {
    return Change([&](auto& f) -> Result<> {
        if (f.Length() + int64_t(bytes.size()) <= OutsideLimits::kDownloadBytes) return f.Write(bytes);
        (void)f.CutTo(0);
        return Failure{"网络异常，请重试!", "larger than any pack may be: " + temp};
    });
}
Result<> DownloadHandler::Part::CutTo(int64_t length) {
    return Change([&](auto& f) { return f.CutTo(length); });
}
Result<> DownloadHandler::Part::Finish() {
    std::lock_guard lock(mutex);
    if (!file) return {};
    auto closed = file->Close();
    file.reset();
    return closed ? MoveFile(temp, target) : closed;
}
bool DownloadHandler::Part::IsWhole() {
    auto name = target.substr(target.rfind('/') + 1);
    return ObjectStoreHash(temp) == name.substr(0, name.rfind('.'));
}
void DownloadHandler::Part::Close() {
    std::lock_guard lock(mutex);
    file.reset();
}

// `then` runs in the order of the calls, unless the transfer is over by then.
void DownloadHandler::InBackground(std::function<Result<>(Part&)> job, std::function<void()> then) {
    line.Run([self = Shared<DownloadHandler>(this), part = part, job = std::move(job),
              then = std::move(then)]() mutable {
        auto done = job(*part);
        OnMainThread([self = std::move(self), then = std::move(then), done = std::move(done)] {
            if (self->isOver) return;
            if (done) then();
            else self->Fail(done.Error());
        });
    });
}

// ---------- The transfer

Result<> DownloadHandler::Open(std::string filePath) {
    savePath = Replace(std::move(filePath), "\\", "/");
    auto file = AppendedFile::Open(savePath + ".temp");
    if (!file) return file.Error();
    beginLength = downedLength = file->Length();
    part = std::make_shared<Part>();
    part->temp = savePath + ".temp";
    part->target = savePath;
    part->file.emplace(std::move(*file));
    return {};
}

void DownloadHandler::Construct(const std::string& filePath) {
    if (auto opened = Open(filePath); !opened) throw std::runtime_error(opened.Error().details);
}

// Accepts a reply only if it continues the file at its end, or has the whole from the beginning.
void DownloadHandler::TakeHead() {
    if (reply != Reply::Unknown) return;
    int status = request ? request->Status() : kWholeFile;
    bool continues = status == kPartOfFile && RangeStart(*request) == downedLength;
    reply = continues || status == kWholeFile ? Reply::Continues : Reply::Useless;
    if (status != kWholeFile || downedLength == 0) return;
    beginLength = downedLength = 0;
    InBackground([](Part& p) { return p.CutTo(0); }, [] {});
}

void DownloadHandler::OnLength(int64_t bytes) {
    TakeHead();
    if (isOver || reply == Reply::Useless) return;
    contentLength = bytes;
    _eventTotalLength(ModuleName, ItemId, bytes);
}

bool DownloadHandler::OnPiece(const std::shared_ptr<const std::string>& piece) {
    TakeHead();
    if (isOver || !part) return false;
    if (reply == Reply::Useless) return true;
    InBackground([piece](Part& p) { return p.Write(*piece); }, [this, size = int64_t(piece->size())] {
        downedLength += size;
        TellProgress();
    });
    return true;
}

void DownloadHandler::OnEnd() {
    TakeHead();
    if (isOver || reply == Reply::Useless) return;
    InBackground([](Part& p) { return p.Finish(); }, [this] { TellComplete(); });
}

Async<bool> DownloadHandler::AcceptOrEmptyFile() {
    auto isWhole = std::make_shared<bool>();
    auto acceptOrEmpty = [isWhole](Part& p) {
        *isWhole = p.IsWhole();
        return *isWhole ? p.Finish() : p.CutTo(0);
    };
    InBackground(acceptOrEmpty, [this, isWhole] {
        if (*isWhole) return TellComplete();
        beginLength = downedLength = 0;
        reply = Reply::Unknown;
        wantsAgain.Resolve(true);
    });
    return wantsAgain;
}

// ---------- Reports

void DownloadHandler::TellProgress() {
    int64_t all = TotalLength();
    float progress = PartDone(downedLength, all);
    _eventProgress(ModuleName, ItemId, progress);
    _eventProgressLength(ModuleName, ItemId, progress, downedLength, all);
    _eventProgressIdentify(ModuleName, ItemId, Identify, progress, downedLength, all);
}

void DownloadHandler::TellComplete() {
    End(TransferNews::Complete);
    _eventComplete(ModuleName, ItemId, savePath);
    _eventCompleteIdentify(ModuleName, ItemId, Identify, savePath);
}

void DownloadHandler::Fail(const Failure& failure) {
    if (isOver) return;
    error = failure;
    End(TransferNews::Failed);
    _eventError(ModuleName, ItemId, failure.message);
    _eventErrorIdentify(ModuleName, ItemId, Identify, failure.message);
}

void DownloadHandler::End(TransferNews how) {
    if (std::exchange(isOver, true)) return;
    if (part) part->Close();
    wantsAgain.Resolve(false);
    news.Resolve(how);
}
