/*
 * Runs the hub: a strip of islands, one for each course, to which Vom flies. OnWake sets up the
 * course, the host and the logins, then OnStart picks the first page and starts the first arrival.
 * Swipes, arrows and bottom buttons all end in GoToPage, which replaces the running walk with a
 * new PlayVom. Taps on other buttons pass through OnClickBtn and, after the click sound,
 * HandleTap. One timer, set back by taps and page changes, serves both the rest after a tap and
 * the next hint.
 */
#include "app/hub/main_new_scene_controller.h"

#include "account/common_merge_manager.h"
#include "account/course_entry.h"
#include "account/login_pipeline.h"
#include "account/login_step.h"
#include "account/main_dal.h"
#include "account/membership.h"
#include "account/panels.h"
#include "account/user_service.h"
#include "anim/tween_util.h"
#include "courses/fish/fish_module.h"
#include "base/app_const.h"
#include "base/application_util.h"
#include "base/device_rules.h"
#include "base/preference_keys.h"
#include "courses/pinyin/spell_merge_manager.h"
#include "engine/gfx/camera.h"
#include "engine/io/preferences.h"
#include "engine/scene/scenes.h"
#include "engine/scene/template.h"
#include "engine/ui/canvas.h"
#include "engine/ui/scroll_view.h"
#include "shell/audio_helper.h"
#include "shell/game_manager.h"
#include "shell/open_scene.h"
#include "shell/package_scene_helper.h"
#include "ui/fitting/canvas_fixed.h"

SC_CLASS(MainNewSceneController, Component, textLoginStatus, headBottom, imgHeadCrown, mask, scrollView, vomAnim, finger, isLandAnims,
         toLeft, toRight, btnActivity, progressPoint, bottomBtns, texts, audioDub, audioDubVom, OnClickBtn, OnClickBottonBtn,
         ClickBinding)
SC_ALIAS("MainNewSceneController_ZSK", MainNewSceneController)
SC_ALIAS("PYMainNewSceneController", MainNewSceneController)

// ---------- Opening

namespace {

constexpr Color kOtherTitle = Color::Hex(0x388EC8);
// Indexes into kCoursePages and isLandAnims, from 0, unlike the stored page number.
constexpr int kLiteracyPage = 2, kPinyinPage = 1;
constexpr float kSecondsUntilHint = 10;

SceneObject* UserCanvas() { return Find("CanvasUser"); }

// On narrow screens, shows the whole width with more sky and sea.
void FitCanvas() {
    double aspect = CutAspect(Ref(Camera::Main())->Aspect());
    auto* canvas = Ref(UserCanvas())->Need<Canvas>();
    if (aspect < 1.77) canvas->match = 0.42f;
    else if (aspect == 1.77) canvas->match = 0.52f;
}

// Reads the child of the current course, so two results can be compared only while that course
// stays the same.
auto FaceOfChild() {
    auto& child = CourseMembership::Of(currentAppType);
    return std::pair(child.Avatar(), child.NewAvatar());
}

}  // namespace

void MainNewSceneController::OnWake() {
    FitCanvas();
    ApplicationUtil::isFishScene = false;  // not every way back from the tank resets this, and literacy would then open the hub
    if (manner.beforeHost) manner.beforeHost();
    // The old host goes before the course is set, and the new one is made after it, so that it
    // starts with the right course. beforeHost has to run ahead of all this, and afterHost behind
    // it.
    GameManager::DestoryInstance();
    CommonMergeManager::SetApptype();
    GameManager::Instance();
    RefreshUser();
    // The face is noted before the logins start. The callback doesn't use the hub, and the
    // portrait may be gone by then, hence the null check.
    CommonMergeManager::StartAllUserLogin([before = FaceOfChild()] {
        Log("五门登录完成！");
        auto* face = FindComponent<ChildPortrait>();
        if (face && FaceOfChild() != before) face->Show();  // only if a login has brought a new one: the same photo would blink
    });
    if (manner.afterHost) manner.afterHost(*this);
    RunInBackground(Ignore(CommonAssistDal::TamselGetDp("shiziopen")));
    if (btnActivity) btnActivity->SetActive(manner.hasActivity && !ApplicationUtil::IsActivityHide());
}

void MainNewSceneController::OnStart() {
    scrollView->Init();
    scrollView->SetPagechangeListener([this](int page) {
        EndHint();
        isClick = false;
        GoToPage(page);
    });
    pageIndex = FirstPage();
    // For a sliding strip: page 2 starts at 1 and slides right, while page 0 has no page before
    // it, so it starts at 1 and slides left.
    scrollView->SetCurrentPage(manner.jumpsToFirst ? pageIndex : pageIndex > 0 ? pageIndex - 1 : 1);
    if (!manner.jumpsToFirst) scrollView->scrollToPage(pageIndex);  // from the page next to it: over a longer way the islands rush past
    ShowPage();
    // Only the arrival: there is no page to fly away from yet, and no course voice is played.
    walk = Start(StartMove());
    // Kept in memory, so the greeting comes once per run of the app. The mask below is stored and
    // comes only once in all.
    if (std::exchange(UserDefaultKey::MainNewSayHi, 1) == 0) hint = Start(PlayFingerAndAudio(1));
    if (Preferences::GetInt(UserDefaultKey::MainNewSceneMask) == 0) ShowFirstMask();
}

int MainNewSceneController::FirstPage() const {
    int stored = Preferences::GetInt(UserDefaultKey::MainNewScenePageIndex);
    if (stored == 0) return manner.firstPage;
    // A stored 4 gives index 3. A stored 5 in a hub with four islands doesn't fit and gives the
    // literacy page.
    bool isHere = stored >= 1 && stored <= int(isLandAnims.size());  // another edition's hub may have had more pages
    return isHere ? stored - 1 : kLiteracyPage;
}

void MainNewSceneController::ShowFirstMask() {
    mask->SetActive(true);
    vomAnim->sortingOrder = 1;  // in front of the mask, so as bright as the island
    Preferences::SetInt(UserDefaultKey::MainNewSceneMask, 1);
    // The mask, the sorting order and this lock last until EndHint takes all three back.
    SetDraggable(false);
    Start(ReportFirstVisit());
}

// In some editions the account logs in only after the hub has opened.
Task<> MainNewSceneController::ReportFirstVisit() {
    while (!CommonMembership::Instance().IsLogin()) co_await NextFrame();
    (void)co_await MainBootstrapDal::AddBootstrap();
}

void MainNewSceneController::SetDraggable(bool isDraggable) { scrollView->Need<ScrollView>()->horizontal = isDraggable; }

void MainNewSceneController::RefreshUser() {
    bool hasPhone = !CommonMembership::Instance().Mobile().empty();
    textLoginStatus->object->SetActive(!hasPhone);
    headBottom->object->SetActive(hasPhone);
    imgHeadCrown->object->SetActive(hasPhone);
}

// ---------- Pages

void MainNewSceneController::TurnPage(int step) {
    // An arrow is a button too and has set isClick; without this, the next tap would have to wait
    // for the tap rest.
    isClick = false;
    int page = pageIndex + step;
    if (isScrolling || page < 0 || page >= int(isLandAnims.size())) return;
    // Holds off further arrow taps until PlayVom has seen Vom arrive. Swipes and bottom buttons
    // don't check it.
    isScrolling = true;
    GoToPage(page);
}

void MainNewSceneController::OnClickBottonBtn(int page) {
    if (page == pageIndex) return;
    EndHint();
    GoToPage(page);
}

void MainNewSceneController::GoToPage(int page) {
    // Must come first, since PlayVom and ShowPage read the page from here. The old walk is stopped
    // because two of them would move Vom and play animations against each other.
    pageIndex = page;
    scrollView->scrollToPage(page);
    walk.Stop();
    walk = Start(PlayVom());
}

void MainNewSceneController::ShowPage() {
    for (int i = 0; i < int(texts.size()); ++i) {
        bool isShown = i == pageIndex;
        texts[size_t(i)]->fontSize = isShown ? manner.titleSize : manner.otherTitleSize;
        if (manner.colorsTitles) texts[size_t(i)]->color = isShown ? kWhite : kOtherTitle;
    }
    for (int i = 0; i < int(bottomBtns.size()); ++i) bottomBtns[size_t(i)]->SetActive(i == pageIndex);
    // The point sits under the current title, so texts needs an entry for each page.
    if (progressPoint) progressPoint->SetLocalPosition({texts[size_t(pageIndex)]->object->LocalPosition().x, 0, 0});
    toLeft->SetActive(pageIndex > 0);
    toRight->SetActive(pageIndex < int(isLandAnims.size()) - 1);
}

// ---------- Vom and the islands

Task<> MainNewSceneController::PlayVom() {
    ShowPage();
    TweenUtil::MoveTo(vomAnim->object, nullptr, manner.away, manner.awaySeconds, 0, {}, Ease::Linear);
    isLandAnims[size_t(pageIndex)]->Play("1", 0);
    vomAnim->Play("1", 0);
    // Shorter than the flight, which takes 0.8 or 1.2 seconds: Arrive puts Vom at the left before
    // the flight's time is over.
    co_await Seconds(0.5);
    co_await Arrive();
    // Counts the seconds until the next hint from the arrival, not from the tap.
    timer = 0;
    isScrolling = false;
    AudioHelper::PlayAudio(audioDub, kCoursePages[pageIndex].voice);
    co_await WakeIsland();
}

Task<> MainNewSceneController::StartMove() {
    co_await Arrive();
    co_await WakeIsland();
}

Task<> MainNewSceneController::Arrive() {
    vomAnim->object->SetPosition({-10, -1, 0});
    TweenUtil::MoveTo(vomAnim->object, nullptr, manner.place, manner.comeSeconds, 0, {}, Ease::Linear);
    for (auto& step : manner.arrival) {
        vomAnim->Play(step.animation, step.times);
        // In the literacy hub this is 0.8 + 0.3 = 1.1 seconds. In the maths hub "4" and "2" have 0
        // seconds and last as long as their animations. Then "3" repeats until the next walk.
        co_await Seconds(step.seconds > 0 ? step.seconds : vomAnim->Duration());
    }
    vomAnim->Play("3", 0);
}

Task<> MainNewSceneController::WakeIsland() {
    auto island = isLandAnims[size_t(pageIndex)];
    // This island repeats "2". The others play it once and then repeat "3".
    if (pageIndex == kPinyinPage) co_return island->Play("2", 0);
    island->Play("2", 1);
    co_await Seconds(island->Duration());
    island->Play("3", 0);
}

// ---------- The hint

void MainNewSceneController::OnFrame() {
    timer += Time::Delta();
    if (timer > kSecondsUntilHint) {
        // Set back even if a panel or popup prevents the hint, so the next try comes ten seconds
        // later and not in the next frame.
        timer = 0;
        hint.Stop();
        if (!panel && !GameManager::Instance()->HavePopupCanvas()) hint = Start(PlayFingerAndAudio(0));
    }
    // EndHint sets the timer to 0 at each accepted tap, so this frees the buttons after tapRest
    // seconds, even if the tap led nowhere.
    if (timer > manner.tapRest) isClick = false;
}

Task<> MainNewSceneController::PlayFingerAndAudio(float waits) {
    if (waits > 0) co_await Seconds(waits);
    finger->object->SetActive(true);
    finger->Play("1");
    AudioHelper::PlayAudio(audioDubVom, "Main/new_hi");
    co_await Seconds(finger->Duration());
    finger->Play("2", manner.fingerTaps);
    // With 0 taps the finger would point for ever, so three seconds end it. The maths hub waits
    // for its three taps instead.
    co_await Seconds(manner.fingerTaps > 0 ? finger->TotalDuration() : 3);
    finger->object->SetActive(false);
    timer = 0;
}

// Called before any tap on a button is carried out, on a page change and when a panel opens.
// Stopping the coroutine skips its last lines, so the finger has to be hidden here. It also ends
// the first visit's mask and lets the strip be dragged again.
void MainNewSceneController::EndHint() {
    hint.Stop();
    timer = 0;
    finger->object->SetActive(false);
    audioDubVom->Stop();
    mask->SetActive(false);
    vomAnim->sortingOrder = 0;
    SetDraggable(true);
}

// ---------- Taps

void MainNewSceneController::OnClickBtn(const std::string& tag) {
    if (isClick) return;
    EndHint();
    // Set after EndHint, which has just put the timer to 0, so the rest is counted from this tap.
    isClick = true;
    AudioHelper::PlayAudio(audioDub, "Main/ui_click", WhileHere([this, tag] { HandleTap(tag); }));
}

void MainNewSceneController::HandleTap(const std::string& tag) {
    // After a failed Pinyin login, that course is still the current one.
    CommonMergeManager::SetApptype();
    auto* page = std::ranges::find(kCoursePages, tag, &CoursePage::tag);
    if (page != std::end(kCoursePages)) return EnterCourse(*page);
    if (tag == "left") return TurnPage(-1);
    if (tag == "right") return TurnPage(1);
    if (tag == "fish_tank") return EnterFishTank();
    if (tag == "setting") return OpenScene(ApplicationUtil::IsDeviceForPad() ? "SettingSceneCommonPad" : "SettingSceneCommon");
    // This line must stay ahead of the plain "kefu" below, which would otherwise open the service
    // without the gate.
    if (tag == "kefu" && manner.asksParentForService)
        return GameManager::Instance()->ShowParentalgate(&CommonMergeManager::ShowWebService);
    if (tag == "kefu") return CommonMergeManager::ShowWebService();
    if (tag == "activity" && manner.hasActivity) return CommonMergeManager::ShowActivityHtml();
    Log("hub: " + tag);
}

void MainNewSceneController::EnterCourse(const CoursePage& page) {
    // Asks for the home course, not the manner, because the Spell edition shares the maths manner
    // but opens its courses itself. Nothing is stored in this case, so the hub's next page stays
    // as it was.
    if (HomeCourse().type == AppType::Math && page.course != AppType::Math) return SpellGoOtherApp();
    auto mobile = CommonMembership::Instance().Mobile();
    // The subtraction works only for an element of kCoursePages itself, not for a copy. "siwei"
    // has index 3 and is stored as 4, which FirstPage turns back into 3.
    Preferences::SetInt(UserDefaultKey::MainNewScenePageIndex, int(&page - kCoursePages) + 1);  // the next hub opens at this page
    switch (page.course) {
        case AppType::Chinese:
            GameManager::DestoryInstance();
            currentAppType = AppType::Chinese;
            if (manner.literacyLogsIn) return ChineseMergeManager::OnChineseLogin(mobile);
            return PackageSceneHelper::LoadMainScene();
        case AppType::Spell:
            currentAppType = AppType::Spell;
            return SpellMergeManager::LoginSwitch(this, mobile);
        default: return GetOrAdd<CourseEntry>()->Enter(page.course);
    }
}

void MainNewSceneController::EnterFishTank() {
    // Noted while this scene is still the active one.
    PackageSceneHelper::hubOfFishTank = ActiveSceneName();
    GameManager::DestoryInstance();
    currentAppType = AppType::Chinese;
    auto fish = Make<FishModule>();
    // Captures a plain pointer: a shared one, stored in the module's own ActionPlay, would make
    // the module keep itself alive.
    fish->ActionPlay = [fish = fish.Get()] {
        ApplicationUtil::isFishScene = true;  // so that the way back leads here
        fish->Play();
    };
    fish->EnterLevel();
}

SceneObject* MainNewSceneController::OpenPanel(std::string_view path) {
    EndHint();  // a parent is reading now
    // While panel is set, OnFrame starts no hint.
    panel = Spawn(path, UserCanvas());
    ShrinkOnTablet(panel, 0.8f);
    return panel;
}

void MainNewSceneController::ClickBinding() {
    if (!CommonMembership::Instance().Mobile().empty()) return;
    ApplicationUtil::mainSceneType = 5;
    // Once a phone is bound, RefreshUser swaps the login text for the crown and the rest of the
    // head.
    OpenPanel(kPhoneBindingPanel)->Need<PhoneBindingPanel>()->bindingSuccess = WhileHere([this] { RefreshUser(); });
}

// In the maths edition the other courses are in an app of their own.
void MainNewSceneController::SpellGoOtherApp() {
    if (!CommonMembership::Instance().Mobile().empty()) {
        panel = Spawn("Prefabs/Vip/SpellPhoneHint", UserCanvas());  // scales itself on tablets
        return AudioHelper::PlayAudio(audioDubVom, "Common/unlock");
    }
    auto* binding = OpenPanel("Prefabs/Vip/SpellBindngPhoneHint")->Need<PhoneBindingPanel>();
    binding->bindingSuccess = WhileHere([this] { RefreshUser(); });
    // Without binding a phone, the way back leads to the store page of the app that has the other
    // courses.
    binding->actionBack = [] { ApplicationUtil::GoAppStore("com.dru.app.chinese", AppConst::ChinesLoadUrl); };
    AudioHelper::PlayAudio(audioDubVom, "Common/unlock");
}
