/*
 * Hides the entry of the course that is open and leads to one of the others. A tap on an entry
 * goes through OnClickBtn, which plays the course's voice and calls the matching Go method only
 * when that has finished. The Go methods store the hub's next page and start the course or its
 * login. isLeaving blocks further choices in the meantime.
 */
#include "app/family/more_app_dialog.h"

#include "account/course_entry.h"
#include "account/membership.h"
#include "base/device_rules.h"
#include "base/preference_keys.h"
#include "courses/pinyin/spell_merge_manager.h"
#include "engine/gfx/screen.h"
#include "engine/io/preferences.h"
#include "engine/ui/canvas.h"
#include "shell/audio_helper.h"
#include "shell/package_scene_helper.h"

SC_CLASS(MoreAppDialog, Component, ObjAppChinese, ObjAppSpell, ObjAppEnglish, ObjAppMath, ObjAppSong, ObjAppKnowledge,
         audioDub, OnClickBtn, ClooseClick)

namespace {

constexpr double kWide = 1.77;

// Sets the page at which the hub opens the next time.
void SetHubPage(int page) { Preferences::SetInt(UserDefaultKey::MainNewScenePageIndex, page); }

template <class Jump>
Jump& JumpOf(SceneObject& dialog) {
    auto* jump = FindComponent<Jump>(true);
    if (!jump) jump = dialog.Add<Jump>();
    // The component found may have been switched off.
    jump->SetEnabled(true);
    return *jump;
}

}  // namespace

void MoreAppDialog::OnWake() {
    if (auto* speaker = Find("MoreAppAudio")) audioDub = speaker->Get<AudioSource>();
    double aspect = CutAspect(Screen::Aspect());
    // Narrower screens, such as 4:3 with about 1.33, get 0.42, and exactly 1.77 gets 0.52. Wider
    // ones keep the value the canvas came with.
    if (auto* canvas = Get<Canvas>(); canvas && aspect <= kWide) canvas->match = aspect < kWide ? 0.42f : 0.52f;

    const std::pair<AppType, Ref<SceneObject>> courses[] = {{AppType::Chinese, ObjAppChinese},
                                                            {AppType::Spell, ObjAppSpell},
                                                            {AppType::English, ObjAppEnglish},
                                                            {AppType::Math, ObjAppMath}};
    // Knowledge has no entry in the table. Without this, all four entries would show when it is
    // the current course.
    auto open = currentAppType == AppType::Knowledge ? AppType::Chinese : currentAppType;
    for (auto& [course, entry] : courses) entry->SetActive(course != open);
    ObjAppSong->SetActive(false);
    ObjAppKnowledge->SetActive(false);
}

void MoreAppDialog::OnStart() { AudioHelper::PlayAudio(audioDub, "Common/more_clickhere"); }

void MoreAppDialog::OnClickBtn(const std::string& tag) {
    struct Way {
        const char *tag, *voice;
        void (MoreAppDialog::*go)();
    };
    static constexpr Way kWays[] = {{"chinese", "Main/new_chinese", &MoreAppDialog::GoChinese},
                                    {"spell", "Main/new_py", &MoreAppDialog::GoSpell},
                                    {"english", "Main/new_abc", &MoreAppDialog::GoEnglish},
                                    {"math", "Main/new_sw", &MoreAppDialog::GoMath}};
    auto* way = std::ranges::find(kWays, tag, &Way::tag);
    // The order matters: an unknown tag returns before isLeaving is set, so it can't block the
    // buttons. A second tap during the voice finds the flag set and is ignored.
    if (way == std::end(kWays) || std::exchange(isLeaving, true)) return;
    AudioHelper::PlayAudio(audioDub, way->voice, WhileHere([this, go = way->go] {
        // Cleared before going, so the buttons work again if a login fails and the dialog is still
        // open.
        isLeaving = false;
        (this->*go)();
    }));
}

void MoreAppDialog::GoChinese() {
    currentAppType = AppType::Chinese;
    SetHubPage(3);
    PackageSceneHelper::LoadMainScene();
}
void MoreAppDialog::GoSpell() {
    SetHubPage(2);
    Log("spell");
    currentAppType = AppType::Spell;
    SpellMergeManager::LoginSwitch(this, Membership::Instance().Mobile());
}
void MoreAppDialog::GoEnglish() {
    JumpOf<EnglishLoginJump>(*object).onEnglichLoginJump();
    SetHubPage(1);
}
void MoreAppDialog::GoMath() {
    JumpOf<MathLoginJump>(*object).onMathLoginJump();
    SetHubPage(4);
}

void MoreAppDialog::ClooseClick() {
    Log("ClooseClick");
    Destroy(object);
}
