/*
 * Opens an activity's web page in the host and answers its requests for an invitation poster.
 * OnStart starts ShowPage, which picks the address and hands it to the host, or shows a message
 * and goes back. After that the page's messages drive the work: a QR code is fetched, WritePoster
 * stamps it onto a picture, and Share's static methods send the saved file. An invitation must be
 * made before it is shared, because the two steps meet only in that file's path.
 */
#include "share/activities/gift_ctl.h"

#include "account/login_step.h"
#include "account/login_supplies.h"
#include "account/membership.h"
#include "base/application_util.h"
#include "base/native_host.h"
#include "base/path_helper.h"
#include "base/preference_keys.h"
#include "engine/io/hashes.h"
#include "engine/io/preferences.h"
#include "engine/system/device.h"
#include "net/api.h"
#include "share/share.h"
#include "shell/game_manager.h"
#include "shell/package_scene_helper.h"

SC_CLASS(GiftCtl, Component, androidUid, AndroidGetUid, AndroidGotoShare, RequestQrCide, GotoShare, GoBack)

namespace {

std::string PageToOpen() {
    if (ApplicationUtil::linkType != "invite") return ApplicationUtil::webviewUrl;
    return WithQuery(Preferences::GetText(MathUserDefaultKey::VipBannerLink), {{"user_id", std::to_string(MathMembership::Instance().UserId())},
                                                                               {"platform", ApplicationUtil::GetPlatform()},
                                                                               {"framework_ver", Device::Get().appVersion}});
}

}  // namespace

void GiftCtl::OnStart() {
    Device::RequestOrientation(true);
    Start(ShowPage());
}
Task<> GiftCtl::ShowPage() {
    bool knowsInvitation = !Preferences::GetText(MathUserDefaultKey::VipBannerLink).empty();
    // Until the maths course has been opened, its settings are missing.
    if (ApplicationUtil::linkType == "invite" && !knowsInvitation) co_await ServerSettings::get(CourseOf(AppType::Math));
    // Worked out after the wait, since the fetched settings may have filled in the banner link
    // that was missing before.
    auto page = PageToOpen();
    if (IsWebAddress(page)) CallHost("ShowX5Webview", {page});
    else GameManager::Instance()->ShowMsg("这个活动打不开，请过一会儿再试。", WhileHere([this] { GoBack(""); }));
}

void GiftCtl::GoBack(const std::string&) {
    Device::RequestOrientation(false);
    PackageSceneHelper::WebBackScene();
}

// ---------- Invitations

Task<Result<Shared<Texture>>> GiftCtl::GetQrcode(std::string invite_id) {
    auto reply = co_await Api(CourseOf(AppType::Math)).Get("mina/promotion/gen-invite-qr", {{"invite_id", invite_id}});
    auto code = JsonDataHelper::GetStringValue(reply.ok, reply.text);
    if (code.Code != 0) co_return Failure{code.ErrMsg, "can't get the code for an invitation: " + code.ErrMsg};
    co_return Texture::Decode(FromBase64(code.Data).value_or(""));
}

// Returns false after telling the page what went wrong.
Task<bool> GiftCtl::MakeInvitation(std::string uid) {
    auto code = co_await GetQrcode(uid);
    // An error from either step ends up in poster, so the one report below serves both. A null
    // code isn't caught here: Stamp returns null for it, and WritePoster turns that into a
    // failure.
    auto poster = code ? co_await WritePoster({.kind = PosterKind::Invitation, .code = *code}) : Result<std::string>(code.Error());
    if (poster) co_return true;
    auto& why = poster.Error().message;
    CallHost("WebShowLoadError", {why.empty() ? "邀请图片做不出来，请过一会儿再试。" : why});
    co_return false;
}

void GiftCtl::RequestQrCide(const std::string& uid) { Start(Ignore(MakeInvitation(uid))); }
void GiftCtl::AndroidGotoShare(const std::string& target) { Start(MakeAndShare(target)); }
Task<> GiftCtl::MakeAndShare(std::string target) {
    // On failure MakeInvitation has already sent WebShowLoadError, so the page gets either that or
    // CloseShareLoading, not both.
    if (!co_await MakeInvitation(androidUid)) co_return;
    GotoShare(target);
    CallHost("CloseShareLoading");
}

void GiftCtl::GotoShare(const std::string& target) {
    // PosterFile only works out the path and doesn't look whether the file exists. A target other
    // than the three below sends nothing.
    auto invitation = PosterFile(PosterKind::Invitation);
    if (target == "0") Share::wxpyShareBtnClick(2, invitation, "", "", "");
    if (target == "1") Share::wxpyqShareBtnClick(2, invitation, "", "", "");
    if (target == "2") Share::QQShareBtnClick(2, invitation, "", "", "");
}
