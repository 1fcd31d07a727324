/*
 * Fills the child's corner of the map and then runs a chain of things that open by themselves.
 * Waking reads the account and the progress stores and keeps two counts; the start step and what
 * follows use them, so they must be read first. The start step offers a test. Once that offer is
 * closed, or at once if there is none, the trophies follow, and their callback may point at the
 * cabinet. The buttons open dialogs independently of this chain.
 */
#include "courses/literacy/map/main_user_ui.h"

#include "account/learned_today.h"
#include "account/main_dal.h"
#include "account/membership.h"
#include "account/panels.h"
#include "base/application_util.h"
#include "base/native_host.h"
#include "base/preference_keys.h"
#include "courses/literacy/map/main_ui.h"
#include "engine/io/preferences.h"
#include "engine/motion/tween.h"
#include "engine/scene/resources.h"
#include "engine/scene/template.h"
#include "progress/characters/chinese_skip_service.h"
#include "progress/exam_lists.h"
#include "progress/rewards/trophy_animation_controller.h"
#include "progress/stores/study_progress_service.h"
#include "shell/audio_helper.h"
#include "shell/game_manager.h"
#include "shell/open_scene.h"
#include "ui/fitting/canvas_fixed.h"

SC_CLASS(MapInvitation, Component, actionClose)
SC_CLASS(MainUserUi, Component, audioDub, textLoginStatus, headBottom, textTotal, learnedTodayTotal, horn, learnedToday, btnDraw,
         imgTrophy, imgTrain, InitUserInfo, ClickHead, ClickLearnToday, ClickBinding, ClickPinyin)

namespace {

// One limit for three things: the colour of today's number, the badge, and the steps at which a
// test is offered.
constexpr int kCharactersOfTest = 5;

int Stored(const char* key) { return Preferences::GetInt(key); }

// Dialogs of courses that are still in development don't exist yet.
SceneObject* SpawnIfExists(const std::string& path, const char* canvas) {
    // Returns null if there is no such template, so callers must check the result before they use
    // the dialog.
    auto original = Load<Template>(path);
    return original ? original->Spawn(Find(canvas)) : nullptr;
}

}  // namespace

void MainUserUi::OnWake() {
    InitUserInfo();
    horn->SetActive(false);
    if (ApplicationUtil::hornCount <= 1) Start(GetAnnouncement());
    GetlearnTotalCount();
    CallHost("StopLoginBgm");
}

void MainUserUi::InitUserInfo() {
    auto& user = Membership::Instance();
    textLoginStatus->SetActive(user.Mobile().empty());
    headBottom->SetActive(!user.Mobile().empty());
}

// OnWake has already hidden the horn, so a failed request can simply return. A count of 9 with
// some content shows it; a count of 10 or an empty content keeps it hidden.
Task<> MainUserUi::GetAnnouncement() {
    constexpr int kMostSeen = 9;
    auto reply = co_await MainDal::GetAnnouncement();
    if (reply.Code != 0) {
        Log("获取公告失败：" + reply.ErrMsg);
        co_return;
    }
    ApplicationUtil::hornData = reply.Data.content;
    ApplicationUtil::hornServiceCount = reply.Data.count;
    horn->SetActive(reply.Data.count <= kMostSeen && !reply.Data.content.empty());
}

void MainUserUi::GetlearnTotalCount() {
    auto& progress = StudyProgressService::getInstance();
    int learned = progress.GetListNoExamOrNoSkip();
    // Skipped characters count towards the total: 30 learned and 12 skipped show 42. The guide
    // flag below looks at the learned ones alone, so skipping by itself doesn't set it.
    textTotal->text = std::to_string(learned + int(ChineseSkipService::getInstance().GetListForInt().size()));
    if (learned > 0) Preferences::SetInt(UserDefaultKey::IsShowGuide, 1);

    dayCompleteNum = LearnedToday();
    const char* color = dayCompleteNum < kCharactersOfTest ? "3561C4" : "D43A3A";
    learnedTodayTotal->text = ApplicationUtil::SetTextColor(color, std::to_string(dayCompleteNum));

    // This count is kept for ShowTrophy and PointAtCabinet, which run later in the chain.
    studyProgressCount = int(progress.GetListNoExam().size());
    if (studyProgressCount == 1 && Stored(UserDefaultKey::OneLevelOver) == 0 && Stored(UserDefaultKey::FirstShowLevel) != 1)
        SpawnIfExists("Prefabs/Main/MainFirstWordOver", "CanvasMask");
}

void MainUserUi::OnStart() {
    ShowTodayBadge();
    ShowExamHintDialog();
}

void MainUserUi::ShowTodayBadge() {
    constexpr int kMany = 10;
    if (dayCompleteNum < kCharactersOfTest) return;
    // 5 today plays "2", 6 to 9 play "3", 10 plays "4" and 11 or more play "5".
    learnedToday->Play(dayCompleteNum > kMany ? "5" : dayCompleteNum == kMany ? "4" : dayCompleteNum > kCharactersOfTest ? "3" : "2");
}

// ---------- What opens by itself

// Invites the child to a test after every fifth new character: once for each five, and only if the game exists.
void MainUserUi::ShowExamHintDialog() {
    // With 12 learned, `fives` is 2, so the dialog opens only if the stored number is below 2.
    // Storing 2 then keeps it closed until 15 are learned.
    int learned = Stored(UserDefaultKey::LearnTotalTemp), fives = learned / kCharactersOfTest;
    auto* dialog = SceneExists("ExamGameScene") && learned >= kCharactersOfTest && Stored(UserDefaultKey::LearnExamTemp) < fives
                       ? SpawnIfExists("Prefabs/MainFirstSkip/ExamHintDialog", "CanvasTop")
                       : nullptr;
    // Without a dialog nothing would call `actionClose`, so the chain has to go on from here.
    if (!dialog) return ShowTrophy();
    Shake(imgTrain);
    Preferences::SetInt(UserDefaultKey::LearnExamTemp, fives);
    dialog->Need<MapInvitation>()->actionClose = WhileHere([this] { ShowTrophy(); });
    // Runs on the game manager instead of this component, so the report isn't bound to the map
    // screen.
    GameManager::Instance()->Start(SendExamProgress(learned));
}

Task<> MainUserUi::SendExamProgress(int learned) {
    auto reply = co_await ExamDal::SetExamProgress(learned, learned / kCharactersOfTest);
    Log(reply.Code == 0 ? "SetExamProgress 更新进度成功" : "SetExamProgress 更新进度失败");
}

// The callback is set before ContinueLogin starts the award, so that it is in place whenever the
// award ends. The finger is requested right away and doesn't wait for the medals.
void MainUserUi::ShowTrophy() {
    auto* award = Spawn("Prefabs/Trophy/Trophy")->Need<TrophyAnimationController>();
    award->callback = WhileHere([this] { PointAtCabinet(); });
    award->ContinueLogin(studyProgressCount);
    if (Ref<MainUi> map = FindComponent<MainUi>()) map->ShowLevelMaskFinger();
}

// After the first medal, the cabinet where it hangs is pointed out.
void MainUserUi::PointAtCabinet() {
    constexpr int kFirstMedal = 2;
    constexpr double kShakesOn = 5;
    if (studyProgressCount != kFirstMedal) return;
    auto shaking = Shake(imgTrophy);
    // The picture shakes while the hint is spoken and for 5 more seconds, then the copied handle
    // stops it.
    AudioHelper::PlayAudio(audioDub, "Main/new/trophy_hint1", WhileHere([this, shaking] { After(kShakesOn, [shaking]() mutable { shaking.Stop(); }); }));
}

// A swing takes 0.8 of the 1.2 seconds, so each one ends before the next begins. The picture is
// checked every time because it may be gone by then.
TaskHandle MainUserUi::Shake(Ref<SceneObject> picture) {
    return Every(1.2, [picture] {
        if (picture) Tween::PunchRotation(picture, {0, 0, 14}, 0.8f);
    });
}

// ---------- Buttons

void MainUserUi::OpenDialog(const std::string& name) {
    // The guide comes from GetlearnTotalCount; the suffix is part of the name of a spawned copy.
    if (auto* guide = Find("MainFirstWordOver(Clone)")) Destroy(guide);  // the child has followed it
    auto* dialog = SpawnIfExists("Prefabs/MainFirstSkip/" + name, "CanvasTop");
    if (!dialog) return OpenScene(name);  // shows that it's coming soon
    ShrinkOnTablet(dialog, 0.8f);
}
void MainUserUi::ClickHead() { OpenDialog("TotalLiteracyDialog"); }
void MainUserUi::ClickLearnToday() { OpenDialog("LearnTodayDialog"); }

void MainUserUi::ClickBinding() {
    ApplicationUtil::mainSceneType = 5;
    auto* panel = Spawn(kPhoneBindingPanel, Find("CanvasTop"));
    // A successful binding runs InitUserInfo again, which swaps the two account displays without
    // reloading the map.
    panel->Need<PhoneBindingPanel>()->bindingSuccess = WhileHere([this] { InitUserInfo(); });
    ShrinkOnTablet(panel, 0.8f);
}

// The book on the draw button wakes up now and then.
void MainUserUi::OnFrame() {
    // State "2" is the awake one. The timer starts again at each change, so the book sleeps for 10
    // seconds and is awake for 6.
    constexpr float kAsleep = 10, kAwake = 6;
    countTimeDraw += Time::Delta();
    bool isAwake = btnDraw->IsInState("2");
    if (countTimeDraw <= (isAwake ? kAwake : kAsleep)) return;
    btnDraw->Play(isAwake ? "1" : "2");
    countTimeDraw = 0;
}
