/*
 * Carries out HTTP and file transfers with libcurl on one background thread and hands the results
 * to the main thread. A started transfer goes from `arrived`, the list shared under the mutex, to
 * `waiting` and then `running`, which the thread alone touches. curl's callbacks gather the reply
 * whole or cut it into pieces; head, pieces and end are posted in that order. Dropping only sets a
 * flag and wakes the thread, which closes the handle itself, and the posted calls check the flag
 * again before they reach the request.
 */
#include "engine/net/transfer.h"

#include <curl/curl.h>

#include <chrono>
#include <deque>
#include <mutex>
#include <thread>

#include "engine/base/text.h"
#include "engine/core/time.h"
#include "engine/io/outside_limits.h"
#include "engine/net/http.h"

namespace engine {
namespace {

constexpr size_t kMostAtOnce = 6, kMostInPiecesAtOnce = 4;
constexpr size_t kPieceSize = 204800;
constexpr int kMostPiecesOnTheWay = 16;  // 3 MB a frame; beyond that the connection waits for the main thread
constexpr long kConnectMilliseconds = 30000;
constexpr long kMostSilentSeconds = 30;  // without a byte: the connection is dead
constexpr auto kGraceAtExit = std::chrono::seconds(1);

// curl writes through an untyped pointer, so T must be exactly the type that `which` calls for:
// long, double or curl_off_t here. If curl gives no answer, the result is zero.
template <class T> T Info(CURL* handle, CURLINFO which) {
    T value{};
    curl_easy_getinfo(handle, which, &value);
    return value;
}

}  // namespace

// Runs all transfers on one thread, which starts with the first of them.
class TransferThread {
public:
    static TransferThread& Get() {
        // Never deleted, so a late `Wake` still finds a valid object after the thread was joined
        // at exit.
        static auto* thread = new TransferThread;
        static struct AtExit {
            ~AtExit() { thread->Stop(); }
        } atExit;
        return *thread;
    }

    void Add(std::shared_ptr<Transfer> transfer) {
        {
            std::lock_guard lock(mutex);
            arrived.push_back(std::move(transfer));
        }
        // Comes after the push: curl remembers a wake-up that arrives before the poll, so the
        // thread can't sleep through a new transfer.
        Wake();
    }
    void Wake() { curl_multi_wakeup(multi); }

private:
    // `thread` is declared last, so all other members are ready when `Run` starts. Declared
    // earlier, it could use `multi` before that is set.
    TransferThread() : multi(StartCurl()), thread([this] { Run(); }) {}
    static CURLM* StartCurl() {
        curl_global_init(CURL_GLOBAL_ALL);
        return curl_multi_init();
    }

    void Run() {
        curl_multi_setopt(multi, CURLMOPT_MAXCONNECTS, long(kMostAtOnce));
        std::optional<Busy> isArranging;  // or a story could go on between the end of one transfer and the start of the next
        while (!stopping || (HasPosts() && std::chrono::steady_clock::now() < lastMoment)) {
            if (!isArranging) isArranging.emplace();
            TakeArrived();
            SweepRunning();
            StartWaiting();
            int ignored = 0;
            curl_multi_perform(multi, &ignored);
            CollectFinished();
            // Passes on even less than a full piece when the main thread has nothing to do.
            for (auto& transfer : running)
                if (transfer->piecesOnTheWay == 0) transfer->PostPieces(1);
            if (HasRoom()) continue;
            isArranging.reset();
            curl_multi_poll(multi, nullptr, 0, stopping ? 10 : 1000, nullptr);
        }
    }

    // POSTs are still delivered while the program closes, including those sent at the last moment.
    bool HasPosts() const {
        auto isPost = [](auto& transfer) { return transfer->isPost; };
        return std::any_of(running.begin(), running.end(), isPost) || std::any_of(waiting.begin(), waiting.end(), isPost);
    }

    void TakeArrived() {
        std::lock_guard lock(mutex);
        std::move(arrived.begin(), arrived.end(), std::back_inserter(waiting));
        arrived.clear();
    }

    void SweepRunning() {
        std::erase_if(running, [&](auto& transfer) {
            bool isDropped = transfer->dropped;  // read once: the main thread may drop it at any moment, and only a closed transfer may go
            if (isDropped) transfer->Close(multi);
            else if (transfer->paused && transfer->piecesOnTheWay <= kMostPiecesOnTheWay / 2) transfer->Resume();
            return isDropped;
        });
    }

    // Finds the first waiting transfer that may run now, or the end. With four in pieces running,
    // a fifth is passed over and a plain one behind it starts; with six running, nothing does.
    std::deque<std::shared_ptr<Transfer>>::iterator NextToStart() {
        if (running.size() >= kMostAtOnce) return waiting.end();
        size_t inPieces = size_t(std::count_if(running.begin(), running.end(), [](auto& t) { return t->inPieces; }));
        return std::find_if(waiting.begin(), waiting.end(),
                            [&](auto& t) { return !t->inPieces || inPieces < kMostInPiecesAtOnce; });
    }
    bool HasRoom() { return NextToStart() != waiting.end(); }

    void StartWaiting() {
        for (auto next = NextToStart(); next != waiting.end(); next = NextToStart()) {
            auto transfer = std::move(*next);
            waiting.erase(next);
            // A transfer dropped while it waited has no handle yet, so it must not go through
            // `Close`.
            if (transfer->dropped) {
                transfer->busy.reset();
            } else {
                transfer->Open(multi);
                running.push_back(std::move(transfer));
            }
        }
        for (auto& transfer : waiting) transfer->busy.reset();  // they wait for the running ones
    }

    void CollectFinished() {
        int ignored = 0;
        while (auto* message = curl_multi_info_read(multi, &ignored)) {
            if (message->msg != CURLMSG_DONE) continue;
            // The message belongs to curl and is lost once its handle is removed, so the code is
            // copied first. `PostEnd` must also come before `Close`, since it reads figures from
            // the open handle.
            auto code = message->data.result;
            auto found = std::find_if(running.begin(), running.end(),
                                      [&](auto& t) { return t->handle == message->easy_handle; });
            auto transfer = std::move(*found);
            running.erase(found);
            transfer->PostEnd(code);
            transfer->Close(multi);
        }
    }

    void Stop() {
        // Set before `stopping`, whose atomic store makes it visible to the thread; the loop reads
        // it only after it has seen the flag.
        lastMoment = std::chrono::steady_clock::now() + kGraceAtExit;
        stopping = true;
        Wake();
        thread.join();
    }

    std::mutex mutex;
    std::deque<std::shared_ptr<Transfer>> arrived;

    std::deque<std::shared_ptr<Transfer>> waiting;  // these two belong to the thread
    std::vector<std::shared_ptr<Transfer>> running;

    std::chrono::steady_clock::time_point lastMoment;
    std::atomic<bool> stopping{false};
    CURLM* multi;
    std::thread thread;
};

void Transfer::Start(std::shared_ptr<Transfer> transfer) {
    transfer->busy.emplace();
    TransferThread::Get().Add(std::move(transfer));
}

void Transfer::Drop() {
    dropped = true;
    TransferThread::Get().Wake();
}

void Transfer::Open(void* multi) {
    // A transfer that had to wait gave up its `Busy` in `StartWaiting`.
    if (!busy) busy.emplace();
    handle = curl_easy_init();
    isFile = url.starts_with("file:");
    // curl writes into this memory while the handle lives, so the string must not be resized
    // before `Close`.
    errorText.resize(CURL_ERROR_SIZE);
    // A name with a colon and no value tells curl to leave out a header that it would add by
    // itself. That is why a header that is really empty is written with a semicolon below.
    curl_slist* lines = curl_slist_append(nullptr, "Expect:");
    for (auto& [name, value] : headers)
        lines = curl_slist_append(lines, (value.empty() ? name + ";" : name + ": " + value).c_str());
    headerLines = lines;

    auto set = [&](CURLoption option, auto value) { curl_easy_setopt(handle, option, value); };
    set(CURLOPT_URL, url.c_str());
    set(CURLOPT_HTTPHEADER, lines);
    set(CURLOPT_ERRORBUFFER, errorText.data());
    set(CURLOPT_PROTOCOLS_STR, isFile ? "file" : "http,https");
    set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    set(CURLOPT_FOLLOWLOCATION, 1L);
    set(CURLOPT_MAXREDIRS, 10L);
    set(CURLOPT_NOPROXY, "127.0.0.1,localhost");
    // A small server on this machine keeps one of its few threads for every open connection.
    set(CURLOPT_FORBID_REUSE, long(url.starts_with("http://127.0.0.1")));
    set(CURLOPT_NOSIGNAL, 1L);
    set(CURLOPT_QUICK_EXIT, 1L);
    set(CURLOPT_CONNECTTIMEOUT_MS, kConnectMilliseconds);
    set(CURLOPT_LOW_SPEED_LIMIT, 1L);
    set(CURLOPT_LOW_SPEED_TIME, kMostSilentSeconds);
    set(CURLOPT_BUFFERSIZE, long(inPieces ? kPieceSize : 65536));
    // curl doesn't copy the body, so it must stay unchanged until `Close`. The size is given
    // because the bytes may contain zeros.
    if (isPost) {
        set(CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(body.size()));
        set(CURLOPT_POSTFIELDS, body.data());
    }
    set(CURLOPT_WRITEDATA, this);
    set(CURLOPT_WRITEFUNCTION, +[](char* data, size_t size, size_t count, void* self) {
        return static_cast<Transfer*>(self)->TakeBytes(data, size * count);
    });
    set(CURLOPT_HEADERDATA, this);
    set(CURLOPT_HEADERFUNCTION, +[](char* data, size_t size, size_t count, void* self) {
        static_cast<Transfer*>(self)->TakeHeader({data, size * count});
        return size * count;
    });
    set(CURLOPT_NOPROGRESS, 0L);
    set(CURLOPT_XFERINFODATA, this);
    set(
        CURLOPT_XFERINFOFUNCTION,
        +[](void* self, curl_off_t toReceive, curl_off_t received, curl_off_t toSend, curl_off_t sent) {
            auto& transfer = *static_cast<Transfer*>(self);
            transfer.toReceive = toReceive;
            transfer.received = received;
            transfer.toSend = toSend;
            transfer.sent = sent;
            return int(transfer.dropped);
        });

    isOpen = true;
    startedAt = Time::SinceStart();
    curl_multi_add_handle(multi, handle);
}

void Transfer::Close(void* multi) {
    curl_multi_remove_handle(multi, handle);
    curl_easy_cleanup(std::exchange(handle, nullptr));
    curl_slist_free_all(static_cast<curl_slist*>(std::exchange(headerLines, nullptr)));
    busy.reset();
}

void Transfer::TakeHeader(std::string_view line) {
    line = Trim(line);
    auto colon = line.find(':');
    if (line.starts_with("HTTP/")) reply.headers.clear();  // those before belong to a redirection
    else if (colon != line.npos) reply.headers.emplace_back(Trim(line.substr(0, colon)), Trim(line.substr(colon + 1)));
}

size_t Transfer::TakeBytes(const char* data, size_t count) {
    if (!inPieces) {
        isTooLong = !isFile && reply.body.size() + count > OutsideLimits::kReplyBytes;
        if (isTooLong) return 0;  // ends the transfer
        reply.body.append(data, count);
        return count;
    }
    // curl keeps the refused bytes and offers them again after `Resume`, so they must not be
    // stored here. The pause begins at 16 pieces on the way and ends at 8, which keeps it from
    // switching with every piece.
    if (piecesOnTheWay >= kMostPiecesOnTheWay) {
        paused = true;
        return CURL_WRITEFUNC_PAUSE;
    }
    buffer.append(data, count);
    PostPieces(kPieceSize);
    return count;
}

void Transfer::Resume() {
    // Cleared first, because curl may deliver the held bytes within the next call, and `TakeBytes`
    // may then pause again.
    paused = false;
    curl_easy_pause(handle, CURLPAUSE_CONT);
}

void Transfer::PostHead() {
    // The head goes out once, ahead of the first piece, or from `PostEnd` if no piece was sent.
    if (std::exchange(headPosted, true)) return;
    reply.status = isFile ? 200 : int(Info<long>(handle, CURLINFO_RESPONSE_CODE));
    reply.length = Info<curl_off_t>(handle, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T);
    reply.lookUpSeconds = Info<double>(handle, CURLINFO_NAMELOOKUP_TIME);
    reply.connectSeconds = Info<double>(handle, CURLINFO_CONNECT_TIME);
    if (!inPieces) return;
    OnMainThread([self = shared_from_this(), head = reply] {
        if (!self->dropped) self->request->TakeHead(head);
    });
}

void Transfer::PostPieces(size_t least) {
    // With a least of 204800 only full pieces leave: 500000 bytes give two and keep 90400 in the
    // buffer. With 1, the rest goes too.
    while (!buffer.empty() && buffer.size() >= least) {
        PostHead();
        // A piece is on the way until its last holder releases it.
        auto arrived = [self = shared_from_this()](const std::string* piece) {
            delete piece;
            // At 8 the thread can resume a paused transfer, at 0 it can pass on a piece that isn't
            // full.
            if (--self->piecesOnTheWay == kMostPiecesOnTheWay / 2 || self->piecesOnTheWay == 0)
                TransferThread::Get().Wake();
        };
        std::shared_ptr<const std::string> piece(new std::string(buffer, 0, kPieceSize), arrived);
        buffer.erase(0, piece->size());
        ++piecesOnTheWay;
        OnMainThread([self = shared_from_this(), piece = std::move(piece)] {
            if (!self->dropped) self->request->TakePiece(piece);
        });
    }
}

void Transfer::PostEnd(int curlCode) {
    PostPieces(1);
    PostHead();
    if (curlCode != CURLE_OK) {
        reply.error = errorText.c_str();
        if (reply.error.empty()) reply.error = curl_easy_strerror(CURLcode(curlCode));
        if (isTooLong) {
            reply.error = "the answer is too long";
            reply.body.clear();
        }
        // `PostHead` gives every file the status 200, which a failed one must not keep.
        if (isFile) reply.status = 0;
    }
    // Once this is posted, the main thread may move the reply out at any moment, so the network
    // thread must not touch it again.
    OnMainThread([self = shared_from_this()] {
        if (!self->dropped) self->request->Finish(std::move(self->reply));
    });
}

}  // namespace engine
