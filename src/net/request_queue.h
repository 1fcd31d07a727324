#pragma once
#include "engine/net/http.h"

// Sends prepared requests, one a frame, each until it succeeds; then says that all are done.
class CGNetRequestQueue : public Component {
public:
    struct RequestInv {
        Shared<HttpRequest> web;
        std::function<void(HttpRequest&)> web_callback_content;
    };
    static void InitCGNetQueue(SceneObject& object);  // when the scene has none yet

    Action all_done;
    int CurrentMaxQueue = 0;  // added since all were done
    int m_maxTask = 0;        // how many a screen means to add, for its own use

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
