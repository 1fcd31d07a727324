/*
 * Keeps one progress service per course in a table indexed by AppType, which Set fills and Of
 * reads, falling back to a plain default object. The default Merge asks the course's server and
 * reports just success or failure.
 */
#include "account/login_supplies.h"

#include "account/login_step.h"
#include "net/api.h"

// ---------- Progress

namespace {

CourseProgress* services[5] = {};

struct DefaultProgress : CourseProgress {
    explicit DefaultProgress(AppType type) { course = type; }
};

}  // namespace

Task<Result<>> CourseProgress::Merge() {
    auto& asked = CourseOf(course);
    auto* path = course == AppType::Chinese ? "v1/progress/user-progress-new" : "v1/progress/user-progress";
    auto reply = co_await Api(asked).Get(path, {{"user_id", asked.Session().UserId()}});
    if (auto read = JsonDataHelper::GetSingleValue<int>(reply.ok, reply.text, [](auto&, const Json&) {}); read.Code != 0)
        co_return Failure{read.ErrMsg, path};
    co_return Result<>();
}

CourseProgress& CourseProgress::Of(AppType type) {
    // The order must follow the values of AppType, since the same index serves this array and the
    // table of services.
    static DefaultProgress defaults[] = {DefaultProgress(AppType::Chinese), DefaultProgress(AppType::Spell),
                                         DefaultProgress(AppType::English), DefaultProgress(AppType::Math),
                                         DefaultProgress(AppType::Knowledge)};
    auto* service = services[int(type)];
    return service ? *service : defaults[int(type)];
}
void CourseProgress::Set(AppType type, CourseProgress* service) { services[int(type)] = service; }
