/*
 * Builds zip files and serves them over HTTP from a thread of its own, so that downloads can be
 * tested without a network. Add stores a pack under the hash of its bytes and returns its address;
 * Serve looks it up for each request. The atomic fields are switches that a test sets from its own
 * thread, and Serve reads them on the server's threads. Some are used up by one reply, others stay
 * until changed.
 */
#pragma once
#include <httplib.h>
#include <zip.h>

#include "engine/io/files.h"
#include "engine/io/hashes.h"

// A pack's zip file, and the address at which this machine serves it.
struct ServedPack {
    std::string url, bytes;
};

// Serves packs, with `Range`, and misbehaves when told to.
class PackServer {
public:
    // Binding before listening makes the port known at once. The wait matters for the destructor
    // too, since stopping a server that doesn't run yet would have no effect and the join would
    // hang.
    PackServer() : port(server.bind_to_any_port("127.0.0.1")) {
        server.Get("/(.+)",
                   [this](const httplib::Request& request, httplib::Response& response) { Serve(request, response); });
        thread = std::thread([this] { server.listen_after_bind(); });
        while (!server.is_running()) std::this_thread::yield();
    }
    ~PackServer() {
        // Set first, because replies that sleep hold its address and would otherwise keep the join
        // waiting.
        stopping = true;
        server.stop();
        thread.join();
    }

    struct File {
        std::string name, content;
    };
    // With wrongName, the name no longer matches the bytes. Adding a name again keeps the bytes
    // already served, whereas AddFile replaces them.
    ServedPack Add(const std::vector<File>& files, const char* wrongName = nullptr) {
        std::string path = testing::TempDir() + "packed-" + std::to_string(getpid()) + ".zip";
        auto* archive = zip_open(path.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
        for (auto& file : files) {
            // The 0 leaves the buffer with the caller: libzip reads it only in zip_close, so the
            // files must live until then.
            auto* source = zip_source_buffer(archive, file.content.data(), file.content.size(), 0);
            auto index = zip_file_add(archive, file.name.c_str(), source, ZIP_FL_ENC_UTF_8);
            // Stored without compression, so that a pack is about as large on the wire as its
            // content.
            zip_set_file_compression(archive, zip_uint64_t(index), ZIP_CM_STORE, 0);
        }
        zip_close(archive);
        auto bytes = ReadFile(path).ValueOr("");
        std::string name = wrongName ? wrongName : ObjectStoreHashOf(bytes) + ".zip";
        packs.try_emplace(name, bytes);
        return {"http://127.0.0.1:" + std::to_string(port) + "/" + name, bytes};
    }

    std::string AddFile(const std::string& name, const std::string& bytes) {
        packs[name] = bytes;
        return "http://127.0.0.1:" + std::to_string(port) + "/" + name;
    }

    std::atomic<int64_t> cutAfter{-1};  // how many bytes of the next reply arrive; later replies are whole again
    std::atomic<int> status{0};         // of the next reply
    std::atomic<int> stalls{0};         // replies that make the caller wait for 10 seconds
    std::atomic<int64_t> pauseAfter{-1};  // after how many bytes each reply makes the caller wait for 10 seconds
    std::atomic<bool> ignoresRange{false};
    std::atomic<int64_t> sent{0};
    std::atomic<int> requests{0};

private:
    void Serve(const httplib::Request& request, httplib::Response& response) {
        ++requests;
        // The second test decides when several requests compete for the last stall.
        if (stalls > 0 && stalls-- > 0) SleepOnGivenClock(10, &stopping);
        auto found = packs.find(request.matches[1]);
        if (int wrong = status.exchange(0)) return void(response.status = wrong);
        if (found == packs.end()) return void(response.status = 404);
        if (ignoresRange) const_cast<httplib::Request&>(request).ranges.clear();
        // Resuming at byte 100 of a pack of 100 bytes leaves nothing to send.
        if (!request.ranges.empty() && request.ranges[0].first >= int64_t(found->second.size()))
            return void(response.status = 416);
        // Taken here, after the error replies, so that only a reply with content uses up the cut.
        int64_t left = cutAfter.exchange(-1);
        response.set_content_provider(
            found->second.size(), "application/zip",
            [this, left, pause = pauseAfter.load(), &bytes = found->second](size_t at, size_t length,
                                                                            httplib::DataSink& sink) mutable {
                if (pause == 0) SleepOnGivenClock(10, &stopping);
                // With a pause of 100, the first portion is at most 100 bytes and pause becomes 0,
                // so each later portion waits 10 seconds.
                if (pause > 0) length = std::min(length, size_t(std::exchange(pause, 0)));
                if (left >= 0) length = std::min(length, size_t(left));
                length = std::min<size_t>(length, 1 << 20);
                // With a cut at 1,500,000, portions of 1,048,576 and 451,424 bytes go out; then
                // length is 0, and returning false breaks off the reply short of its announced
                // size.
                if (length == 0 || !sink.write(bytes.data() + at, length)) return false;
                if (left >= 0) left -= int64_t(length);
                sent += int64_t(length);
                return true;
            });
    }

    std::map<std::string, std::string> packs;
    httplib::Server server;
    int port;
    std::atomic<bool> stopping{false};
    std::thread thread;
};
