#include "net/api_profile.h"

namespace {

#define COMMON_HEADERS "ts app-sign platform client-type channel-id device "
constexpr char kPlainHeaders[] = COMMON_HEADERS "package-name from-app device-id merge user-id";
constexpr char kCourseHeaders[] = COMMON_HEADERS "encrypt package-name from-app device-id merge user-id";
constexpr char kCentreHeaders[] = "app-name " COMMON_HEADERS "device-id merge";
constexpr char kSpellHeaders[] = "channel-id timestamp sign package-name from-app encrypt device-id merge user-token";
#undef COMMON_HEADERS

}  // namespace

const ApiProfile kCurrentApi{.service = "NetworkService", .headers = kPlainHeaders,
                             .token = TokenRule::WhenLoggedIn, .logsPostedQuery = false};
const ApiProfile kChineseApi{.service = "ChineseNetworkService",
                             .course = AppType::Chinese,
                             .headers = kCourseHeaders,
                             .token = TokenRule::WhenLoggedIn,
                             .sendsAdvertisingId = true,
                             .logsFailedForms = true,
                             .readsUploadReplies = false};
const ApiProfile kEnglishApi{.service = "EnglishNetworkService",
                             .course = AppType::English,
                             .headers = kCourseHeaders,
                             .timeout = 30,
                             .token = TokenRule::WhenLoggedIn,
                             .pad = PadRule::ByRatio,
                             .othersTimeout = 30};
const ApiProfile kMathApi{.service = "MathNetworkService",
                          .course = AppType::Math,
                          .headers = kCourseHeaders,
                          .token = TokenRule::WhenLoggedIn,
                          .sendsAdvertisingId = true};
const ApiProfile kKnowledgeApi{.service = "KnowledgeNetworkService",
                               .course = AppType::Knowledge,
                               .headers = kCourseHeaders,
                               .token = TokenRule::WhenStored,
                               .sendsAdvertisingId = true};
const ApiProfile kCentreApi{.service = "CenterkService",
                            .headers = kCentreHeaders,
                            .signing = Signing::Centre,
                            .sendsAdvertisingId = true,
                            .logsFailedForms = true,
                            .readsUploadReplies = false,
                            .othersService = "null"};
const ApiProfile kSpellApi{.service = "NetworkServiceSpell",
                           .course = AppType::Spell,
                           .headers = kSpellHeaders,
                           .timeout = 30,
                           .signing = Signing::Spell,
                           .logsBeforeCallback = true,
                           .logsFailedForms = true};

const Course& ApiProfile::TheCourse() const {
    auto type = course.value_or(currentAppType);
    return CourseOf(!course && type == AppType::Spell ? AppType::Chinese : type);
}

const ApiProfile& ApiProfileOf(const Course& course) {
    for (auto* profile : {&kEnglishApi, &kMathApi, &kKnowledgeApi, &kSpellApi})
        if (profile->course == course.type) return *profile;
    return kChineseApi;
}
