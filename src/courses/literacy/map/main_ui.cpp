/*
 * Runs the literacy map: chooses the page, builds it, swaps it behind clouds and leads from its
 * buttons to other scenes. BuildPage spawns the stage bar and the level list, which both read
 * `pages` from here. While isLoadLevelAndScene is set, buttons and further page changes are
 * ignored and OnFrame leaves the arrows alone. On the page with the child's level, OnFrame points
 * an arrow towards that level or, when it is in view, lets the guide play from time to time; on
 * other pages UpdateBtnStatus sets the arrow.
 */
#include "courses/literacy/map/main_ui.h"

#include "account/membership.h"
#include "base/application_util.h"
#include "base/device_rules.h"
#include "base/native_host.h"
#include "base/preference_keys.h"
#include "courses/fish/fish_module.h"
#include "courses/level/level_scene_helper.h"
#include "courses/literacy/map/level_list_ui.h"
#include "courses/literacy/map/level_switch.h"
#include "courses/literacy/map/main_one_dialog.h"
#include "courses/literacy/map/map_scenery.h"
#include "engine/gfx/camera.h"
#include "engine/io/preferences.h"
#include "engine/motion/keyframe_player.h"
#include "engine/scene/resources.h"
#include "engine/scene/template.h"
#include "engine/ui/canvas.h"
#include "progress/rewards/gold_service.h"
#include "progress/stats/stats_service.h"
#include "progress/stores/study_progress_service.h"
#include "shell/audio_helper.h"
#include "shell/game_manager.h"
#include "shell/open_scene.h"
#include "shell/package_scene_helper.h"
#include "ui/views/view_helpers.h"

SC_CLASS(newMainUi::MainUi, Component, pages, isLoadLevelAndScene, imgQuickReturnLeft, imgQuickReturnRight, audioDub, audioBg, audioDubVom,
         scrollMainList, textGold, btnDraw, objFingerpost,
         scenery, StartSelectLevelAndScene, UpdateBtnStatus, MainClickEvent, ClickQuickReturn,
         ShowLevelMaskFinger, ShowOneLockDialog, AudioBgSwitch)

SC_ALIAS("MainUi", newMainUi::MainUi)

namespace newMainUi {
namespace {

constexpr float kSecondsUntilVomPlays = 10;
// Each is both an animation of the guide and the end of a sound name: "18" goes with
// "Main/vom/action18".
constexpr const char* kVomPlays[] = {"18", "19", "20"};
constexpr const char* kClick = "Main/click_effect";
constexpr int kFirstTest = 5;  // number of characters that a test needs

int StudyingLevel() { return StudyProgressService::getInstance().StudyingLevel(); }

}  // namespace

// ---------- Opening

void MainUi::OnWake() {
    AudioBgSwitch(ApplicationUtil::EnablePlayBgAudio());
    studyLevel = StudyingLevel();
    // A level that was just played decides the page, so the child returns to where it was;
    // otherwise the next level does. This must come before BuildPage, whose new objects ask the
    // map for the page.
    pages = GetLevelPages(ApplicationUtil::tempLevelId > 0 ? ApplicationUtil::tempLevelId : studyLevel);
    BuildPage();
    UpdateBtnStatus();
    if (!ApplicationUtil::IsDeviceForPad()) FitCanvases();
    GoldService::getInstance().UpdateToClound();
    // The signpost appears only if an address is stored, since its button hands that address to
    // the host.
    if (objFingerpost) objFingerpost->SetActive(!Preferences::GetText(UserDefaultKey::GuideUrl).empty());
}

void MainUi::OnStart() {
    ApplicationUtil::mainSceneType = 0;
    textGold->text = std::to_string(Membership::Instance().Gold());
    StatsService::Instance().ModuleClick(StatsService::ModuleType::Main);
    Start(ShowDrawGuide());
}

void MainUi::FitCanvases() const {
    double aspect = CutAspect(Ref(Camera::Main())->Aspect());
    float match = aspect > 1.77 ? 0.95f : aspect == 1.77 ? 0.9f : 0.44f;
    for (auto* name : {"CanvasPublic", "CanvasTop", "CanvasStage"})
        if (auto* canvas = Find(name)) canvas->Need<Canvas>()->match = match;
}

void MainUi::AudioBgSwitch(bool isOn) {
    if (audioBg) audioBg->SetEnabled(isOn);
}

// ---------- Pages

void MainUi::BuildPage() {
    const std::string folder = "Prefabs/Main1/";
    if (auto* stage = Find("CanvasStage"))
        Spawn(folder + "switch_stage" + std::to_string(MapPages::Stage(pages)), stage)->name = "switchStage";
    auto content = scrollMainList->content;
    if (scenery) scenery->Show(pages);
    // Levels() finds the page again by this fixed name, which is the same for both templates.
    Spawn(folder + (ApplicationUtil::IsDeviceForPad() ? "LevelItemObjPad" : "LevelItemObj"), content)->name = "LevelItemObj";
}

// Looked up afresh on each call, because a page change destroys the list and spawns another.
MLevelListUI* MainUi::Levels() const {
    auto* page = scrollMainList->content->Find("LevelItemObj");
    return page ? page->Get<MLevelListUI>() : nullptr;
}
ArmatureView* MainUi::Vom() const {
    auto* levels = Levels();
    return levels && levels->vomObj && levels->vomObj->IsActiveInTree() ? levels->vomObj->GetBelow<ArmatureView>() : nullptr;
}

void MainUi::StartSelectLevelAndScene(int page) {
    if (isLoadLevelAndScene || page < 0 || page >= MapPages::kPages) return;
    // Forgets the level played last; otherwise the new list would scroll towards it instead of the
    // child's next level.
    ApplicationUtil::tempLevelId = 0;
    Start(ChangePage(page));
}

// Clouds cover the screen until the new page is ready.
Task<> MainUi::ChangePage(int page) {
    isLoadLevelAndScene = true;
    HideArrows();
    Ref<SceneObject> curtain = Spawn("Prefabs/Main1/CanvasLoading");
    bool isPad = ApplicationUtil::IsDeviceForPad();
    // The curtain has one child for phones and one for pads: on a pad child 0 is switched off and
    // child 1 plays, elsewhere the reverse.
    curtain->Child(isPad ? 0 : 1)->SetActive(false);
    Ref<KeyframePlayer> clouds = curtain->Child(isPad ? 1 : 0)->GetBelow<KeyframePlayer>();
    clouds->Play("1");
    co_await Seconds(clouds->StateLength());
    clouds->Play("2");
    // The guide's performance ends before the guide itself is destroyed with the old page.
    vomPlays.Stop();
    // The old list has to be gone before BuildPage adds the new one, because both have the name
    // that Levels() searches for.
    for (auto* old : scrollMainList->content->Children()) DestroyNow(old);
    LevelSwitchForMain::DestroyAll();
    pages = page;
    BuildPage();
    co_await Seconds(0.5);
    clouds->Play("3");
    UpdateBtnStatus();
    co_await Seconds(clouds->StateLength());
    Destroy(curtain);
    ReleaseUnused();
    // Lowered last, so that taps and arrows stay off until the clouds have left.
    isLoadLevelAndScene = false;
}

// ---------- Back to the guide

void MainUi::HideArrows() {
    imgQuickReturnLeft->SetActive(false);
    imgQuickReturnRight->SetActive(false);
}
void MainUi::ShowArrow(bool isRight) {
    imgQuickReturnLeft->SetActive(!isRight);
    imgQuickReturnRight->SetActive(isRight);
}

void MainUi::UpdateBtnStatus() {
    int level = StudyingLevel();
    HideArrows();
    // The right arrow means that the child's level lies on a later page, the left one on an
    // earlier page. On its own page both stay hidden here and OnFrame decides.
    if (!MapPages::Has(pages, level)) ShowArrow(level > MapPages::Last(pages));
}

void MainUi::ClickQuickReturn() {
    if (isLoadLevelAndScene) return;
    AudioHelper::PlayAudio(audioDub, kClick);
    int level = StudyingLevel();
    if (!MapPages::Has(pages, level)) {
        // ChangePage would remove the bar only after the clouds have closed; this takes it away at
        // once.
        LevelSwitchForMain::DestroyAll();
        return StartSelectLevelAndScene(GetLevelPages(level));
    }
    HideArrows();
    // The level can be missing while the list is still loading; then only the arrows disappear.
    if (auto* levels = Levels(); levels && levels->ItemOf(level))
        scrollMainList->Need<ScrollViewNevigation>()->Nevigate(levels->ItemOf(level)->object, 0.8f);
}

void MainUi::OnFrame() {
    auto* levels = Levels();
    // Null during a page change, before the list is bound, and on pages without the child's level.
    auto* studied = levels && !isLoadLevelAndScene ? levels->ItemOf(studyLevel) : nullptr;
    if (!studied) return;
    auto view = scrollMainList->viewport->LocalRect();
    // Measured in the viewport's own space. This also works for an item that the list has switched
    // off for being far away, since ItemOf still returns it.
    float x = scrollMainList->viewport->ToLocal(studied->object->Position()).x;
    if (x > view.x && x < view.Right()) {
        HideArrows();
        // Time counts only while the level is in view and is not reset when it scrolls out.
        vomActionTime += Time::Delta();
        bool isBusy = vomPlays.IsRunning() || audioDubVom->IsPlaying();
        if (vomActionTime > kSecondsUntilVomPlays && !isBusy) vomPlays = Start(PlayVomTimingAnimator());
        return;
    }
    bool isRight = x >= view.Right();
    // While the stage menu is open the left arrow is withheld, because the menu takes its place.
    if (isRight || LevelSwitchForMain::AllowsLeftArrow()) ShowArrow(isRight);
}

Task<> MainUi::PlayVomTimingAnimator() {
    // Reset even if no guide is visible, so that the next attempt comes after another full wait
    // instead of in the next frame. The reset at the end makes the wait start when the performance
    // is over.
    vomActionTime = 0;
    Ref<ArmatureView> vom = Vom();
    if (!vom) co_return;
    std::string action = kVomPlays[random];
    // Despite the name the animations come in a fixed order, and after the last the first follows.
    random = (random + 1) % int(std::size(kVomPlays));
    vom->Play(action, 1);
    AudioHelper::PlayAudio(audioDubVom, "Main/vom/action" + action);
    co_await Seconds(vom->Duration(action));
    if (vom) vom->Play("3", 0);
    vomActionTime = 0;
}

// ---------- Guides

// On the visit after the third character, the finger points to the drawing button.
Task<> MainUi::ShowDrawGuide() {
    int state = Preferences::GetInt(UserDefaultKey::IsShowGuideDraw);
    constexpr int kNextTime = 1, kSeen = 2, kCharacters = 3;
    // `state` was read before this write, so the visit that finds three characters only leaves a
    // note, and the next visit shows the guide.
    if (state != kSeen && StudyProgressService::getInstance().GetListNoExamOrNoSkip() == kCharacters)
        Preferences::SetInt(UserDefaultKey::IsShowGuideDraw, kNextTime);
    if (state != kNextTime || !btnDraw) co_return;
    Ref<SceneObject> mask = Spawn("Prefabs/Main/GuideMask2", Find("CanvasTop"));
    mask->SetPosition(btnDraw->Position());
    Ref<ArmatureView> finger = mask->GetBelow<ArmatureView>();
    finger->Play("1", 1);
    co_await Seconds(finger->Duration("1"));
    // Stored only after the first animation, so a child who leaves earlier sees the guide again on
    // the next visit.
    Preferences::SetInt(UserDefaultKey::IsShowGuideDraw, kSeen);
    AudioHelper::PlayAudio(audioDub, "Main/click_draw");
    if (finger) finger->Play("2", 0);
    co_await Seconds(5);
    Destroy(mask);
}

void MainUi::ShowLevelMaskFinger() {
    if (Preferences::GetInt(UserDefaultKey::FirstShowLevel) != 1) return;
    // Cleared before the hint starts, so it is given only once.
    Preferences::SetInt(UserDefaultKey::FirstShowLevel, 0);
    Start(ShowFirstLevelHint());
}
Task<> MainUi::ShowFirstLevelHint() {
    co_await Seconds(0.5);
    AudioHelper::PlayAudio(audioDubVom, "Main/new/first_show_level_hint");
    // A visible guide also means that Levels() and its vomObj exist, which the position below
    // relies on. Without one the child hears the hint but sees no finger.
    if (!Vom()) co_return;
    // As a child of the scrolled content, the mask is destroyed together with the page in
    // ChangePage.
    Ref<SceneObject> mask = Spawn("Prefabs/Main/GuideMask2", scrollMainList->content);
    mask->SetPosition(Levels()->vomObj->Position() + Vec3{0, -0.5f, 0});
    Ref<ArmatureView> finger = mask->GetBelow<ArmatureView>();
    finger->Play("1", 1);
    co_await Seconds(finger->Duration("1"));
    if (finger) finger->Play("2", 0);
}

void MainUi::ShowOneLockDialog() {
    Ref<MainOneDialog> dialog = Spawn("Prefabs/Main1/OneLockDialog", Find("CanvasTop"))->Get<MainOneDialog>();
    dialog->HideClose();
    dialog->OnClose = [] {};
}

// ---------- Buttons

void MainUi::MainClickEvent(const std::string& type) {
    if (isLoadLevelAndScene) return;
    // Turns input on again for the canvases before the button acts.
    for (auto* canvas : FindAll<Canvas>()) canvas->takesInput = true;
    ApplicationUtil::mainSceneType = 0;
    // The action is the callback of the click sound, so it follows the sound instead of cutting it
    // off.
    AudioHelper::PlayAudio(audioDub, kClick, WhileHere([this, type] { Act(type); }));
}

void MainUi::Act(const std::string& type) {
    struct Way {
        const char *type, *scene;
        bool isNoticed = false;  // its star disappears after the first tap
    };
    static constexpr Way kWays[] = {
        {"more_app", "AppListScene"},    {"trophy", "Trophy"},
        {"welfare", "ActivityListScene"}, {"ancient", "PlayerVideoScene", true},
        {"radical", "ChineseRadical", true}, {"draw", "BookList"},
    };
    // Buttons that only open a scene are found in the table; those that need more are handled
    // below. An unknown type does nothing.
    if (auto* way = std::ranges::find(kWays, type, &Way::type); way != std::end(kWays)) {
        // One flag serves the marked buttons and the word cards, so a tap on one of them removes
        // the star from the others too.
        if (way->isNoticed) Preferences::SetInt(UserDefaultKey::IsShowBtnStar, 0);
        return PackageSceneHelper::LoadScene(way->scene, true);
    }
    if (type == "word_card") {
        Preferences::SetInt(UserDefaultKey::IsShowBtnStar, 0);
        PackageSceneHelper::LoadChineseDictionaryScene();
    } else if (type == "train") {
        // With five or more study records the child gets the list of tests, with fewer the single
        // test scene.
        bool hasTests = StudyProgressService::getInstance().GetListNoExam().size() >= kFirstTest;
        PackageSceneHelper::LoadScene(hasTests ? "ExamListScene" : "ExamScene", true);
    } else if (type == "fish_tank") {
        auto fish = Make<FishModule>();
        // Captures a plain pointer, because a shared one would make the module own itself through
        // its callback.
        fish->ActionPlay = [fish = fish.Get()] { fish->Play(); };
        fish->EnterLevel();
    } else if (type == "setting") {
        GameManager::Instance()->ShowParentalgate(&PackageSceneHelper::LoadSettingScene);
    } else if (type == "back") {
        // The course's study time is paused before the map is left.
        StudyTime::Of(AppType::Chinese).PausePlay();
        PackageSceneHelper::LoadScene("MainNewScene");
    } else if (type == "fingerpost") {
        CallHost("Fingerpost", {Preferences::GetText(UserDefaultKey::GuideUrl)});
    }
}

}  // namespace newMainUi
