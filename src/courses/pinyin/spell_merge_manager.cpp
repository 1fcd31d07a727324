#include "courses/pinyin/spell_merge_manager.h"

#include "account/screens/login/tourist_choice.h"
#include "account/spell_login.h"
#include "base/app_const.h"
#include "base/application_util.h"
#include "base/native_host.h"
#include "base/path_helper.h"
#include "engine/io/preferences.h"
#include "shell/game_manager_spell.h"

SC_STATIC(SpellMergeManager, LoginSwitch, ShowGuestBindTips, LoginOut)

namespace {

// "id$token"; empty when the phone names nobody, or has no part for this course.
std::string Tester() {
    auto ask = [](const char* method) { return NativeHost::Instance().Call(HostTarget::SpellBridge, method, {}); };
    Value isOpen = ask("isOpenUse");
    auto* yes = isOpen.As<bool>();
    return yes && *yes ? ToText(ask("getTestUserInfo")) : "";
}

}  // namespace

void SpellMergeManager::LoginSwitch(Component* behaviour, const std::string& phoneNum) {
    PathHelper::InitPath(CourseOf(AppType::Spell));
    Preferences::SetInt(AppConstSpell::UserDefault_FirstLoginInDay, 1);  // the main screen greets who comes in
    auto login = Make<SpellLogin>(behaviour);
    auto tester = phoneNum.empty() ? Tester() : "";
    if (auto parts = Split(tester, "$"); parts.size() == 2) login->LoginVerifyToken(parts[0], parts[1]);
    else login->LoginByPhoneNum(phoneNum);
    SpellCourse::Instance().SetPlaySpell("1");
}

void SpellMergeManager::ShowGuestBindTips(SceneObject* anchor, Action showBinding) {
    TouristChoice::Ask(Ref(anchor)->Parent(), std::move(showBinding));
}

void SpellMergeManager::LoginOut() {
    ApplicationUtil::LoginOutAll();
    if (auto* host = GameManagerSpell::Instance()) host->GoBack(true);
}
