/*
 * Turns reply texts into typed results. Open checks the transport flag and the envelope, and only
 * an envelope whose err_code is 0 lets a reader convert `data`. Failures travel in the result
 * itself, so callers test Code or Succeed before they use a value.
 */
#include "net/api_reply.h"

#include "base/data_converter.h"
#include "base/reply_cipher.h"
#include "net/transport_errors.h"

// Code -1 marks replies that can't be used, and IsRefusal depends on that. With ok true, `[]` ends
// as -1, while an object with err_code 7 keeps 7 and its message.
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
    // The fallback of -1 makes an object without err_code a failure.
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

// ---------- Single values

template <class T> static ApiValueInfo<T> GetNumber(bool isOk, const std::string& text, T (*convert)(const Value&, T)) {
    return JsonDataHelper::GetSingleValue<T>(
        isOk, text, [&](auto& result, const Json& data) { result.Data = convert(data.Get(), 0); });
}

ApiIntValueInfo JsonDataHelper::GetIntValue(bool isOk, const std::string& text) {
    return GetNumber(isOk, text, &DataConverter::ToInt);
}
ApiInt64ValueInfo JsonDataHelper::GetInt64Value(bool isOk, const std::string& text) {
    return GetNumber(isOk, text, &DataConverter::ToInt64);
}
ApiFloatValueInfo JsonDataHelper::GetFloatValue(bool isOk, const std::string& text) {
    return GetNumber(isOk, text, &DataConverter::ToFloat);
}
ApiDoubleValueInfo JsonDataHelper::GetDoubleValue(bool isOk, const std::string& text) {
    return GetNumber(isOk, text, &DataConverter::ToDouble);
}
ApiStringValueInfo JsonDataHelper::GetStringValue(bool isOk, const std::string& text) {
    return GetSingleValue<std::string>(
        isOk, text, [](auto& result, const Json& data) { result.Data = DataConverter::ToString(data.Get()); });
}
ApiBoolValueInfo JsonDataHelper::GetBoolValue(bool isOk, const std::string& text) {
    return GetSingleValue<bool>(
        isOk, text, [](auto& result, const Json& data) { result.Data = JsonDataConverter::ToBool(data); });
}

// Success needs both err_code 0 and the exact text "success". An envelope that opened with other
// data still fails, and takes its message from that envelope.
ApiActionInfo JsonDataHelper::ApiAction(bool isOk, const std::string& text) {
    ApiResultInfo result;
    auto envelope = Open(isOk, text, result);
    if (!envelope) return {false, result.ErrMsg, result.BusinsessCode};
    if (JsonDataConverter::GetString(*envelope, "data") == "success") return {true, "", 0};
    return {false, JsonDataConverter::GetString(*envelope, "err_msg"),
            JsonDataConverter::GetInt(*envelope, "business_code", -1)};
}

// A failed call stays failed after deciphering. If OpenReply returns nothing, kStaleReply becomes
// the text, which Open later copies into ErrMsg as the message.
ApiReply ApiReply::Opened() const {
    auto opened = OpenReply(text);
    return opened ? ApiReply{ok, *opened} : ApiReply{false, kStaleReply};
}
