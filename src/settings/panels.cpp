/*
 * Opens the panels behind the settings pages and holds the helpers those pages share. The open
 * course picks a row of kPanels, the caller's member pointer picks a panel in that row, and the
 * spawned object goes under the canvas that SettingsFront finds. When no template loads, the path
 * goes to OpenScene instead and the caller gets null. Questions and messages go through the host
 * that SettingsHost picks for the course.
 */
#include "settings/panels.h"

#include "account/panels.h"
#include "account/screens/gates/parent_pages.h"
#include "base/app_const.h"
#include "base/application_util.h"
#include "engine/input/input.h"
#include "engine/scene/template.h"
#include "shell/game_manager.h"
#include "shell/game_manager_spell.h"
#include "shell/open_scene.h"

namespace {

// OpenPanel uses the course's number as the index, so the order of the rows matters and a new
// course needs its row at the matching place. A panel with a single path uses it on tablets too,
// because onTablets defaults to path.
constexpr SettingsPanels kPanels[] = {  // in the order of AppType
    {.storage = {"Prefabs/Setting/CacheCleanDialog"},
     .privacy = {"Prefabs/Setting/protocolCenter", "Prefabs/Setting/protocolCenterPad"},
     .realName = {"Prefabs/RealName/realNamePrefabs"},
     .phone = {kPhoneBindingPanel}},
    {.storage = {"Prefabs/Main/PanelCache"},
     .privacy = {"Prefabs/Setting/protocolCenterSpell", "Prefabs/Pad/Setting/protocolCenterPad"},
     .realName = {"Prefabs/Setting/PanelVerify"},
     .phone = {kPhoneBindingPanel}},
    {.storage = {"EnglishPrefabs/Setting/cacheManager"},
     .privacy = {"EnglishPrefabs/Setting/protocolCenter"},
     .realName = {"EnglishPrefabs/RealName/realNamePrefabs"},
     .phone = {kPhoneBindingPanel}},
    {.storage = {"MathPrefabs/Setting/cacheManager"},
     .privacy = {"MathPrefabs/Setting/protocolCenter"},
     .realName = {"MathPrefabs/RealName/realNamePrefabs"},
     .phone = {kPhoneBindingPanel}},
    {.privacy = {"Prefabs/Setting/protocolCenter", "Prefabs/Setting/protocolCenterPad"},
     .realName = {"Prefabs/RealName/realNamePrefabs"},
     .phone = {"Prefabs/Vip/BindngKnowledgePhone"}},
};

// On tablets, the canvas of the Pinyin course is larger than its settings need, so they are enlarged. Enlarges the panel
// in the same way, as far as there is room.
void EnlargeOnPinyinTablet(SceneObject& panel) {
    // The scale is the panel's width divided by kWidest, kept between 1 and kLargest: 1320 gives
    // 1.2, 1500 would give 1.36 and is cut to 1.25, and 1000 stays at 1, so nothing shrinks.
    constexpr float kLargest = 1.25f, kWidest = 1100;  // width with the button at its corner
    if (currentAppType == AppType::Spell && ApplicationUtilSpell::IsPad())
        panel.SetLocalScale(std::clamp(panel.Size().x / kWidest, 1.f, kLargest));
}

}  // namespace

SceneObject* OpenPanel(SettingsPanels::Panel SettingsPanels::*panel) {
    auto& paths = kPanels[size_t(currentAppType)].*panel;
    auto template_ = Load<Template>(ApplicationUtil::IsDeviceForPad() ? paths.onTablets : paths.path);
    if (template_) {
        auto* opened = template_->Spawn(SettingsFront());
        EnlargeOnPinyinTablet(*opened);
        return opened;
    }
    // Null tells the caller that there is no panel to set up.
    OpenScene(paths.path);
    return nullptr;
}

SceneObject* SettingsFront() { return &*Ref(Find(currentAppType == AppType::Spell ? "CanvasPopup" : "CanvasBack")); }

void AskToSave(Action save, Action leave) {
    // The second callback also runs for the back key, so it checks for that key and skips `leave`;
    // the changes then stay as they are.
    SettingsHost().ShowConfirmBox("是否保存", std::move(save), [leave] { if (!Input::KeyWentDown(Key::Back)) leave(); }, TextAlign::MiddleCenter,
                                  "保存", "放弃保存");
}

void OpenInformationList(int type) {
    if (type == 1) ProtocolWebView::Open(SettingsFront(), MathAppConst::ChinesXinxiUrl, "已收集个人信息清单");
    else ProtocolWebView::Open(SettingsFront(), MathAppConst::ChinesSdkiUrl, "SDK 共享清单");
}

CourseHost& SettingsHost() {
    // While the Pinyin manager has no instance, the general one takes its place even in that
    // course.
    auto* pinyin = currentAppType == AppType::Spell ? GameManagerSpell::Instance() : nullptr;
    return pinyin ? static_cast<CourseHost&>(*pinyin) : *GameManager::Instance();
}
