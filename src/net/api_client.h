#pragma once
#include "engine/net/http.h"
#include "net/api_profile.h"

// Sends requests to a course's servers and returns the answer as text. Calls are tasks; the caller starts them on the object
// that should keep them alive, usually the persistent host. Each ends in exactly one callback:
//
//   StartTask(host, Make<MathNetworkService>()->CallAPI(url, [](bool ok, const std::string& text) { … }));
//
// `ok` is false if there was no answer; `text` is then a message for people. An answer in which the server refuses the
// request is ok, and its text says why: see api_reply.h. Inside a task, `Api` (api.h) is easier to read.
class ApiClient : public Object {
public:
    using Callback = std::function<void(bool ok, const std::string& text)>;

    explicit ApiClient(const ApiProfile& profile) : ServiceName(profile.service), profile(profile) {}
    std::string ServiceName;
    float patience = 0;  // timeout in seconds; 0: the default for the course's servers

    Task<> CallAPI(std::string url, Callback callback);
    // With `isCheckAes`, an enciphered answer is deciphered first (reply_cipher.h); if it is too old, `ok` is false.
    Task<> PostAPI(std::string url, HttpForm wForm, Callback callback, bool isCheckAes = false);
    // Sends the address unchanged. Error pages, such as those with status 500, count as answers.
    Task<> PostUploadAPI(std::string url, HttpForm wForm, Callback callback);

    // For other servers, which get neither a signature nor our headers.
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
