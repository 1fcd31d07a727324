/*
 * Reads members of loosely typed JSON and leaves the conversion of single values to DataConverter.
 * The numeric getters share one helper, which tells an absent member from an unusable one, and the
 * boolean forms all end in ToBool. For whole records, To first has WithNumbers rebuild the value
 * tree, guided by the registered types, and then converts the result.
 */
#include "base/json_data_converter.h"

#include "base/data_converter.h"

SC_STATIC(JsonDataConverter, GetValue, GetString, GetInt, GetInt64, GetFloat, GetDouble, GetBool, ToBool, ToBool2)
SC_DEFAULTS(JsonDataConverter, GetInt, 0)
SC_DEFAULTS(JsonDataConverter, GetInt64, 0)
SC_DEFAULTS(JsonDataConverter, GetFloat, 0.f)
SC_DEFAULTS(JsonDataConverter, GetDouble, 0.0)
SC_DEFAULTS(JsonDataConverter, GetBool, false)
SC_DEFAULTS(JsonDataConverter, ToBool, false)
SC_DEFAULTS(JsonDataConverter, ToBool2, false)

namespace {

// The caller's default serves only for empty values, while the converter gets 0 as its fallback:
// with a default of 5, a missing member gives 5 but "abc" gives 0.
template <class T> T Number(const Json& object, const std::string& key, T defaultValue, T (*convert)(const Value&, T)) {
    auto value = object[key];
    return value.Get().IsEmpty() ? defaultValue : convert(value.Get(), 0);
}

}  // namespace

// Turns texts into numbers where the type wants numbers.
Value JsonDataConverter::WithNumbers(const Value& value, const ValueType& type) {
    bool isText = value.As<std::string>();
    if (isText && type.kind == Kind::Int) return DataConverter::ToInt64(value, 0);
    if (isText && type.kind == Kind::Float) return DataConverter::ToDouble(value, 0);
    if (auto* list = value.As<std::shared_ptr<ValueList>>(); list && type.kind == Kind::List) {
        // Lists and maps are held by shared pointers, so converted items go into a new one;
        // changing them in place would alter the caller's JSON too.
        auto items = std::make_shared<ValueList>();
        for (auto& item : **list) items->push_back(WithNumbers(item, *type.element));
        return items;
    }
    if (auto* map = value.As<std::shared_ptr<ValueMap>>(); map && type.kind == Kind::Record) {
        auto members = std::make_shared<ValueMap>();
        // Members that the record doesn't declare are dropped. For a record with only an integer
        // id, {"id": "12", "x": 1} becomes {"id": 12}.
        for (auto& [name, member] : **map)
            if (auto* field = FindType(*type.cpp)->FindField(name)) members->emplace_back(name, WithNumbers(member, *field->type));
        return members;
    }
    // Everything else passes unchanged, including a number where the type wants text.
    return value;
}

Json JsonDataConverter::GetValue(const Json& object, const std::string& key) { return object[key]; }
std::string JsonDataConverter::GetString(const Json& object, const std::string& key) {
    return DataConverter::ToString(object[key].Get());
}
int JsonDataConverter::GetInt(const Json& object, const std::string& key, int defaultValue) {
    return Number(object, key, defaultValue, &DataConverter::ToInt);
}
int64_t JsonDataConverter::GetInt64(const Json& object, const std::string& key, int64_t defaultValue) {
    return Number(object, key, defaultValue, &DataConverter::ToInt64);
}
float JsonDataConverter::GetFloat(const Json& object, const std::string& key, float defaultValue) {
    return Number(object, key, defaultValue, &DataConverter::ToFloat);
}
double JsonDataConverter::GetDouble(const Json& object, const std::string& key, double defaultValue) {
    return Number(object, key, defaultValue, &DataConverter::ToDouble);
}
bool JsonDataConverter::GetBool(const Json& object, const std::string& key, bool defaultValue) {
    return ToBool(object[key], defaultValue);
}
bool JsonDataConverter::ToBool(const Json& value, bool defaultValue) {
    if (value.Get().IsEmpty()) return defaultValue;
    // Integers are settled here: 1 is true, while 0, 2 and -1 are false.
    if (value.GetKind() == Json::Kind::Int) return *value.Get().As<int64_t>() == 1;
    auto text = DataConverter::ToString(value.Get());
    // "1" counts only if it was sent as text; a value of another kind that merely prints as "1"
    // stays false.
    return EqualIgnoreCase(text, "true") || (value.GetKind() == Json::Kind::Text && text == "1");
}
