#include <deque>

#include "base/app_const.h"
#include "base/application_util.h"
#include "base/channels.h"

// Code modules read the channel table field by field: AppConst.channel_id_Android_Kestrin (literacy), AppConst.ChannelTag_Kestrin
// (account centre) …; and the tags as constants, ApplicationUtil.UmChannelKestrin.

namespace {

// The registry keeps pointers to the name and the value, so both stay in a static deque.
template <class T> void AddField(TypeBuilder& type, std::string name, T value) {
    static std::deque<std::pair<std::string, T>> fields;
    auto& field = fields.emplace_back(std::move(name), std::move(value));
    type.AddField(field.first.c_str(), ValueTypeOf<T>(), reinterpret_cast<std::ptrdiff_t>(&field.second), true);
}

void AddRows(TypeBuilder& type) {
    for (auto& channel : Channels()) {
        std::string row = &channel == &Channels().front() ? "Guanfang" : channel.tag;
        for (auto& [infix, column] : {std::pair("Android_", ChannelColumn::Literacy), {"", ChannelColumn::Centre}}) {
            AddField(type, "channel_id_" + (infix + row), channel.ids[int(column)]);
            AddField(type, "ChannelTag_" + (infix + row), SigningKey(channel, column));
        }
    }
}
void AddTags(TypeBuilder& type) {
    for (auto& channel : Channels()) AddField(type, std::string("UmChannel") + channel.tag, std::string(channel.tag));
}
Registrar rows{Registrar::Use::Defaults, "AppConst", AddRows, &typeid(AppConst)};
Registrar tags{Registrar::Use::Defaults, "ApplicationUtil", AddTags, &typeid(ApplicationUtil)};

}  // namespace
