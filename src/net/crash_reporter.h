#pragma once
#include "net/exception_report.h"

// Sits on the persistent host and reports every error in the log to the server, each text once during the life of the host. If
// there are several hosts, the one that woke last receives the errors.
class CrashReporter : public Component {
public:
    bool IsQuitWhenException = false;
    std::vector<std::string> exceptionList;  // texts that have already been reported

    void OnWake() override;
    void OnDestroy() override;
    void Handler(const LogEntry& entry);

protected:
    virtual ExceptionReport Describe(const LogEntry& entry) const = 0;
};

// `openLevel` returns the open level, or 0. It is set by higher rooms.
class ExceptionBehaviour : public CrashReporter {
public:
    static inline std::function<int()> openLevel;

protected:
    ExceptionReport Describe(const LogEntry& entry) const override;
};

class ExceptionBehaviourSpell : public CrashReporter {
public:
    static inline std::function<int()> openLevel;
    void OnWake() override;

protected:
    ExceptionReport Describe(const LogEntry& entry) const override;
};
