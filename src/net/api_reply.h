#pragma once
#include <optional>

#include "base/json_data_converter.h"
#include "engine/prelude.h"

// A reply is {"err_code": 0, "err_msg": "", "business_code": 0, "data": …}. These types hold what was read from it: a `Code` of
// 0 means success, otherwise `ErrMsg` is a message for people and `Data` is empty.
struct ApiResultInfo {
    int Code = 0;
    std::string ErrMsg;
    int BusinsessCode = 0;
};
// The server answered and refused. Any other failure means that it wasn't reached or made an error, so the request can be repeated.
inline bool IsRefusal(const ApiResultInfo& reply) { return reply.Code != 0 && reply.Code != -1; }

template <class T> struct ApiValueInfo : ApiResultInfo {
    T Data{};
};
using ApiBoolValueInfo = ApiValueInfo<bool>;
using ApiIntValueInfo = ApiValueInfo<int>;
using ApiInt64ValueInfo = ApiValueInfo<int64_t>;
using ApiFloatValueInfo = ApiValueInfo<float>;
using ApiDoubleValueInfo = ApiValueInfo<double>;
using ApiStringValueInfo = ApiValueInfo<std::string>;
template <class T> using ApiModelInfo = ApiValueInfo<T>;
template <class T> using ApiModelListInfo = ApiValueInfo<std::vector<T>>;

struct ApiActionInfo {
    bool Succeed = false;
    std::string ErrMsg;
    int BusinsessCode = 0;
};

// A record that reads itself from a JSON object, usually with `JsonDataConverter`. If it throws, the reply counts as unreadable.
template <class T> concept IApiModel = requires(T model, const Json& object) { model.JsonMap(object); };

// Reads a reply, with the arguments that the client's callback received. A record is an `IApiModel`, a `Shared` object that is
// one, or a plain record whose declared fields have the names of the JSON members.
class JsonDataHelper {
public:
    template <class T> static ApiModelInfo<T> GetModel(bool isOk, const std::string& text) {
        return GetSingleValue<T>(isOk, text, [&](ApiModelInfo<T>& result, const Json& data) {
            if (data.IsMissing()) throw BadValue("no data");
            if (data.IsObject()) {
                result.Data = ToModel<T>(data);
            } else {
                result.Code = -1;
                result.ErrMsg = text;
            }
        });
    }
    template <class T> static ApiModelListInfo<T> GetModelList(bool isOk, const std::string& text) {
        return GetSingleValue<std::vector<T>>(isOk, text, [](ApiModelListInfo<T>& result, const Json& data) {
            if (data.IsMissing()) throw BadValue("no data");
            std::vector<T> list;
            for (size_t i = 0; data.IsList() && i < data.Count(); ++i) list.push_back(ToModel<T>(data[i]));
            result.Data = std::move(list);
        });
    }
    static ApiStringValueInfo GetStringValue(bool isOk, const std::string& text);
    static ApiBoolValueInfo GetBoolValue(bool isOk, const std::string& text);
    static ApiIntValueInfo GetIntValue(bool isOk, const std::string& text);
    static ApiInt64ValueInfo GetInt64Value(bool isOk, const std::string& text);
    static ApiFloatValueInfo GetFloatValue(bool isOk, const std::string& text);
    static ApiDoubleValueInfo GetDoubleValue(bool isOk, const std::string& text);
    // The common part of all these functions: `takeData` copies the reply's `data` into the result.
    template <class T, class F>
    static ApiValueInfo<T> GetSingleValue(bool isOk, const std::string& text, F&& takeData) {
        ApiValueInfo<T> result;
        auto envelope = Open(isOk, text, result);
        if (!envelope) return result;
        try {
            takeData(result, (*envelope)["data"]);
        } catch (const std::exception&) {
            SetUnreadable(result);
        }
        return result;
    }

    // For requests that only perform an action: their `data` is "success".
    static ApiActionInfo ApiAction(bool isOk, const std::string& text);

private:
    // Returns the envelope, or nothing if `result` already describes a failure.
    static std::optional<Json> Open(bool isOk, const std::string& text, ApiResultInfo& result);
    static void SetUnreadable(ApiResultInfo& result);

    template <class T> static T ToModel(const Json& object) {
        if constexpr (requires { typename T::Target; }) {
            auto model = Make<typename T::Target>();
            model->JsonMap(object);
            return model;
        } else if constexpr (IApiModel<T>) {
            T model;
            model.JsonMap(object);
            return model;
        } else {
            return JsonDataConverter::To<T>(object);
        }
    }
};

// The answer of a client, for `co_await` (see api.h): `auto words = reply.List<WordInfo>();`
struct ApiReply {
    bool ok = false;
    std::string text;

    // Deciphers a reply, as needed for logins and profiles. Replies that are too old aren't ok; plain ones stay as they are.
    ApiReply Opened() const;

    template <class T> ApiModelInfo<T> Model() const { return JsonDataHelper::GetModel<T>(ok, text); }
    template <class T> ApiModelListInfo<T> List() const { return JsonDataHelper::GetModelList<T>(ok, text); }
    ApiActionInfo Action() const { return JsonDataHelper::ApiAction(ok, text); }
};
