/*
 * Fills the home screen with the child's account and progress and leads to the lists, the settings
 * and the parents' guide. UpdateUserInfo is the centre of the display: it runs at the start and
 * again when a phone number has been bound, and calls UpdateStudyProgress and ShowLoginType.
 * Preferences carry what must outlast the screen, such as the day of the last greeting and the
 * news marks, which Open clears and IndicateBehaviour turns into a swinging button. Music and
 * levels belong to MainLevelUI, which is looked up when needed and may be absent.
 */
#include "courses/pinyin/main_ui.h"

#include "account/login_step.h"
#include "account/login_supplies.h"
#include "account/membership.h"
#include "account/panels.h"
#include "account/user_service.h"
#include "base/app_const.h"
#include "base/native_host.h"
#include "base/preference_keys.h"
#include "courses/pinyin/guide_ui.h"
#include "courses/pinyin/main_level_ui.h"
#include "engine/gfx/camera.h"
#include "engine/input/input.h"
#include "engine/input/pointer.h"
#include "engine/io/preferences.h"
#include "engine/scene/resources.h"
#include "engine/scene/template.h"
#include "engine/ui/canvas.h"
#include "engine/motion/tween.h"
#include "net/api.h"
#include "progress/limits/study_limiter.h"
#include "progress/stores/progress_service.h"
#include "shell/game_manager_spell.h"
#include "shell/spell_scenes.h"
#include "shell/version_check.h"
#include "ui/fitting/canvas_fixed.h"

SC_CLASS(MainUIPinYin, Component, audioSourceEffect, btnSpell, btnLogin, loginType, categoryMenuObj, txtLesson, imgSkilled, imgUserPortrait,
         UpdateUserInfo, UpdateStudyProgress, ShowLoginType, StopMainBgAudio, WebServiceCloseCallback, Open, OnClickSpell, onClickCup, onClickSetting,
         OnClickParentGuide, OnClickMap, OnBackClick, bindMobile)
SC_DEFAULTS(MainUIPinYin, bindMobile, Action())
SC_CLASS(MainBehaviour, Component, audioSourceEffect)
SC_CLASS(IndicateBehaviour, Component)
SC_CLASS(SpellCanvas, Component)

namespace {

// The name serves twice: Open finds the entry by it, and IndicateBehaviour builds the button's
// object name from it, as in btnRead.
struct ListButton {
    const char *name, *scene;
    const char* news = nullptr;  // preference key; 1: the button swings when the screen opens
};
// The order counts: if several entries have news, IndicateBehaviour swings the first.
constexpr ListButton kLists[] = {
    {"Write", "WriteListScene"},
    {"Read", "ReadListScene", AppConstSpell::UserDefault_IndicateRead},
    {"Spell", "SpellListScene", AppConstSpell::UserDefault_IndicateSpell},
    {"Exam", "ExamListScene", AppConstSpell::UserDefault_IndicateExam},
    {"Dictionary", "DictionaryScene"},
    {"Activity", "ActivityListScene"},
    {"More", "AppListScene"},
};
constexpr int kSpellingFrom = 5;  // the level from which spelling is offered

MainLevelUI* Levels() { return FindComponent<MainLevelUI>(); }

}  // namespace

// ---------- Account and progress

void MainUIPinYin::OnWake() {
    object->Need("btnParentGuide")->SetActive(!Preferences::GetText(UserDefaultKeySpell::ParentGuideUrl).empty());
}

void MainUIPinYin::OnStart() {
    Start(ServerSettings::get(CourseOf(AppType::Spell)));
    Start(CheckVersion(CourseOf(AppType::Spell)));
    UpdateUserInfo();
    StatActiveUser();
    Greet();
}

void MainUIPinYin::UpdateUserInfo() {
    auto& session = MembershipPinYin::Instance();
    if (!session.IsLogin) return;
    // Comes before the check for user data, so progress is shown even while those are missing.
    UpdateStudyProgress();
    if (!session.CurLoginUser) return;
    // A guest who has added a phone number is no stranger: the portrait is shown, and the login
    // button hidden.
    bool isStranger = session.CurLoginUser->IsGuestUser && session.CurLoginUser->Mobile.empty();
    imgUserPortrait->object->Ancestor(2)->SetActive(!isStranger);
    btnLogin->SetActive(isStranger);
    imgUserPortrait->Need<ChildPortrait>()->Show();
    ShowLoginType();
}

void MainUIPinYin::UpdateStudyProgress() {
    auto& progress = ProgressService::getInstance();
    int level = progress.StudyingLevel();
    txtLesson->text = "第" + ApplicationUtilSpell::GetChineseNum(level) + "课";
    imgSkilled->fillAmount = progress.GetTotalProgress();
    btnSpell->SetActive(level >= kSpellingFrom);
}

void MainUIPinYin::ShowLoginType() {
    auto picture = UserServicePinYin::Instance().GetLoginTypeImage();
    loginType->SetActive(!picture.empty());
    if (!picture.empty()) loginType->Need<Image>()->sprite = Load<Sprite>(picture);
}

// Greets the child once after each login, unless a guide is speaking.
void MainUIPinYin::Greet() {
    if (Preferences::GetInt(AppConstSpell::UserDefault_FirstLoginInDay) != 1) return;
    // Cleared before the guide is checked, so a greeting that gives way to a guide isn't made up
    // for later.
    Preferences::SetInt(AppConstSpell::UserDefault_FirstLoginInDay, 0);
    if (GuideUI::Speaks()) return;
    // Has to be read before today is stored below, or each greeting would be the one for a
    // repeated visit.
    bool wasHere = Preferences::GetInt(AppConstSpell::UserDefault_ShowFirstTipsDay) == DayOfYear();
    audioSourceEffect->Play(Load<AudioClip>(wasHere ? "Audios/main/main_manyopen" : "Audios/main/main_firstopen"));
    Preferences::SetInt(AppConstSpell::UserDefault_ShowFirstTipsDay, DayOfYear());
}

void MainUIPinYin::StatActiveUser() {
    if (Preferences::GetInt(AppConstSpell::UserDefault_StatActiveUserDay) == DayOfYear()) return;
    // Stored before the request goes out, and its outcome is ignored, so a failed request isn't
    // repeated on the same day.
    Preferences::SetInt(AppConstSpell::UserDefault_StatActiveUserDay, DayOfYear());
    HttpFields query{{"user_id", MembershipPinYin::Instance().UserId()}, {"channel_id", std::to_string(AppConstSpell::channel_id_Android)},
                     {"platform", "android"}, {"device", ApplicationUtilSpell::GetDevice()}};
    RunInBackground(Ignore(Api(CourseOf(AppType::Spell)).Get("v1/stats/active-user", query)));
}

// ---------- Buttons

void MainUIPinYin::Open(const std::string& list) {
    auto* button = std::ranges::find(kLists, list, &ListButton::name);
    if (button == std::end(kLists)) return LogError("no such list: " + list);
    if (button->news) Preferences::SetInt(button->news, 0);
    LoadSpellScene(button->scene, true);
}

void MainUIPinYin::onClickCup(bool isCup) {
    // The cups open at once; the full settings wait behind the parental gate.
    if (isCup) return ShowSettingUI(true);
    GameManagerSpell::Instance()->ShowParentalgate(WhileHere([this] { ShowSettingUI(false); }));
}
void MainUIPinYin::onClickSetting(bool playAudio) {
    if (playAudio) audioSourceEffect->Play(Load<AudioClip>("Audios/main/main_setting"));
    onClickCup(false);
}
void MainUIPinYin::ShowSettingUI(bool onlyCups) {
    auto* panel = Spawn(ApplicationUtilSpell::IsPad() ? "Prefabs/Pad/Main/SettingUIPad" : "Prefabs/Main/SettingUI", Find("CanvasPopup"));
    if (onlyCups) Send(panel, "ShowOnlyCups");  // because children can open it too
}

void MainUIPinYin::OnClickParentGuide() { CallHost("Fingerpost", {Preferences::GetText(UserDefaultKeySpell::ParentGuideUrl)}); }

void MainUIPinYin::OnClickMap() {
    constexpr float kWay = 600, kSeconds = 0.35f;  // far enough to be out of sight
    if (Tween::RunningOn(categoryMenuObj).IsRunning()) return;  // otherwise the menu would stop in the wrong place
    // The move is relative: 600 to the left hides the menu, 600 to the right brings it back to
    // where it was, so both ways need the same distance.
    Tween::MoveAdd(categoryMenuObj, {isShow ? -kWay : kWay, 0, 0}, kSeconds);
    isShow = !isShow;
}

void MainUIPinYin::OnBackClick() { GameManagerSpell::Instance()->GoBack(false); }

void MainUIPinYin::StopMainBgAudio(bool isStop) {
    auto* levels = Levels();
    if (!levels) return;
    // Music resumes through PlayBgAudio, which checks the setting, so it stays silent if the
    // parents have switched it off.
    if (isStop) levels->StopBgAudio();
    else levels->PlayBgAudio();
}

// ---------- A parent adds the phone number

void MainUIPinYin::bindMobile(Action bound) {
    auto* panel = Spawn(kPhoneBindingPanel, Find("CanvasPopup"));
    ShrinkOnTablet(panel, 0.8f);
    panel->Need<PhoneBindingPanel>()->bindingSuccess = WhileHere([this, bound] {
        // The merge may still be going on when bound is called, so bound can't count on the merged
        // progress.
        Start(TakeOverProgress());
        if (bound) bound();
    });
}

Task<> MainUIPinYin::TakeOverProgress() {
    (void)co_await CourseProgress::Of(AppType::Spell).Merge();  // whatever can't be downloaded changes nothing
    // Both redraws read the progress service, so they wait for the merge; they run even if it
    // brought nothing new.
    UpdateUserInfo();
    if (auto* levels = Levels()) levels->refreshUI();
}

// ---------- Small animations

void SpellCanvas::OnWake() {
    if (!GameManagerSpell::Instance()) Spawn("GameManagerSpell")->name = "GameManagerSpell";  // happens if the scene was opened directly
    auto* canvas = Need<Canvas>();
    canvas->scaleMode = ScaleMode::Factor;
    canvas->scaleFactor = ApplicationUtilSpell::GetScaleFactor(true);
    canvas->Place();
}

void MainBehaviour::OnFrame() {
    if (!Input::PointerWentDown() || HitsUiOf(*Need<Canvas>(), Input::PointerPosition())) return;
    // The test above covers only this object's own canvas, so an open popup has to be asked for
    // separately.
    if (auto* host = GameManagerSpell::Instance(); host && host->HavePopupCanvas()) return;
    audioSourceEffect->Play();
    auto* ring = Spawn("Prefabs/dianji");
    ring->SetPosition(Camera::Main()->ScreenToWorld(Input::PointerPosition()));
    Destroy(ring, 0.5f);
}

void IndicateBehaviour::OnStart() {
    for (auto& list : kLists) {
        if (!list.news || Preferences::GetInt(list.news) != 1) continue;
        // Clearing the mark now limits the swinging to this visit. If Read and Exam both have
        // news, Read swings this time and Exam keeps its 1 for the next visit.
        Preferences::SetInt(list.news, 0);
        target = object->Need(std::string("PanelBottomButton/btn") + list.name);
        return;
    }
}

void IndicateBehaviour::OnFrame() {
    constexpr float kWidest = 20, kSpeed = 80;  // in degrees, and degrees per second
    if (!target) return;
    // Past 20 degrees on either side the direction turns back to the middle: at 21 addValue
    // becomes false, at -21 true. In between it keeps its value, so a swing from side to side
    // takes about 40 / 80 = 0.5 seconds.
    if (std::abs(rotationZ) > kWidest) addValue = rotationZ < 0;
    rotationZ += (addValue ? 1 : -1) * kSpeed * Time::Delta();
    target->SetLocalAngles({0, 0, rotationZ});
}
