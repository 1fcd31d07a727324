/*
 * Decides on waking whether the family must be asked for consent or can go on to the login scene.
 * A question is a dialog spawned by a coroutine, whose two callbacks lead either to
 * ProtocolConfirm or one step further along the refusals. ProtocolConfirm stores the consent
 * before it opens the login, so the next start finds it in OnWake.
 */
#include "app/start/splash.h"

#include "account/screens/gates/consent_dialogs.h"
#include "base/application_util.h"
#include "base/native_host.h"
#include "base/preference_keys.h"
#include "engine/io/preferences.h"
#include "engine/scene/template.h"
#include "engine/system/device.h"
#include "engine/ui/canvas.h"
#include "shell/open_scene.h"

SC_CLASS(Splash, Component, FadeProtocolDialog, ProtocolClose, ProtocolCloseAgain, ProtocolConfirm)
SC_CLASS(MathSplashScene, Splash)
SC_CLASS(SplashScene, Splash)

namespace {
constexpr char kQuestion[] = "Protocol1", kSecondQuestion[] = "Protocol1Confirm";
constexpr float kTabletMatch = 0.42f;
}  // namespace

// The names run crosswise: the Math course gets "SplashScene", whose class opens "MathLoginScene",
// and any other course gets "MathSplashScene", whose class opens "LoginScene".
std::string FirstScene() { return HomeCourse().type == AppType::Math ? "SplashScene" : "MathSplashScene"; }

void Splash::OnWake() {
    if (ApplicationUtil::IsDeviceForPad()) Ref(Find("CanvasSplash"))->Need<Canvas>()->match = kTabletMatch;
    // Goes through ProtocolConfirm rather than straight to the login, so that the host's consent
    // is stored here too.
    if (edition.asksHost && ToBool(CallHost("GetPrivacy"))) return ProtocolConfirm();
    if (Preferences::GetInt(UserDefaultKey::ProtocolIndex)) return OpenScene(edition.loginScene);
    Start(FadeProtocolDialog(kQuestion, 1));
}

Task<> Splash::FadeProtocolDialog(std::string dialogName, float time) {
    co_await Seconds(time);
    auto* dialog = Spawn(edition.dialogs + dialogName, object);
    dialog->Stretch();
    dialog->SetLocalPosition({0, 22, 0});
    dialog->SetLocalScale(1);
    auto* question = dialog->Need<ProtocolOne>();
    question->actionConfirm = [this] { ProtocolConfirm(); };
    // Compared now and kept by value, because dialogName is gone once this coroutine has finished.
    question->actionCancel = [this, isFirst = dialogName == kQuestion] {
        if (isFirst) ProtocolClose();
        else ProtocolCloseAgain();
    };
}

void Splash::ProtocolClose() { Start(FadeProtocolDialog(kSecondQuestion, 0.2f)); }
void Splash::ProtocolCloseAgain() { Device::Quit(); }

void Splash::ProtocolConfirm() {
    Preferences::SetInt(UserDefaultKey::ProtocolIndex, 1);
    OpenScene(edition.loginScene);
}
