#pragma once
#include "net/api.h"

// A value of a progress record.
template <class T, class N> struct ProgressField {
    static constexpr bool isNumber = std::is_arithmetic_v<N>;
    N T::*value;
    const char* name;  // the servers' name for it; in their answers the row's `kEnding` follows the names of numbers
    std::conditional_t<isNumber, N, int> most{};          // highest valid value, up to which it only rises; 0: only stored
    std::string T::*risenOn = nullptr;  // the field for the day on which the child raised it
};
template <class T, class N, class... Rest> ProgressField(N T::*, const char*, Rest...) -> ProgressField<T, N>;

// The server calls for progress, in all courses. Each course has a row: see `ProgressStore`.
template <class Row> struct ProgressDal {
    using T = typename Row::Record;
    struct Progress {
        bool ok = false;
        std::string msg;
        std::vector<T> list;
        std::string userId;  // whose progress it is
    };

    static Task<Progress> GetStudyProgress() {
        auto reply = co_await Api(Course()).Get(Row::kRead, {{"user_id", UserId()}});
        auto list = reply.template List<T>();
        auto envelope = Json::Parse(reply.text);
        co_return Progress{list.Code == 0, list.ErrMsg, std::move(list.Data),
                           envelope ? JsonDataConverter::GetString(*envelope, "user_id") : ""};
    }

    // Values that are 0 or empty aren't sent.
    static Task<ApiResultInfo> UpdateProgress(T progressInfo) {
        HttpFields level = {{"user_id", UserId()}, {"scene_id", std::to_string(progressInfo.LevelId)}};
        HttpForm form;
        if (!Row::kNamesLevelInAddress)
            for (auto& [name, value] : level) form.Add(name, value);
        auto add = [&](auto& field) {
            auto& value = progressInfo.*field.value;
            if constexpr (std::decay_t<decltype(field)>::isNumber) {
                if (value > 0) form.Add(field.name, NumberText(double(value)));
            } else {
                if (!value.empty()) form.Add(field.name, value);
            }
        };
        std::apply([&](auto&... fields) { (add(fields), ...); }, Row::kFields);
        auto reply = co_await Api(Course()).Post(Row::kWrite, form, Row::kNamesLevelInAddress ? level : HttpFields());
        co_return reply.template Model<T>();
    }

    // `data` says whether it was done, or how often it can still be done.
    static Task<ApiReply> ResetProgress() { return Api(Course()).Get(Row::kReset, {{"user_id", UserId()}}); }

    static void Map(T& record, const Json& reply) {
        record.LevelId = JsonDataConverter::GetInt(reply, "scene_id");
        if constexpr (std::is_same_v<decltype(record.UserId), int>) record.UserId = JsonDataConverter::GetInt(reply, "user_id");
        else record.UserId = JsonDataConverter::GetString(reply, "user_id");
        auto read = [&](auto& field) {
            auto& value = record.*field.value;
            using N = std::decay_t<decltype(value)>;
            if constexpr (std::is_same_v<N, std::string>) value = JsonDataConverter::GetString(reply, field.name);
            else value = N(JsonDataConverter::GetDouble(reply, std::string(field.name) + Row::kEnding));
        };
        std::apply([&](auto&... fields) { (read(fields), ...); }, Row::kFields);
    }

private:
    static const ::Course& Course() { return CourseOf(Row::course); }
    static std::string UserId() { return Course().Session().UserId(); }
};

// The defaults for rows.
struct ProgressRow {
    static constexpr const char* kRead = "v1/progress/user-progress";
    static constexpr const char* kWrite = "v1/progress/progress";
    static constexpr const char* kReset = "v1/progress/reset";
    static constexpr const char* kEnding = "";
    static constexpr bool kNamesLevelInAddress = false;
};
