#pragma once
#include <exception>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

enum class LogKind { Log, Warning, Error, Assert, Exception };

struct LogEntry {
    LogKind kind = LogKind::Log;
    std::string text;
    std::string stack;
    std::string cause;  // what led to an exception, if it is known
};

// Any thread. Entries go to standard error, to the handler, and into a short history for tests.
void Log(std::string text);
void LogWarning(std::string text);
void LogError(std::string text);
void LogException(std::string_view where, std::exception_ptr error);
void WriteLog(LogEntry entry);

// Entries below this kind are dropped.
void SetLogLevel(LogKind lowest);

// The only handler of the process, called on the logging thread; it may log itself. `owner` is any address: clearing
// the handler has no effect unless it still belongs to that owner.
using LogHandler = std::function<void(const LogEntry&)>;
void SetLogHandler(const void* owner, LogHandler handler);
void ClearLogHandler(const void* owner);

// The latest entries, oldest first (at most 1,000), and a way to clear them.
std::vector<LogEntry> RecentLog();
void ForgetRecentLog();

const char* NameOf(LogKind kind);

// Runs `action`; an exception is logged under the name `where`, and the program goes on.
template <class F> void Guarded(std::string_view where, F&& action) {
    try {
        action();
    } catch (...) {
        LogException(where, std::current_exception());
    }
}

}  // namespace engine
