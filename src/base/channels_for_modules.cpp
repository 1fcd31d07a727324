#include <deque>

#include "base/app_const.h"
#include "base/channels.h"
#include "engine/prelude.h"

// Code modules read the channel table field by field: AppConst.channel_id_Android_Kestrin, AppConst.ChannelTag_Kestrin …

namespace {

struct FieldRow {
    const char* name;  // the channel's follows
    ChannelColumn column;
    bool isKey;
};
constexpr FieldRow kFields[] = {{"channel_id_Android_", ChannelColumn::Literacy, false},
                                {"ChannelTag_Android_", ChannelColumn::Literacy, true},
                                {"channel_id_", ChannelColumn::Centre, false},
                                {"ChannelTag_", ChannelColumn::Centre, true}};

const Signature kReadCell{&ValueTypeOf<Value>(), nullptr, 0, [](const Method& m, Object*, Arguments, Value& result) {
                              auto& channel = *static_cast<const Channel*>(m.function[0]);
                              auto& field = *static_cast<const FieldRow*>(m.function[1]);
                              if (field.isKey) result = SigningKey(channel, field.column);
                              else result = channel.ids[int(field.column)];
                          }};

void AddChannels(TypeBuilder& builder) {
    static std::deque<std::string> names;
    static std::deque<Method> getters;
    for (auto& channel : Channels()) {
        bool isOfficial = &channel == &Channels().front();
        for (auto& field : kFields) {
            std::string_view name = names.emplace_back(field.name + std::string(isOfficial ? "Guanfang" : channel.tag));
            void* cell[] = {const_cast<Channel*>(&channel), const_cast<FieldRow*>(&field)};
            auto& getter = getters.emplace_back(Method{name, &kReadCell, {cell[0], cell[1]}, true});
            auto* type = field.isKey ? &ValueTypeOf<std::string>() : &ValueTypeOf<int>();
            builder.type.fields.push_back({name, type, 0, true, &getter});
        }
    }
}
Registrar channelFields(Registrar::Use::Defaults, "AppConst", &AddChannels, &typeid(AppConst));

}  // namespace
