#include "net/api.h"

#include "base/app_const.h"
#include "engine/net/address.h"

namespace {

Task<ApiReply> Get(Shared<ApiClient> client, std::string url) {
    ApiReply reply;
    co_await client->CallAPI(url, [&reply](bool ok, const std::string& text) { reply = {ok, text}; });
    co_return reply;
}

Task<ApiReply> Post(Shared<ApiClient> client, std::string url, HttpForm form) {
    ApiReply reply;
    co_await client->PostAPI(url, form, [&reply](bool ok, const std::string& text) { reply = {ok, text}; });
    co_return reply;
}

}  // namespace

std::string WithQuery(std::string url, const HttpFields& query) {
    for (auto& [name, value] : query) {
        char last = url.empty() ? ' ' : url.back();
        url += url.find('?') == url.npos ? "?" : last == '?' || last == '&' ? "" : "&";
        url += PercentEncode(name) + "=" + PercentEncode(value);
    }
    return url;
}

Api Api::Centre() { return Api(kCentreApi, AppConst::CommonHost); }
Api Api::Within(float seconds) const {
    client->patience = seconds;
    return *this;
}

std::string Api::Address(const std::string& path, const HttpFields& query) const {
    return WithQuery(path.find("://") == path.npos ? host + path : path, query);
}

Task<ApiReply> Api::Get(const std::string& path, const HttpFields& query) const {
    return ::Get(client, Address(path, query));
}
Task<ApiReply> Api::Post(const std::string& path, const HttpForm& form, const HttpFields& query) const {
    return ::Post(client, Address(path, query), form);
}
