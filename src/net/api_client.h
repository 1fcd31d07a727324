#pragma once
#include "engine/net/http.h"
#include "net/api_profile.h"

// Asks a course's servers, and tells the answer as text. Calls are tasks that the caller starts on whatever object
// shall keep them alive (the persistent host, mostly); each ends in exactly one callback:
//
//   StartTask(host, Make<MathNetworkService>()->CallAPI(url, [](bool ok, const std::string& text) { … }));
//
// `ok` is false when no answer came; `text` then says so to people. What the server itself refused is ok, and its text
// says why: see api_reply.h. Inside a task, `Api` (api.h) reads better.
class ApiClient : public Object {
public:
    using Callback = std::function<void(bool ok, const std::string& text)>;

    explicit ApiClient(const ApiProfile& profile) : ServiceName(profile.service), profile(profile) {}
    std::string ServiceName;
    float patience = 0;  // seconds until a question counts as unanswered; 0: what suits the course's servers

    Task<> CallAPI(std::string url, Callback callback);
    // With `isCheckAes` an enciphered answer is opened first (reply_cipher.h); one that is too old isn't ok.
    Task<> PostAPI(std::string url, HttpForm wForm, Callback callback, bool isCheckAes = false);
    // The address goes out as it is. A page that says "error 500" counts as an answer.
    Task<> PostUploadAPI(std::string url, HttpForm wForm, Callback callback);

    // To others, who get neither signature nor headers.
    Task<> CallThird(std::string url, Callback callback);
    Task<> PostUploadFile(std::string url, HttpFields dicForm, std::string fileName, std::string fileData,
                          Callback callback);

    static std::string getOrderString(const std::string& urlParam, bool isEncodeUrl = true);

private:
    struct Call;
    Shared<HttpRequest> Prepare(Call&) const;
    Task<> Ask(Call call, Callback callback);
    void LogFailure(const Call&, const HttpRequest&, bool withForm) const;

    const ApiProfile& profile;
};
