#include "net/api_reply.h"

#include "base/data_converter.h"

std::optional<Json> JsonDataHelper::Open(bool isOk, const std::string& text, ApiResultInfo& result) {
    if (!isOk) {
        result.Code = -1;
        result.ErrMsg = text;
        return {};
    }
    auto envelope = Json::Parse(text);
    if (!envelope || !envelope->IsObject()) {
        SetUnreadable(result);
        return {};
    }
    result.Code = JsonDataConverter::GetInt(*envelope, "err_code", -1);
    if (result.Code == 0) return *envelope;
    result.ErrMsg = JsonDataConverter::GetString(*envelope, "err_msg");
    result.BusinsessCode = JsonDataConverter::GetInt(*envelope, "business_code", -1);
    return {};
}

void JsonDataHelper::SetUnreadable(ApiResultInfo& result) {
    result.Code = -1;
    result.ErrMsg = "网络连接超时，错误码：JsonException";
}

ApiStringValueInfo JsonDataHelper::GetStringValue(bool isOk, const std::string& text) {
    return GetSingleValue<std::string>(isOk, text, [](auto& result, const Json& data) { result.Data = DataConverter::ToString(data.Get()); });
}
ApiBoolValueInfo JsonDataHelper::GetBoolValue(bool isOk, const std::string& text) {
    return GetSingleValue<bool>(isOk, text, [](auto& result, const Json& data) { result.Data = JsonDataConverter::ToBool(data); });
}
ApiIntValueInfo JsonDataHelper::GetIntValue(bool isOk, const std::string& text) {
    return GetSingleValue<int>(isOk, text, [](auto& result, const Json& data) { result.Data = DataConverter::ToInt(data.Get(), 0); });
}
ApiInt64ValueInfo JsonDataHelper::GetInt64Value(bool isOk, const std::string& text) {
    return GetSingleValue<int64_t>(isOk, text, [](auto& result, const Json& data) { result.Data = DataConverter::ToInt64(data.Get(), 0); });
}
ApiFloatValueInfo JsonDataHelper::GetFloatValue(bool isOk, const std::string& text) {
    return GetSingleValue<float>(isOk, text, [](auto& result, const Json& data) { result.Data = DataConverter::ToFloat(data.Get(), 0); });
}
ApiDoubleValueInfo JsonDataHelper::GetDoubleValue(bool isOk, const std::string& text) {
    return GetSingleValue<double>(isOk, text, [](auto& result, const Json& data) { result.Data = DataConverter::ToDouble(data.Get(), 0); });
}

ApiActionInfo JsonDataHelper::ApiAction(bool isOk, const std::string& text) {
    ApiResultInfo result;
    auto envelope = Open(isOk, text, result);
    if (!envelope) return {false, result.ErrMsg, result.BusinsessCode};
    if (JsonDataConverter::GetString(*envelope, "data") == "success") return {true, "", 0};
    return {false, JsonDataConverter::GetString(*envelope, "err_msg"), JsonDataConverter::GetInt(*envelope, "business_code", -1)};
}
