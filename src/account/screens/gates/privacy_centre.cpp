/*
 * Opens the parents' pages and customer service from the settings, in the folder and panel of the
 * course. On tablets it also changes the canvas's scale when it starts and restores it when it is
 * destroyed.
 */
#include "account/screens/gates/privacy_centre.h"

#include "account/common_merge_manager.h"
#include "base/application_util.h"
#include "engine/gfx/screen.h"

SC_CLASS(ProtocolCenter, Component, OnClose, folder, isPad, closeBtn, closeBtnForKnow, whole, OnProtocolBtn1, OnProtocolBtn2,
         OnProtocolBtn3, OnUserInfoBtn, OnBtnClose, WebServiceCloseCallback, StopMainBgAudio)
SC_ALIAS("MathProtocolCenter", ProtocolCenter)
SC_ALIAS("EnglishProtocolCenter", ProtocolCenter)
SC_ALIAS("ProtocolCenterPinYin", ProtocolCenter)

static bool IsSpell(const std::string& folder) { return folder == "pinyin"; }

void ProtocolCenter::OnWake() {
    if (!closeBtn || !closeBtnForKnow) return;
    bool isKnowledge = currentAppType == AppType::Knowledge;
    closeBtn->SetActive(!isKnowledge);
    closeBtnForKnow->SetActive(isKnowledge);
}

void ProtocolCenter::OnStart() {
    // Stays null off tablets, which also tells OnDestroy() that there is nothing to restore.
    canvas = isPad ? Canvas::Of(*object) : nullptr;
    if (!canvas) return;
    // A screen 1620 pixels high gives 1.5. The old factor is kept for OnDestroy().
    scaleBefore = std::exchange(canvas->scaleFactor, float(Screen::Height()) / 1080);
    // Dividing by the canvas's factor cancels it, so the button's size follows GetScaleFactorPad()
    // alone.
    if (closeBtn) closeBtn->SetLocalScale(ApplicationUtilSpell::GetScaleFactorPad() / canvas->scaleFactor);
}
void ProtocolCenter::OnDestroy() {
    if (canvas) canvas->scaleFactor = scaleBefore;
}

void ProtocolCenter::Open(const ParentPage& page) {
    Log(std::string("点击") + page.title);
    // The page goes beside this panel where possible, so it isn't bound by the panel's own area.
    auto* over = object->Parent() ? object->Parent() : object;
    ProtocolWebView::Open(over, page.Address(folder), page.title,
                          IsSpell(folder) ? ProtocolWebView::SpellPanel() : ProtocolWebView::kPanel);
}

void ProtocolCenter::OnUserInfoBtn() {
    CommonMergeManager::ShowWebService();
    Log("选择联系在线客服");
    // The sound stays off until WebServiceCloseCallback() turns it on again.
    if (IsSpell(folder)) StopMainBgAudio(true);
}

void ProtocolCenter::OnBtnClose() {
    if (OnClose) OnClose();
    Destroy(whole ? whole.Get() : object);
}

void ProtocolCenter::StopMainBgAudio(bool isStop) {
    // Does nothing when no main screen is in the scene.
    if (auto* main = Find("CanvasMainBg")) Send(main, isStop ? "StopBgAudio" : "PlayBgAudio");
}
