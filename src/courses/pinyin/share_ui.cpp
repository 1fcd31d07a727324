/*
 * Fills the cup screen once at the start, then turns it into a picture that the host application
 * can share. A share button hides the tools, captures the screen and writes the file in the
 * background before the host is called. The host answers later through one of the two callbacks:
 * success leads on to the main scene, while failure brings the buttons back for another try.
 */
#include "courses/pinyin/share_ui.h"

#include "account/membership.h"
#include "account/user_service.h"
#include "base/native_host.h"
#include "base/path_helper.h"
#include "courses/pinyin/level_manager.h"
#include "engine/gfx/screen.h"
#include "engine/io/files.h"
#include "progress/rewards/cups.h"
#include "shell/game_manager_spell.h"
#include "shell/spell_scenes.h"

SC_CLASS(ShareUI, Component, btnQQ, btnQZone, btnWeixin, btnWxtimeline, btnClose, panelTool, spriteLevelPic, stars, imgPortrait, textNickname,
         textLevelIntro, screenShot, OnClickQQ, OnClickQZone, OnClickWeixin, OnClickWxtimeline, OnClickClose, GoNextScene, ShareSucessCallBack,
         ShareFailCallBack)

void ShareUI::OnStart() {
    // A level id of 0 still shows a cup, that of level 1.
    int cup = std::max(LevelManager::getInstance().LevelId, 1);
    CupDal::Show(*spriteLevelPic, cup, true);
    textLevelIntro->text = CupDal::GetCupIntro(cup);
    // With two stars won, children 0 and 1 are shown and the rest are hidden.
    for (int i = 0; i < stars->ChildCount(); ++i) stars->Child(i)->SetActive(i < LevelManager::Star);
    auto& child = MembershipPinYin::Instance().CurLoginUser;
    if (!child) return;
    textNickname->text = child->NickName;
    UserServicePinYin::Instance().DisplayPortrait(child->IsSystemAvatar, child->Avatar, imgPortrait);
}

void ShareUI::ShowTools(bool shown) {
    panelTool->SetActive(shown);
    btnClose->SetActive(shown);
}

Task<> ShareUI::TakeAndShare(std::string hostCall) {
    ShowTools(false);
    GameManagerSpell::Instance()->HideBtnBack();
    // The tools and the back button are hidden first; capturing before the frame has been drawn
    // would still show them in the picture.
    co_await EndOfFrame();
    screenShot = Screen::Capture();
    auto file = PathHelperSpell::GetSaveDirectory() + "sharepic.png";
    // The job keeps its own copies of the path and the picture reference, so a later capture that
    // replaces `screenShot` doesn't disturb it.
    auto written = co_await InBackground([=, picture = screenShot] { return WriteFile(file, picture->EncodePng(), 0600); });
    if (!written) {
        LogError("can't share the cup: " + written.Error().details);
        ShareFailCallBack("");
        co_return;
    }
    NativeHost::Instance().Call(HostTarget::SpellBridge, hostCall, {file});
    // Only the close button returns here; the share buttons stay hidden unless the host reports a
    // failure.
    btnClose->SetActive(true);
}

void ShareUI::ShareSucessCallBack(const std::string&) {
    btnClose->SetActive(true);
    GameManagerSpell::Instance()->ShowMsg("分享成功", WhileHere([this] { GoNextScene(); }));
}
void ShareUI::ShareFailCallBack(const std::string&) {
    ShowTools(true);
    GameManagerSpell::Instance()->ShowMsg("分享失败");
}
void ShareUI::GoNextScene() { SpellNavigation::GoMainScene(true); }
