/*
 * Starts at most one waiting request per frame, without waiting for the answers to earlier ones. A
 * failure passes through failed to the end of waiting; a success runs its callback and counts
 * towards all_done.
 */
#include "net/request_queue.h"

SC_CLASS(CGNetRequestQueue, Component, CurrentMaxQueue, Pause, Retry, Clean)

void CGNetRequestQueue::InitCGNetQueue(SceneObject& object) {
    if (!FindComponent<CGNetRequestQueue>()) object.Add<CGNetRequestQueue>();
}

void CGNetRequestQueue::AddUriTask(RequestInv request) {
    waiting.push_back(std::move(request));
    ++CurrentMaxQueue;
}

void CGNetRequestQueue::Clean() {
    CurrentMaxQueue = succeeded = m_maxTask = 0;
    waiting.clear();
    failed.clear();
    // Ends the sends in flight too, whose successes would otherwise count towards the next batch.
    StopAllTasks();
}

void CGNetRequestQueue::OnFrame() {
    auto takeFirst = [](auto& queue) {
        auto first = queue.front();
        queue.erase(queue.begin());
        return first;
    };
    if (isPaused || Network::Reachability() == Reach::None) return;
    if (!waiting.empty()) Start(SendOne(takeFirst(waiting)));
    // Comes after the send above, so a repeated request leaves on a later frame.
    if (!failed.empty()) waiting.push_back(takeFirst(failed));
}

Task<> CGNetRequestQueue::SendOne(RequestInv request) {
    co_await request.web->Send();
    if (!request.web->Succeeded()) {
        Log("timeout: " + request.web->url);
        failed.push_back({request.web->Again(), request.web_callback_content});  // a new request, since each can be sent only once
        co_return;
    }
    Guarded("request queue", [&] { request.web_callback_content(*request.web); });
    // With 3 requests added, the third success gets past this line. The counters are reset before
    // all_done, which can therefore add a new batch.
    if (++succeeded != CurrentMaxQueue) co_return;
    CurrentMaxQueue = succeeded = 0;
    if (all_done) all_done();
}
