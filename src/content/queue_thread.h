#pragma once
#include "engine/prelude.h"

// For code modules: jobs in two halves that run one after another, so that a long list of them doesn't hold up the picture.
// Functions of modules can't leave the main thread, so each half gets a frame of its own. A failed job doesn't stop the others.
class QueueThread : public Component {
public:
    static QueueThread* GetProxy();  // made on first use; destroyed with its scene
    void AddQueue(const std::string& mask, Action async_method, Action sync_method);
    static void QueueStart();
    static void Stop();  // waiting jobs stay in the list, but never run
    static inline Event<std::string> isCompleted, isAllCompleted;
    void IsCompleted(const std::string& mask) { isCompleted(mask); }

    void OnWake() override { instance = this; }

private:
    SC_PRIVATE;
    struct Job {
        std::string mask;
        Action async, sync;
    };
    Task<> Run();

    static inline Ref<QueueThread> instance;
    std::vector<Job> jobs;
    TaskHandle running;
    bool isRun = false;
};
