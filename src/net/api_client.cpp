#include "net/api_client.h"

#include "base/signature.h"
#include "engine/net/address.h"
#include "net/api_reply.h"
#include "net/error_log.h"
#include "net/recording_form.h"
#include "net/signed_request.h"
#include "net/transport_errors.h"

SC_CLASS(ApiClient, Object, ServiceName, CallAPI, PostAPI, PostUploadAPI, CallThird, getOrderString)
SC_DEFAULTS(ApiClient, PostAPI, false)
SC_DEFAULTS(ApiClient, getOrderString, true)

namespace {

bool IsRefusal(const std::string& reply) {
    return JsonDataConverter::GetInt(Json::Parse(reply).ValueOr({}), "err_code", -1) != 0;
}

}  // namespace

struct ApiClient::Call {
    std::string url;
    std::optional<HttpBody> body;
    float timeout = 0;
    bool addsQuery = false, isSigned = false;
    bool acceptsErrorPages = false;
    bool isCheckAes = false;

    // For the log of failed calls.
    bool isLogged = true, logsForm = false;
    std::string logUrl, service;
};

// ---------- Kinds of request

std::string ApiClient::getOrderString(const std::string& urlParam, bool isEncodeUrl) {
    return OrderedQuery(urlParam, isEncodeUrl);
}

Task<> ApiClient::CallAPI(std::string url, Callback callback) {
    return Ask({.url = url, .timeout = profile.timeout, .addsQuery = true, .isSigned = true, .service = ServiceName},
               callback);
}

Task<> ApiClient::PostAPI(std::string url, HttpForm wForm, Callback callback, bool isCheckAes) {
    return Ask({.url = url,
                .body = wForm.Encode(),
                .timeout = profile.timeout,
                .addsQuery = true,
                .isSigned = true,
                .isCheckAes = isCheckAes,
                .logsForm = true,
                .logUrl = profile.logsPostedQuery ? "" : url,
                .service = ServiceName},
               callback);
}

Task<> ApiClient::PostUploadAPI(std::string url, HttpForm wForm, Callback callback) {
    return Ask({.url = url,
                .body = wForm.Encode(),
                .timeout = profile.timeout,
                .isSigned = true,
                .acceptsErrorPages = true,
                .logsForm = true,
                .service = ServiceName},
               callback);
}

Task<> ApiClient::CallThird(std::string url, Callback callback) {
    return Ask({.url = url,
                .timeout = profile.othersTimeout,
                .service = profile.othersService ? profile.othersService : ServiceName},
               callback);
}

Task<> ApiClient::PostUploadFile(std::string url, HttpFields dicForm, std::string fileName, std::string fileData,
                                 Callback callback) {
    return Ask({.url = url, .body = RecordingForm(dicForm, fileName, fileData), .acceptsErrorPages = true,
                .isLogged = profile.readsUploadReplies, .service = ServiceName}, callback);
}

// ---------- Sending

Shared<HttpRequest> ApiClient::Prepare(Call& call) const {
    call.url = EncodeAddress(call.url);  // before signing, since the signature covers the address as sent
    if (call.addsQuery) call.url = WithCommonQuery(profile, call.url);
    if (call.logUrl.empty()) call.logUrl = call.url;
    auto request = Make<HttpRequest>(call.url);
    if (call.isSigned)
        for (auto& [name, value] : SignedHeaders(profile, call.url)) request->SetHeader(name, value);
    if (call.body) request->SetBody(*call.body);
    request->timeout = patience > 0 ? patience : call.timeout;
    return request;
}

Task<> ApiClient::Ask(Call call, Callback callback) {
    Shared<HttpRequest> request;
    Guarded(ServiceName, [&] { request = Prepare(call); });
    if (!request) {
        co_await NextFrame();  // the callback never runs inside the call that sends the request
        callback(false, GetErrMsg(kBadAddress));
        co_return;
    }
    co_await request->Send();
    if (request->IsNetworkError() || (request->IsHttpError() && !call.acceptsErrorPages)) {
        if (call.body && !call.isSigned) Log("post: “" + call.url + "” error=" + request->Error());  // somebody else's server
        if (profile.logsBeforeCallback) LogFailure(call, *request, profile.logsFailedForms);
        callback(false, GetErrMsg(request->IsNetworkError() ? 0 : request->Status()));
        if (!profile.logsBeforeCallback) LogFailure(call, *request, profile.logsFailedForms);
        co_return;
    }
    if (BmobLoggerManager::IsOn() && IsRefusal(request->Text())) LogFailure(call, *request, true);
    ApiReply reply{true, request->Text()};
    if (call.isCheckAes) reply = reply.Opened();
    callback(reply.ok, reply.text);
}

void ApiClient::LogFailure(const Call& call, const HttpRequest& request, bool withForm) const {
    if (!call.isLogged || !BmobLoggerManager::IsOn()) return;
    auto form = withForm && call.logsForm ? std::optional(call.body->bytes) : std::nullopt;
    BmobLoggerManager::Instance().BmobLoggerReport(call.logUrl, request, form, request.Text(), call.service);
}
