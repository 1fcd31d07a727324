#pragma once
#include "engine/net/http.h"

// Sends prepared requests, one per frame, and repeats each until it succeeds. Calls `all_done` after the last.
class CGNetRequestQueue : public Component {
public:
    struct RequestInv {
        Shared<HttpRequest> web;
        std::function<void(HttpRequest&)> web_callback_content;
    };
    static void InitCGNetQueue(SceneObject& object);  // does nothing if the scene already has one

    Action all_done;
    int CurrentMaxQueue = 0;  // requests added since the last `all_done`
    int m_maxTask = 0;        // how many requests a screen intends to add; for its own use

    void AddUriTask(RequestInv request);
    void AddMaxTaskCount(int value) { m_maxTask += value; }
    void Pause() { isPaused = true; }
    void Retry() { isPaused = false; }
    void Clean();
    void OnFrame() override;

private:
    Task<> SendOne(RequestInv request);
    std::vector<RequestInv> waiting, failed;
    int succeeded = 0;
    bool isPaused = false;
};
