#pragma once
#include "shell/course_host.h"

// Waits for the answer to a question and says so meanwhile, even if the screen that asks goes first. The task that waits ends
// when a parent gives up waiting.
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
