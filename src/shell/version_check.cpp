#include "shell/version_check.h"

#include "base/application_util.h"
#include "engine/system/device.h"
#include "net/api.h"
#include "shell/game_manager.h"
#include "shell/game_manager_spell.h"

void VersionInfo::JsonMap(const Json& reply) {
    Version = JsonDataConverter::GetFloat(reply, "version");
    Content = JsonDataConverter::GetString(reply, "content");
    Url = JsonDataConverter::GetString(reply, "file_url");
    IsForce = JsonDataConverter::GetBool(reply, "force_update");
}

Task<ApiModelInfo<VersionInfo>> GetVersion(const Course& course) {
    bool isSpell = course.type == AppType::Spell;
    HttpFields query{{"version", Device::Get().appVersion}};
    if (isSpell) query = {{"platform", "android"}, {"device", ApplicationUtilSpell::GetDevice()}, {"version", Device::Get().appVersion}};
    co_return (co_await Api(course).Get(isSpell ? "v1/app-update" : "v1/app-update/last", query)).Model<VersionInfo>();
}

static bool IsPage(const std::string& url) { return url.starts_with("http://") || url.starts_with("https://"); }

Task<> CheckVersion(const Course& course) {
    auto reply = co_await GetVersion(course);
    auto& news = reply.Data;
    if (reply.Code != 0 || news.Content.empty()) co_return;
    auto open = [url = news.Url] {
        if (IsPage(url)) OpenInBrowser(url);
        else ApplicationUtil::GoAppStore(url, url);
    };
    CourseHost* host = GameManagerSpell::Instance();
    if (course.type != AppType::Spell || !host) host = GameManager::Instance();
    if (news.IsForce) host->ShowMsg(news.Content, open, TextAlign::MiddleLeft, "升级", "升级提示");
    else host->ShowConfirmBox(news.Content, open, {}, TextAlign::MiddleLeft, "前往升级", "取消", "升级提示");
}
