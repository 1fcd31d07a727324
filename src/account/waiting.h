#pragma once
#include "shell/course_host.h"

// Awaits `question` with a loading note on the screen, which goes away even if the screen that asks is closed first. If
// a parent gives up waiting, the awaiting task is stopped.
template <class T> Task<T> WithLoading(CourseHost* host, std::string title, Task<T> question) {
    struct Note {
        Ref<CourseHost> host;
        ~Note() {
            if (host) host->HideLoading();
        }
    } note{host};
    TaskHandle waiting = co_await ThisTask();
    host->ShowLoading(title, [waiting]() mutable { waiting.Stop(); });
    co_return co_await std::move(question);
}
