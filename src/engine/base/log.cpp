/*
 * Filters log entries by kind, prints them, remembers the latest and hands them to one handler.
 * The shorter logging functions only build an entry; WriteLog does the work. One mutex guards the
 * level, the history and the handler, but it is released before the handler runs, so a handler may
 * log or replace itself without a deadlock.
 */
#include "engine/base/log.h"

#include <cstdio>
#include <deque>
#include <memory>
#include <mutex>

namespace engine {
namespace {

constexpr size_t kRemembered = 1000;

struct State {
    std::mutex mutex;
    LogKind lowest = LogKind::Log;
    std::deque<LogEntry> recent;
    const void* handlerOwner = nullptr;
    // Shared, so that a call under way on one thread keeps its function alive while another thread
    // replaces or clears it.
    std::shared_ptr<const LogHandler> handler;
};

State& LogState() {
    static State* state = new State;  // outlives every static that may still log
    return *state;
}

}  // namespace

const char* NameOf(LogKind kind) {
    // In the order of LogKind, whose value is the index.
    static constexpr const char* kNames[] = {"log", "warning", "error", "assert", "exception"};
    return kNames[int(kind)];
}

void WriteLog(LogEntry entry) {
    thread_local int depth = 0;
    auto& state = LogState();
    std::shared_ptr<const LogHandler> handler;
    {
        std::lock_guard lock(state.mutex);
        // Compares by the order in which LogKind declares its values, so reordering them changes
        // what is dropped.
        if (entry.kind < state.lowest) return;
        std::fprintf(stderr, "[%s] %s\n", NameOf(entry.kind), entry.text.c_str());
        state.recent.push_back(entry);
        if (state.recent.size() > kRemembered) state.recent.pop_front();
        handler = state.handler;
    }
    // Nested entries are still printed and remembered; only the handler is skipped. One that logs
    // on each call runs three times for one outside entry.
    if (!handler || depth >= 3) return;  // a handler that logs would otherwise call itself for ever
    ++depth;
    try {
        (*handler)(entry);
    } catch (const std::exception& e) {
        std::fprintf(stderr, "[exception] log handler: %s\n", e.what());
    } catch (...) {
        std::fprintf(stderr, "[exception] log handler\n");
    }
    --depth;
}

void Log(std::string text) { WriteLog({LogKind::Log, std::move(text), {}, {}}); }
void LogWarning(std::string text) { WriteLog({LogKind::Warning, std::move(text), {}, {}}); }
void LogError(std::string text) { WriteLog({LogKind::Error, std::move(text), {}, {}}); }

// Rethrows the exception to learn its type, so `error` must not be null. Only the first nested
// exception becomes the cause; one that isn't a std::exception leaves it empty.
void LogException(std::string_view where, std::exception_ptr error) {
    std::string what = "unknown exception", cause;
    try {
        std::rethrow_exception(error);
    } catch (const std::exception& e) {
        what = e.what();
        try {
            std::rethrow_if_nested(e);
        } catch (const std::exception& inner) {
            cause = inner.what();
        } catch (...) {
        }
    } catch (...) {
    }
    WriteLog({LogKind::Exception, std::string(where) + ": " + what, std::string(where), cause});
}

void SetLogLevel(LogKind lowest) {
    std::lock_guard lock(LogState().mutex);
    LogState().lowest = lowest;
}

void SetLogHandler(const void* owner, LogHandler handler) {
    std::lock_guard lock(LogState().mutex);
    LogState().handlerOwner = owner;
    LogState().handler = std::make_shared<const LogHandler>(std::move(handler));
}

void ClearLogHandler(const void* owner) {
    std::lock_guard lock(LogState().mutex);
    // A former owner that cleans up late must not remove its successor's handler.
    if (LogState().handlerOwner != owner) return;
    LogState().handlerOwner = nullptr;
    LogState().handler = nullptr;
}

std::vector<LogEntry> RecentLog() {
    std::lock_guard lock(LogState().mutex);
    return {LogState().recent.begin(), LogState().recent.end()};
}

void ForgetRecentLog() {
    std::lock_guard lock(LogState().mutex);
    LogState().recent.clear();
}

}  // namespace engine
