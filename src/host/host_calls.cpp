#include "host/host_calls.h"

#include "engine/system/device.h"
#include "host/desktop_host.h"
#include "host/host_pages.h"

namespace {

constexpr auto kYesNo = HostAnswer::YesNo;
constexpr auto kText = HostAnswer::Text;
constexpr auto kNone = HostAnswer::None;

constexpr char kShared[] = "ShareSucessCallBack", kNotShared[] = "ShareFailCallBack";

void LogDebug(DesktopHost&, const Texts& a) { Log("host: " + a[0]); }
void JumpBrowser(DesktopHost&, const Texts& a) { OpenInBrowser(a[0]); }
void GoToStore(DesktopHost&, const Texts& a) { OpenInBrowser(a[1]); }  // a desktop has no store for the deep link

constexpr HostCall kCalls[] = {
    // name, arguments, answer, setting, what follows when it works, when not, what it does, secret

    // ---------- Questions
    {"GetPrivacy", 0, kYesNo, "consent"},
    {"GetUmConfigTag", 0, kText, "channel"},
    {"getStrOaid", 0, kText, "advertising.id"},
    {"GetPushToken", 1, kText, "push.token"},
    {"getKestrinPuchToken", 0, kText, "push.token.kestrin"},
    {"CheckEnvAvailable", 0, kYesNo, "login.carrier"},
    {"IsAudioPermissions", 0, kYesNo, "microphone"},
    {"isHideDownloadBtn", 0, kYesNo, "download.cancel"},
    {"isNeedHideWhenLoading", 0, kYesNo, "loading.hides.back"},
    {"IsInstalled", 1, kYesNo, "app."},

    // ---------- Told, and nothing comes back
    {"ApplicationAuthority", 0},
    {"SplashAgreement", 0},
    {"SetCameraProportion", 0},
    {"PlayLoginBgm", 0},
    {"StopLoginBgm", 0},
    {"ActivationSucceeded", 0},
    {"LogDebug", 1, kNone, nullptr, nullptr, nullptr, LogDebug},
    {"setPlaySpell", 3, kNone, nullptr, nullptr, nullptr, nullptr, 2},
    {"checkIsPad", 1},
    {"setCurrentScene", 1},

    // ---------- The Pinyin course's mask over a change of scene
    {"showMaskView", 1, kNone, nullptr, "GameManagerSpell.FinishShowTransitionCallback"},
    {"removeMaskView", 0, kNone, nullptr, "GameManagerSpell.FinishHideTransitionCallback"},

    // ---------- Web pages
    {"ShowWebService", 1, kNone, nullptr, nullptr, nullptr, ShowServicePage},
    {"ShowActivityHtml", 2, kNone, nullptr, nullptr, nullptr, ShowActivityPage},
    {"Fingerpost", 1, kNone, nullptr, nullptr, nullptr, ShowPage},
    {"KonwledgeIntroduce", 1, kNone, nullptr, nullptr, nullptr, ShowPage},
    {"ShowX5Webview", 1, kNone, nullptr, nullptr, nullptr, ShowInvitePage},
    {"CloseShareLoading", 0},
    {"WebShowLoadError", 1, kNone, nullptr, nullptr, nullptr, ShowPageError},
    {"JumpBrowser", 1, kNone, nullptr, nullptr, nullptr, JumpBrowser},
    {"GoToScore", 3, kNone, nullptr, nullptr, nullptr, GoToStore},

    // ---------- Native video
    {"showVieoWithProgressCmd", 6, kNone, nullptr, "FinishPlayCallback"},
    {"showVieoNoProgressCmd", 6, kNone, nullptr, "FinishPlayCallback"},
    {"showOpeningVieoCmd", 2, kNone, nullptr, "FinishPlayCallback"},
    {"getVideoInfo", 2},
    {"LoadResComplete", 0},

    // ---------- Photos and speech
    {"ShowPhotoWindow", 2},
    {"StartRecordNative", 3},
    {"StopRecordNative", 0},
    {"NewStartRecordNative", 3},
    {"NewPlayRecordNative", 0},
    {"NewStopRecordNative", 0},
    {"resolveStopRecord", 0},

    // ---------- Logins
    {"showQQLogin", 0, kNone, "login.qq", "LoginQQ.LoginSuccess|LoginQQCallBack", "LoginQQ.LoginFail|LoginQQFail"},
    {"showWxLogin", 0, kNone, "login.wechat", "LoginWeixin.LoginSuccess|LoginWeixinCallBack", "LoginWeixin.LoginFail|LoginWeixinFail"},
    {"TamselApiCall", 4, kNone, "login.tamsel", "LoginTamselCallBack", "LoginTamselFail"},
    {"getMerrowUserData", 1, kNone, "login.tavelis", "LoginTavelisCallBack", "LoginTavelisFail"},
    {"goNebbetStandardAuthLogin", 0, kNone, "login.pennaro", "PennaroCallBack", "PennaroFail"},
    {"GetOneLoginToken", 0, kNone, "login.carrier", "LoginOneClick.LoginSuccess|onClickOneLogin", "LoginOneClick.LoginFail"},

    // ---------- Sharing
    {"weChatShare", 6},
    {"qqShare", 5},
    {"WXLaunchMiniProgram", 2},
    {"KonwledgeShare", 1},
    {"shareImageToQQ", 1, kNone, "app.qq", kShared, kNotShared},
    {"shareImageToQQZone", 1, kNone, "app.qq", kShared, kNotShared},
    {"ShowShareWxFriend", 1, kNone, "app.wechat", kShared, kNotShared},
    {"ShowShareWxCircle", 1, kNone, "app.wechat", kShared, kNotShared},
};

constexpr HostCall kBridgeCalls[] = {
    {"isOpenUse", 0, kYesNo, "pinyin.bridge"},
    {"getTestUserInfo", 0, kText, "pinyin.tester"},
    {"setCommonPath", 1},
    {"CopyOpeningVideo", 0},
    {"onResume", 0},
    {"onPause", 0},
};

template <size_t N> const HostCall* FindIn(const HostCall (&calls)[N], std::string_view name) {
    auto* found = std::find_if(calls, calls + N, [&](auto& call) { return name == call.name; });
    return found == calls + N ? nullptr : found;
}

}  // namespace

const HostCall* FindHostCall(std::string_view name, bool onBridge) {
    auto* call = FindIn(kCalls, name);
    return call || !onBridge ? call : FindIn(kBridgeCalls, name);
}
