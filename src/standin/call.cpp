#include "standin/call.h"

#include "engine/prelude.h"

namespace standin {

std::string Call::operator[](const char* name) const {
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

int64_t Call::NeedAccount() const {
    auto named = Number("user_id");
    if (!account || (named && named != account)) throw Refusal{"请先登录", 401};
    return account;
}

const char* Call::CourseName() const {
    switch (course) {
        case ChannelColumn::Knowledge: return "knowledge";
        case ChannelColumn::English: return "english";
        case ChannelColumn::Math: return "math";
        case ChannelColumn::Spell: return "pinyin";
        case ChannelColumn::Centre: return "centre";
        default: return "chinese";
    }
}

}  // namespace standin
