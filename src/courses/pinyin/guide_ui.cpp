/*
 * Plays the spoken guides as a chain of steps, each a panel with a voice. `OnStart` picks the
 * first step from the stored status; `Show` opens its panel and `Say` speaks. A tap or the end of
 * the voice calls `Next`, which moves to the following step or closes the panel and runs the
 * step's action. The field `step` is the shared state: it is set as soon as a step is planned, and
 * both `Speaks` and the tap handlers rely on it.
 */
#include "courses/pinyin/guide_ui.h"

#include "base/app_const.h"
#include "courses/pinyin/level_scene_ui.h"
#include "courses/pinyin/main_ui.h"
#include "engine/io/preferences.h"
#include "engine/scene/resources.h"
#include "engine/scene/template.h"
#include "engine/ui/button.h"
#include "progress/limits/study_limiter.h"
#include "progress/stores/progress_service.h"

SC_CLASS(GuideUI, Component, audioSourceEffect, removeWelcomeGuide, Next)
SC_ORDER(GuideUI, -10)  // before the levels' page, which starts background downloads only if this allows them

// A panel with a voice, followed by another step or an action.
struct GuideUI::Step {
    const char *panel, *button, *voice;  // without a button, the end of the voice also leads on
    const Step* next;
    void (GuideUI::*action)() = nullptr;
    bool isOverLevel = false;            // shown on the canvas of the level's screen
    bool wantsButton = false;            // only the button reacts to taps
};

constexpr char kButton[] = "PanelCenter/btnGuide";
// A step leads to a next step or to an action; the last one of the tour has neither and simply
// closes. The steps link to each other by address, so `kTour` runs Cup, Write, Read, Exam,
// Dictionary.
const GuideUI::Step GuideUI::kQuickLevel{"Level", kButton, "guide_start", nullptr, &GuideUI::OpenFirstLevel, false, true},
    GuideUI::kBegin{"LevelBegin", kButton, "guide_begin", nullptr, &GuideUI::BeginFirstLevel, true},
    GuideUI::kLevel{"Level", kButton, "guide_level", nullptr, &GuideUI::OpenFirstLevel},
    GuideUI::kWelcome{"Welcome", nullptr, "guide_welcome", &kLevel},
    GuideUI::kSpell{"Spell", "panelTop/btnGuide", "guide_spell", nullptr, &GuideUI::OpenSpellList},
    GuideUI::kTour[] = {{"Cup", nullptr, "guide_cup", &kTour[1]}, {"Write", nullptr, "guide_write", &kTour[2]}, {"Read", nullptr, "guide_read", &kTour[3]},
                        {"Exam", nullptr, "guide_exam", &kTour[4]}, {"Dictionary", nullptr, "guide_dictionary", nullptr}};

namespace {

constexpr const char* kStatus = AppConstSpell::UserDefault_GuideStatus;
GuideStatus Status() { return GuideStatus(Preferences::GetInt(kStatus, 0)); }
void SetStatus(GuideStatus status) { Preferences::SetInt(kStatus, int(status)); }

}  // namespace

bool GuideUI::Speaks() {
    auto* shown = FindComponent<GuideUI>();
    // `ShowSoon` sets `step` before its delay, so a guide counts as speaking even while no panel
    // is open yet.
    return shown && shown->step;
}
bool GuideUI::IsDue() {
    constexpr int kReserved = 6;
    auto status = Status();
    // A Ready status lasts only until `OnStart` moves it on; from then on `Speaks` gives the
    // answer.
    return Speaks() || status == GuideStatus::Ready_Module || status == GuideStatus::Ready_Spell || int(status) == kReserved;
}

void GuideUI::OnStart() {
    Preferences::SetInt(AppConstSpell::UserDefault_Background_Download, 1);
    switch (Status()) {
        case GuideStatus::Ready_Welcome:
            // The status moves on before anything is shown, so the guide comes at most once, even
            // if the app is closed in the middle of it.
            SetStatus(GuideStatus::Finish_Welcome);
            // A child who is already past level 1 needs no welcome. The status has still moved on,
            // so this isn't asked again.
            if (ProgressService::getInstance().StudyingLevel() > 1) return;
            if (removeWelcomeGuide) Preferences::SetInt(AppConstSpell::UserDefault_Background_Download, 0);  // level 1 needs the network
            return removeWelcomeGuide ? ShowSoon(kQuickLevel) : Show(kWelcome);
        case GuideStatus::Ready_Module: SetStatus(GuideStatus::Finish_Module); return Show(kTour[0]);
        case GuideStatus::Ready_Spell: SetStatus(GuideStatus::Finish_Spell); return Show(kSpell);
        default: return;
    }
}

void GuideUI::ShowSoon(const Step& next) {
    // Taps on the panel that is still open are ignored from here on, since its handler compares
    // `step` with its own step. Steps are static, so the delayed call may hold a reference to one.
    step = &next;
    waiting.Stop();
    waiting = After(0.5, [this, &next] { Show(next); });
}

void GuideUI::Show(const Step& next) {
    // Must come before `step` is set, because `RemoveGuide` clears it.
    RemoveGuide();
    step = &next;
    guide = Spawn(std::string("Prefabs/Guide/panelGuide") + next.panel, next.isOverLevel ? Find("CanvasPopup") : object);
    guide->Add<Undisturbed>();  // a rest would end the guide, which isn't shown again
    auto goOn = [this, &next] {
        if (step == &next) Next();  // ignores further taps while the next step is on its way
    };
    if (!next.wantsButton) guide->GetOrAdd<Button>()->onClick.Add(this, goOn);
    if (auto* back = guide->Find("btnBack")) back->Need<Button>()->onClick.Add(this, [this] { Need<MainUIPinYin>()->OnBackClick(); });
    if (next.button) guide->Need<Button>(next.button)->onClick.Add(this, goOn);
    timesSaid = 0;
    Say();
}

// Repeats the voice if the child does nothing, but only a few times.
void GuideUI::Say() {
    constexpr float kPatience = 8;
    constexpr int kMost = 3;
    auto clip = Load<AudioClip>(std::string("Audios/guide/") + step->voice);
    float length = clip ? clip->Length() : 0;
    audioSourceEffect->Play(clip);
    ++timesSaid;
    // Without a button the guide moves on when the voice ends, at once if the clip is missing.
    // With a button the voice is heard three times at most: a clip of 5 seconds starts at 0, 13
    // and 26 seconds.
    if (!step->button) waiting = After(length, [this] { Next(); });
    else if (timesSaid < kMost) waiting = After(length + kPatience, [this] { Say(); });
}

void GuideUI::Next() {
    if (!guide) return;
    waiting.Stop();
    audioSourceEffect->Stop();
    // Remembered here because `RemoveGuide` clears `step`. The action runs last, since
    // `OpenFirstLevel` may show a new panel that a later `RemoveGuide` would destroy.
    auto* done = step;
    if (done->next) return ShowSoon(*done->next);
    RemoveGuide();
    if (done->action) (this->*done->action)();
}

void GuideUI::RemoveGuide() {
    if (guide) Destroy(guide);
    guide = nullptr;
    step = nullptr;
}

// ---------- Where the guides lead

void GuideUI::OpenFirstLevel() {
    auto* level = Spawn("Prefabs/Main/LevelSceneUI", Find("CanvasPopup"))->Need<LevelSceneUI>();
    levelScreen = level->object;
    // With the short welcome the level's page stays hidden and study begins at once. Otherwise the
    // page is visible and `kBegin` waits on top of it for a tap.
    level->setActive(!removeWelcomeGuide);
    level->SetBinding(1);
    if (removeWelcomeGuide) level->BeginStudy();
    else Show(kBegin);
}
void GuideUI::BeginFirstLevel() {
    if (levelScreen) levelScreen->Need<LevelSceneUI>()->onClickBegin();
}
void GuideUI::OpenSpellList() { Need<MainUIPinYin>()->OnClickSpell(); }
