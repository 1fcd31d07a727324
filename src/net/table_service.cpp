/*
 * The three public calls differ in body and timeout; Ask adds the credentials, sends the request
 * and hands the reply or an error message to the callback.
 */
#include "net/table_service.h"

#include "base/deployment.h"
#include "net/transport_errors.h"

Task<> BmobNetworkService::Ask(Shared<HttpRequest> request, float timeout, Callback callback) {
    request->timeout = timeout;
    request->SetHeader("X-Bmob-Application-Id", Deployment("errorlog.id"));
    request->SetHeader("X-Bmob-REST-API-Key", Deployment("errorlog.key"));
    // A content type that the request already has is kept, so that a form isn't declared as JSON.
    if (request->Header("Content-Type").empty()) request->SetHeader("Content-Type", "application/json");
    co_await request->Send();
    // When the network fails there is no status to report, so 0 selects the general message about
    // the connection.
    if (request->Succeeded()) callback(true, request->Text());
    else callback(false, GetErrMsg(request->IsNetworkError() ? 0 : request->Status()));
}

Task<> BmobNetworkService::IRequestByJsonBodyPost(std::string url, std::string path, std::string json,
                                                  Callback callback) {
    // The timeout is a tenth of that of the other two calls, so a slow server counts as a failure
    // much sooner here.
    return Ask(HttpRequest::Post(url + path, HttpBody::Json(json)), 1, callback);
}
Task<> BmobNetworkService::CallAPI(std::string url, Callback callback) {
    return Ask(Make<HttpRequest>(url), 10, callback);
}
Task<> BmobNetworkService::PostAPI(std::string url, std::string path, HttpForm form, Callback callback) {
    return Ask(HttpRequest::Post(url + path, form.Encode()), 10, callback);
}
