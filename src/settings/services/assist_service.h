#pragma once
#include "content/service.h"
#include "engine/net/http.h"
#include "net/exception_report.h"
#include "shell/version_check.h"

// Small requests that a course makes besides its lessons. Each is sent once; results are stored in the course's preferences.
//
//   auto news = co_await MathAssistService::getInstance().GetVersion();
class Assist : public Object {
public:
    explicit Assist(AppType course) : course(CourseOf(course)) {}

    Task<> GetSetting(Action done = {});  // `done` runs even if the request fails
    Task<> GetIsChinaClient();
    Task<> AccessList(int categoryId);
    Task<> StatActiveUser();
    Task<ApiModelInfo<VersionInfo>> GetVersion() { return ::GetVersion(course); }
    Task<bool> AddException(std::string moduleName, int levelId, std::string title, std::string content) {
        return SendExceptionReport({course.type, title, content, moduleName, levelId});
    }
    // Whether the shop offers this very version: then the app is no longer under review.
    Task<bool> GetStoreVersion();

protected:
    Task<> Tell(std::string path, HttpFields query);
    const Course& course;
};

template <AppType appType> class AssistServiceOf : public Assist, public Service<AssistServiceOf<appType>> {
public:
    AssistServiceOf() : Assist(appType) {}
};
using AssistService = AssistServiceOf<AppType::Chinese>;
using MathAssistService = AssistServiceOf<AppType::Math>;
using EnglishAssistService = AssistServiceOf<AppType::English>;

class AssistServiceSpell : public Assist, public Service<AssistServiceSpell> {
public:
    AssistServiceSpell() : Assist(AppType::Spell) {}

    Task<> AdPromotion();  // reports that an advert has brought the app to this phone
    Task<> HomeWebAdStats();
    Task<> AppListClickStats(int appId);
    Task<> ModuleClick(std::string mainModule);
};
