/*
 * Holds the tables that tie the name of a native call to its number of arguments, answer, setting,
 * messages and action. `DesktopHost::Call` finds a row here and works from its fields alone, so a
 * new call needs a row and, if it does something, a function. Rows with neither answer, messages
 * nor action are accepted and noted without effect. Two of the actions share a stored flag that
 * ends the activation reports.
 */
#include "host/host_calls.h"

#include "engine/io/preferences.h"
#include "engine/system/device.h"
#include "host/desktop_host.h"
#include "host/host_pages.h"
#include "host/host_sharing.h"
#include "host/native_video.h"
#include "host/photo_picker.h"
#include "host/speech_recorder.h"
#include "host/transition_mask.h"

namespace {

constexpr auto kYesNo = HostAnswer::YesNo;
constexpr auto kText = HostAnswer::Text;
constexpr auto kNone = HostAnswer::None;

void LogDebug(DesktopHost&, const Texts& a) { Log("host: " + a[0]); }
void JumpBrowser(DesktopHost&, const Texts& a) { OpenInBrowser(a[0]); }
void GoToStore(DesktopHost&, const Texts& a) { OpenInBrowser(a[1]); }  // a desktop has no store for the deep link

// Some phone makers' stores want the first activation reported. By now the family has agreed; every start tries again
// until the server has accepted the report.
constexpr std::string_view kMakers[] = {"Yulo", "Pexa", "Kestrin", "Ferrow", "Tamsel"};
// This key is stored in the preferences. Under another name, the finished report would be
// forgotten and made again.
constexpr char kActivated[] = "Host_Activated";

// Runs on the call "ApplicationAuthority" and only asks the scene to send the report. Nothing is
// stored here, so an attempt that fails is repeated at the next such call.
void AskForActivation(DesktopHost& host, const Texts&) {
    auto maker = host.Setting("channel");
    bool wants = std::find(std::begin(kMakers), std::end(kMakers), maker) != std::end(kMakers);
    // The maker's name becomes part of the message: the channel "Pexa" sends "RequestPexaActivate"
    // with the advertising id. The spelling in `kMakers` must therefore match both the setting and
    // the receiving method, including capitals.
    if (wants && host.Has("advertising.id") && !Preferences::GetInt(kActivated))
        host.Tell("Request" + maker + "Activate", host.Setting("advertising.id"));
}
// The scene reports success with the call "ActivationSucceeded"; from then on `AskForActivation`
// sends nothing.
void EndActivation(DesktopHost&, const Texts&) { Preferences::SetInt(kActivated, 1); }

// A call that only does something.
constexpr HostCall Does(const char* name, int arguments, void (*action)(DesktopHost&, const Texts&)) {
    // With no setting and no messages, `DesktopHost::Call` runs the action and returns an empty
    // value. A result that comes later has to be sent by the action itself, with `Tell`.
    return {name, arguments, kNone, nullptr, nullptr, nullptr, action};
}

// Rows are filled by position, so their order must follow the fields of `HostCall`, and fields
// left out keep their defaults. The number of arguments also guards the action: `GoToStore` may
// read `a[1]` because its row demands 3. In a login row the setting's value travels with the
// message: if login.qq is "openid=1001", that text goes to LoginQQ.LoginSuccess, or to
// LoginQQCallBack if there is no object LoginQQ. The last number in "setPlaySpell" hides its third
// argument in the notes.
constexpr HostCall kCalls[] = {
    // name, arguments, answer, setting, message if it works, message if not, action, secret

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

    // ---------- Notifications without an answer
    Does("ApplicationAuthority", 0, AskForActivation),
    {"SplashAgreement", 0},
    {"SetCameraProportion", 0},
    {"PlayLoginBgm", 0},
    {"StopLoginBgm", 0},
    Does("ActivationSucceeded", 0, EndActivation),
    Does("LogDebug", 1, LogDebug),
    {"setPlaySpell", 3, kNone, nullptr, nullptr, nullptr, nullptr, 2},
    {"checkIsPad", 1},
    {"setCurrentScene", 1},

    // ---------- The Pinyin course's mask over a change of scene
    Does("showMaskView", 1, ShowMask),
    Does("removeMaskView", 0, RemoveMask),

    // ---------- Web pages
    Does("ShowWebService", 1, ShowServicePage),
    Does("ShowActivityHtml", 2, ShowActivityPage),
    Does("Fingerpost", 1, ShowPage),
    Does("KonwledgeIntroduce", 1, ShowPage),
    Does("ShowX5Webview", 1, ShowInvitePage),
    {"CloseShareLoading", 0},
    Does("WebShowLoadError", 1, ShowPageError),
    Does("JumpBrowser", 1, JumpBrowser),
    Does("GoToScore", 3, GoToStore),

    // ---------- Native video
    Does("showVieoWithProgressCmd", 6, PlayLessonVideo),
    Does("showVieoNoProgressCmd", 6, PlayLessonVideo),
    Does("showOpeningVieoCmd", 2, PlaySingleVideo),
    Does("getVideoInfo", 2, TakeChapters),
    Does("LoadResComplete", 0, AllowSkipping),

    // ---------- Photos and speech
    Does("ShowPhotoWindow", 2, PickPhoto),
    Does("StartRecordNative", 3, StartRecording),
    Does("StopRecordNative", 0, ScoreRecording),
    Does("NewStartRecordNative", 3, StartRecording),
    Does("NewPlayRecordNative", 0, PlayRecording),
    Does("NewStopRecordNative", 0, ScoreRecording),
    Does("resolveStopRecord", 0, ReleaseRecorder),

    // ---------- Logins
    {"showQQLogin", 0, kNone, "login.qq", "LoginQQ.LoginSuccess|LoginQQCallBack", "LoginQQ.LoginFail|LoginQQFail"},
    {"showWxLogin", 0, kNone, "login.wechat", "LoginWeixin.LoginSuccess|LoginWeixinCallBack", "LoginWeixin.LoginFail|LoginWeixinFail"},
    {"TamselApiCall", 4, kNone, "login.tamsel", "LoginTamselCallBack", "LoginTamselFail"},
    {"getMerrowUserData", 1, kNone, "login.tavelis", "LoginTavelisCallBack", "LoginTavelisFail"},
    {"goNebbetStandardAuthLogin", 0, kNone, "login.pennaro", "PennaroCallBack", "PennaroFail"},
    {"GetOneLoginToken", 0, kNone, "login.carrier", "LoginOneClick.LoginSuccess|onClickOneLogin", "LoginOneClick.LoginFail"},

    // ---------- Sharing
    Does("weChatShare", 6, ShareByWeChat),
    Does("qqShare", 5, ShareByQq),
    Does("WXLaunchMiniProgram", 2, OpenMiniProgram),
    Does("KonwledgeShare", 1, ShareReport),
    Does("shareImageToQQ", 1, SharePictureByQq),
    Does("shareImageToQQZone", 1, SharePictureByQq),
    Does("ShowShareWxFriend", 1, SharePictureByWeChat),
    Does("ShowShareWxCircle", 1, SharePictureByWeChat),
};

// These names are found only for calls through the bridge. Through the activity they count as
// unknown, and `DesktopHost::Call` throws.
constexpr HostCall kBridgeCalls[] = {
    {"isOpenUse", 0, kYesNo, "pinyin.bridge"},
    {"getTestUserInfo", 0, kText, "pinyin.tester"},
    {"setCommonPath", 1},
    {"CopyOpeningVideo", 0},
    {"onResume", 0},
    {"onPause", 0},
};

// The size is taken from the array, so new rows are found without further changes. The result
// points into a constant table and stays valid for the whole run.
template <size_t N> const HostCall* FindIn(const HostCall (&calls)[N], std::string_view name) {
    // Names are compared exactly, including capitals, and the first match wins, so a name may
    // appear only once per table.
    auto* found = std::find_if(calls, calls + N, [&](auto& call) { return name == call.name; });
    return found == calls + N ? nullptr : found;
}

}  // namespace

const HostCall* FindHostCall(std::string_view name, bool onBridge) {
    // The common table comes first: a bridge row with the same name as one in it would never be
    // reached.
    auto* call = FindIn(kCalls, name);
    return call || !onBridge ? call : FindIn(kBridgeCalls, name);
}
