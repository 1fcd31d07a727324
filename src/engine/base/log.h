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

// Callable from any thread. Entries go to standard error, to the handler, and into a short memory for checks.
void Log(std::string text);
void LogWarning(std::string text);
void LogError(std::string text);
void LogException(std::string_view where, std::exception_ptr error);
void WriteLog(LogEntry entry);

// Entries below this kind are dropped.
void SetLogLevel(LogKind lowest);

// The one process-wide handler, told on the thread that logs; it may log itself. `owner` is any address: whoever
// clears the handler clears only its own.
using LogHandler = std::function<void(const LogEntry&)>;
void SetLogHandler(const void* owner, LogHandler handler);
void ClearLogHandler(const void* owner);

// The latest entries, oldest first (at most 1,000), and a way to begin anew.
std::vector<LogEntry> RecentLog();
void ForgetRecentLog();

const char* NameOf(LogKind kind);

// Runs `action`; what it throws is logged as an exception of `where`, and the program goes on.
template <class F> void Guarded(std::string_view where, F&& action) {
    try {
        action();
    } catch (...) {
        LogException(where, std::current_exception());
    }
}

}  // namespace engine
