/*
 * Asks a course's server about a newer version and shows its message in a box, whose button leads
 * to a web page or the app store.
 */
#include "courses/math/map/version_check.h"

#include "base/application_util.h"
#include "base/json_data_converter.h"
#include "engine/system/device.h"
#include "net/api.h"
#include "shell/game_manager.h"

namespace {

struct VersionInfo {
    std::string Content, Url;
    bool IsForce = false;

    void JsonMap(const Json& reply) {
        Content = JsonDataConverter::GetString(reply, "content");
        Url = JsonDataConverter::GetString(reply, "file_url");
        IsForce = JsonDataConverter::GetBool(reply, "force_update");
    }
};

bool IsPage(const std::string& url) { return url.starts_with("http://") || url.starts_with("https://"); }

}  // namespace

Task<> CheckVersion(const Course& course) {
    auto reply = (co_await Api(course).Get("v1/app-update/last", {{"version", Device::Get().appVersion}})).Model<VersionInfo>();
    auto& news = reply.Data;
    // A failed call or an empty message ends the check silently.
    if (reply.Code != 0 || news.Content.empty()) co_return;
    // Copies the address, as the box may be answered after this task and its reply are gone.
    auto open = [url = news.Url] { IsPage(url) ? void(OpenInBrowser(url)) : ApplicationUtil::GoAppStore(url, url); };
    auto* host = GameManager::Instance();
    // A forced update gets a box without a cancel button.
    if (news.IsForce) host->ShowMsg(news.Content, open, TextAlign::MiddleLeft, "升级", "升级提示");
    else host->ShowConfirmBox(news.Content, open, {}, TextAlign::MiddleLeft, "前往升级", "取消", "升级提示");
}
