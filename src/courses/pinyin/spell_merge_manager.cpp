/*
 * Connects outside screens to the Pinyin course's login, guest prompt and logout. A login first
 * finds out whether the phone has the course's bridge, then sets up paths and preferences, and
 * only then logs in with either a phone number or the tester's stored credentials. The calls that
 * need the bridge are skipped on phones without it.
 */
#include "courses/pinyin/spell_merge_manager.h"

#include "account/screens/login/tourist_choice.h"
#include "account/spell_login.h"
#include "base/app_const.h"
#include "base/application_util.h"
#include "base/native_host.h"
#include "base/path_helper.h"
#include "engine/io/preferences.h"
#include "engine/run/folders.h"
#include "shell/game_manager_spell.h"

SC_STATIC(SpellMergeManager, LoginSwitch, ShowGuestBindTips, LoginOut)

namespace {

// Calls the part of the phone's host that exists only for this course. Some phones lack it.
Value AskBridge(const char* method, const std::vector<std::string>& arguments = {}) {
    return NativeHost::Instance().Call(HostTarget::SpellBridge, method, arguments);
}
bool HasBridge() {
    // An answer that isn't a bool counts as no bridge.
    auto isOpen = AskBridge("isOpenUse");
    return isOpen.As<bool>() && *isOpen.As<bool>();
}

void LogIn(SpellLogin& login, const std::string& phoneNum, bool hasBridge) {
    auto tester = phoneNum.empty() && hasBridge ? ToText(AskBridge("getTestUserInfo")) : "";
    auto parts = Split(tester, "$");
    // Two parts are needed: "7$abc" gives user 7 with token abc. Other texts, including the empty
    // one used when a phone number is given, lead to the login by phone number, even if that
    // number is empty.
    if (parts.size() != 2) return login.LoginByPhoneNum(phoneNum);
    Preferences::SetText(AppConstSpell::UserDefault_UserId, parts[0]);
    Preferences::SetText(AppConstSpell::UserDefault_UserToken, parts[1]);
    login.LoginVerifyToken(parts[0], parts[1]);
}

}  // namespace

void SpellMergeManager::LoginSwitch(Component* behaviour, const std::string& phoneNum) {
    // Asked once, so that the choice of login and the calls after it follow the same answer.
    bool hasBridge = HasBridge();
    CallHost("checkIsPad", {ApplicationUtilSpell::IsPad() ? "1" : "0"});
    PathHelper::InitPath(CourseOf(AppType::Spell));
    Preferences::SetInt(AppConstSpell::UserDefault_FirstLoginInDay, 1);  // makes the main screen greet the child
    LogIn(*Make<SpellLogin>(behaviour), phoneNum, hasBridge);
    if (hasBridge) {
        AskBridge("setCommonPath", {Folders::Persistent()});
        AskBridge("CopyOpeningVideo");
    }
    SpellCourse::Instance().SetPlaySpell("1");
}

void SpellMergeManager::ShowGuestBindTips(SceneObject* anchor, Action showBinding) {
    TouristChoice::Ask(Ref(anchor)->Parent(), std::move(showBinding));
}

void SpellMergeManager::LoginOut() {
    ApplicationUtil::LoginOutAll();
    if (auto* host = GameManagerSpell::Instance()) host->GoBack(true);
}
