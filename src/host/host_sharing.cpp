/*
 * Decides by the setting of a chat app how a request to share is met: if the app counts as
 * installed, the request succeeds at once, else a replacement runs. Links are handled immediately,
 * while pictures are copied by a task of the host that reports when it is done.
 */
#include "host/host_sharing.h"

#include "engine/io/json.h"
#include "engine/system/device.h"
#include "host/family_pictures.h"
#include "host/notice.h"

namespace {

constexpr char kWeChat[] = "app.wechat", kQq[] = "app.qq", kPicture[] = "2";
constexpr char kShared[] = "ShareSucessCallBack", kNotShared[] = "ShareFailCallBack";

void ShareLink(const std::string& address) {
    CopyToClipboard(address);
    ShowNotice("链接已复制，可以粘贴给朋友");
}

// `tells`: the app gets a message with the result.
Task<> SharePicture(DesktopHost& host, std::string file, bool tells) {
    auto folder = FamilyPictures(host);
    auto kept = co_await InBackground([=] { return KeepForFamily(file, folder); });
    // The notice names only the last part of the path: /home/a/Pictures shows as "Pictures".
    if (kept) ShowNotice("图片放进了“" + folder.substr(folder.rfind('/') + 1) + "”文件夹");
    else LogWarning("not shared: " + kept.Error().details);
    // If the app gets the result, it also has to show a failure; otherwise the notice here does.
    if (tells) host.Tell(kept ? kShared : kNotShared, "");
    else if (!kept) ShowNotice(kept.Error().message);
}

void ShareBy(DesktopHost& host, const char* app, const Texts& a) {
    if (host.Has(app)) ShowNotice("已经打开");
    else if (a[0] == kPicture) host.Start(SharePicture(host, a[1], false));
    else ShareLink(a[1]);
}
void SharePictureBy(DesktopHost& host, const char* app, const Texts& a) {
    if (host.Has(app)) host.Tell(kShared, "");
    else host.Start(SharePicture(host, a[0], true));
}

}  // namespace

void ShareByWeChat(DesktopHost& host, const Texts& a) { ShareBy(host, kWeChat, a); }
void ShareByQq(DesktopHost& host, const Texts& a) { ShareBy(host, kQq, a); }
void SharePictureByWeChat(DesktopHost& host, const Texts& a) { SharePictureBy(host, kWeChat, a); }
void SharePictureByQq(DesktopHost& host, const Texts& a) { SharePictureBy(host, kQq, a); }
void OpenMiniProgram(DesktopHost&, const Texts&) { ShowNotice("已经打开"); }  // only called if that app exists

void ShareReport(DesktopHost& host, const Texts& a) {
    auto reply = Json::Parse(a[0]);
    auto page = reply ? (*reply)["data"]["report_url"] : Json();
    // Only an address that is text gets shared, and "1" sends it down the path for links.
    if (page.GetKind() == Json::Kind::Text) ShareByWeChat(host, {"1", page.To<std::string>()});
}
