#pragma once
#include "net/exception_report.h"

// Sits on the persistent host and tells the server of every error that reaches the log, each text once for the life of
// the host. The latest host that woke is the one that hears of them.
class CrashReporter : public Component {
public:
    bool IsQuitWhenException = false;
    std::vector<std::string> exceptionList;  // texts that were seen

    void OnWake() override;
    void OnDestroy() override;
    void Handler(const LogEntry& entry);

protected:
    virtual ExceptionReport Describe(const LogEntry& entry) const = 0;
};

// Which level is open (0: none) is known in the rooms above; they fill it in.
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
