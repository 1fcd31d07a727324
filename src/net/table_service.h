#pragma once
#include "engine/net/http.h"

// The hosted tables to which failed calls are reported. Their address and keys are part of the deployment settings.
class BmobNetworkService : public Object {
public:
    using Callback = std::function<void(bool ok, const std::string& text)>;

    Task<> IRequestByJsonBodyPost(std::string url, std::string path, std::string json, Callback callback);
    Task<> CallAPI(std::string url, Callback callback);
    Task<> PostAPI(std::string url, std::string path, HttpForm form, Callback callback);

private:
    Task<> Ask(Shared<HttpRequest> request, float timeout, Callback callback);
};
