/*
 * Looks up what a request contains and turns missing fields, wrong accounts and missing files into
 * refusals or a 404.
 */
#include "standin/call.h"

#include "engine/io/files.h"
#include "engine/prelude.h"

namespace standin {

std::string Call::operator[](const char* name) const {
    // The form comes before the uploaded files, and these before the query. With "a=1&a=2" the
    // result is "2", as equal names keep their order.
    if (auto [first, last] = form.equal_range(name); first != last) return std::prev(last)->second;
    if (auto field = files.find(name); field != files.end()) return field->second.content;
    auto [first, last] = request.params.equal_range(name);
    return first == last ? "" : std::prev(last)->second;
}

std::string Call::Need(const char* name) const {
    auto value = (*this)[name];
    if (value.empty()) throw Refusal{std::string("缺少参数：") + name, 400};
    return value;
}

int64_t Call::Number(const char* name) const {
    int64_t number = 0;
    ParseNumber((*this)[name], number);
    return number;
}

std::string Call::Token() const {
    auto token = request.get_header_value("user-token");
    return token.empty() ? request.get_param_value("user_token") : token;
}

void Call::SendFile(const std::string& folder, const std::string& name, const char* type) {
    // The name is checked before it is joined to the folder, so that it can't lead to another one.
    auto bytes = IsPlainFileName(name) ? ReadFile(folder + "/" + name) : Failure{};
    if (bytes) Send(std::move(*bytes), type);
    else response.status = 404;
}

int64_t Call::NamedAccount() const {
    auto named = Number("user_id");
    // A missing `user_id` reads as 0 and passes. A visitor who names an account is refused here,
    // since `account` is 0.
    if (named && named != account) throw Refusal{"登录已过期，请重新登录", 401};
    return account;
}
int64_t Call::NeedAccount() const {
    if (!NamedAccount()) throw Refusal{"请先登录", 401};
    return account;
}

}  // namespace standin
