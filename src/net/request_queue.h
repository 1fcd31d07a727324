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

    void AddUriTask(RequestInv request);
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
