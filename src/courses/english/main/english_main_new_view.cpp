/*
 * Builds the strip of lesson pages, opens it at the page that fits the child's progress, and leads
 * from there to the parts of a lesson and to other scenes. `OnStart` makes the cards first,
 * because `SetLessonProgress` and the guides index into `itemViews`. A page change, by an arrow or
 * reported by the strip, ends in `ShowPage`, which keeps page number, background and arrows in
 * step. A tap on a card goes through the checks of `ClickPart` before `OpenPart` hands over to a
 * controller. `EnglishAppConst::CurPageIndex` and `lastTurn` outlive the view and carry the page
 * to the next visit.
 */
#include "courses/english/main/english_main_new_view.h"

#include "account/membership.h"
#include "account/panels.h"
#include "base/app_const.h"
#include "base/application_util.h"
#include "base/data_converter.h"
#include "base/message_keys.h"
#include "base/preference_keys.h"
#include "courses/books/english/english_draw_controller.h"
#include "courses/english/main/english_lessons.h"
#include "courses/english/talk/nature_talk_list.h"
#include "courses/english/report/study_progress_controller.h"
#include "courses/english/tests/assessment_scene_helper.h"
#include "courses/english/tests/english_test_controller.h"
#include "courses/fish/fish_module.h"
#include "engine/io/preferences.h"
#include "progress/limits/study_limiter.h"
#include "progress/rewards/gold_service.h"
#include "progress/rewards/level_gold_service.h"
#include "shell/audio_helper.h"
#include "shell/game_manager.h"
#include "shell/open_scene.h"
#include "shell/package_scene_helper.h"
#include "ui/fitting/canvas_fixed.h"
#include "ui/messenger.h"
#include "ui/pages/side_by_side.h"

SC_CLASS(EnglishMainNewView, Component, scrollView, content, itemPrefabs, bgController, lessonController, audioDub, tap, drtHome, btnLeft, btnRight,
         TextName, TextCoin, textLoginStatus, headBottom, ClickPart, onClickBtnToScene, ClickBinding, EnglishMainBack, Turn)

namespace {

constexpr const char* kClick = "English/Main/ui_click";
constexpr int kCallsOfGuide = 2;
constexpr float kLongestHold = 5;

// No lesson has the number 0, so the first visit counts as a new turn in `SetLessonProgress`.
int lastTurn = 0;  // the child's next lesson when this screen was last open

std::string Today() { return DataConverter::TimeStampToString(Time::Wall(), "M:d"); }

}  // namespace

// ---------- Opening

void EnglishMainNewView::OnWake() { currentAppType = AppType::English; }

void EnglishMainNewView::OnStart() {
    GameManager::Instance()->HideBtnBack();
    EnglishAppConst::TapHereTime = kCallsOfGuide;
    LevelGoldService::getInstance().CheckReward();
    GoldService::getInstance().UpdateToClound();
    TextName->text = EnglishMembership::Instance().EnNickName();
    TextCoin->text = std::to_string(Membership::Instance().Gold());
    Messenger::AddListener(MsgConst::UpdateGold, this, [this](int goldNum) { TextCoin->text = std::to_string(goldNum); });
    MakeCards();
    SetLessonProgress();
    InitUserInfo();
    Start(ShowHomeDrt());
}

// Lessons count from 1, but pages and `itemViews` from 0: lesson 3 is the card at index 2.
void EnglishMainNewView::MakeCards() {
    for (int lesson = 1; lesson <= int(std::size(kEnglishLessons)); ++lesson) {
        auto* card = itemPrefabs->Spawn(content)->Need<EnglishLessonItemView>();
        card->object->name = "lesson" + std::to_string(lesson);
        card->Init(lesson);
        card->clicked = [this](int part, int tapped) { ClickPart(part, tapped); };
        itemViews.push_back(card);
    }
    content->Need<SideBySide>()->Arrange();
    constexpr float kWidthOfCard = 1040;  // with some air beside it
    // Cards shrink only when the strip is narrower than one card: at a width of 780 the scale is
    // 0.75, at 1300 it stays 1.
    float scale = std::min(1.0f, scrollView->object->Size().x / kWidthOfCard);
    for (auto& card : itemViews) card->object->Find("Card")->SetLocalScale(scale);
    scrollView->Init();
    scrollView->SetPagechangeListener([this](int page) { ShowPage(page); });
}

// Also hides the guiding finger, which points at a part of the first page and would be left
// pointing at nothing after a turn.
void EnglishMainNewView::ShowPage(int page) {
    pageIndex = page;
    tap->SetActive(false);
    bgController->ShowBGbyIndex(page);
    btnLeft->SetActive(page > 0);
    btnRight->SetActive(page + 1 < int(itemViews.size()));
}

void EnglishMainNewView::Turn(int pages) {
    // The ends of the strip hold: from page 0 a step of -1 stays at 0, and with twenty cards a
    // step of 1 from page 19 stays at 19.
    int page = std::clamp(pageIndex + pages, 0, int(itemViews.size()) - 1);
    AudioHelper::PlayAudio(audioDub, "English/Main/drag");
    scrollView->scrollToPage(page);
    ShowPage(page);
}

// Coming back from a lesson, the child finds the page it left, unless there is something new to do.
void EnglishMainNewView::SetLessonProgress() {
    auto turn = NextEnglishTurn();
    itemViews[size_t(turn.lesson - 1)]->SetCurLesson(turn.part);
    // The kept page wins unless the next lesson has changed or no page is kept yet. If lesson 5 is
    // next and the child opened a part of lesson 2, the strip comes back at index 1; once lesson 6
    // is next, it opens at index 5.
    if (lastTurn != turn.lesson || EnglishAppConst::CurPageIndex < 0) EnglishAppConst::CurPageIndex = turn.lesson - 1;
    lastTurn = turn.lesson;
    scrollView->SetCurrentPage(EnglishAppConst::CurPageIndex);
    ShowPage(EnglishAppConst::CurPageIndex);

    bool isNew = turn.lesson == 1 && turn.part == 0;
    if (isNew && Preferences::GetInt(EnglishUserDefaultKey::IsShowGuide) == 0) Start(ShowGuideFirst());
    if (EnglishStudyProgressService::getInstance().CompleteGame(1) && Preferences::GetInt(EnglishUserDefaultKey::IsShowGuide2) == 0) Start(ShowGuideTwo());
}

// Runs at the start and again after a successful binding. An empty mobile number counts as not
// bound.
void EnglishMainNewView::InitUserInfo() {
    bool isBound = !EnglishMembership::Instance().Mobile().empty();
    textLoginStatus->SetActive(!isBound);
    headBottom->SetActive(isBound);
}

// ---------- A part of a lesson

// Shows why not in writing, and also says it, for children who can't read.
bool EnglishMainNewView::Refuse(const std::string& message, const char* voice) {
    GameManager::Instance()->ShowMsg(message);
    AudioHelper::PlayAudio(audioDub, voice);
    // The result is there for `CheckPermissions`, which can so explain and refuse in one return.
    return false;
}

bool EnglishMainNewView::CheckPermissions(int levelId) {
    auto& progress = EnglishStudyProgressService::getInstance();
    // While the studying level is 3, lesson 4 is refused, and lessons 1 to 3 go on to the daily
    // limit.
    if (progress.StudyingLevel() < levelId) return Refuse("要先完成上一关，才能继续学习后面的内容", "level/level_previous");
    // The limit needs both a preference other than 0 and a completion counted by `IsCompleteOnce`.
    // Even then, lessons that are already complete stay open for another round.
    bool isLimited = Preferences::GetInt(EnglishUserDefaultKey::LevelLimit) != 0 && EnglishStudyTimeService::getInstance().IsCompleteOnce();
    if (isLimited && !progress.CompleteGame(levelId)) return Refuse("一天只能学习一个关卡，明天再来玩吧", "level/level_daycomplete");
    return true;
}

void EnglishMainNewView::ClickPart(int part, int lesson) {
    AudioHelper::PlayAudio(audioDub, kClick);
    tap->SetActive(false);
    // A tap on a part gives the strip back to the child even if a guide was holding it, and even
    // if the part is then refused.
    SetDragging(true);
    if (!CheckPermissions(lesson)) return;
    // Part 0 is the lesson itself and needs nothing more. Part 1 needs the finished game in every
    // lesson, the later parts only from lesson 2 on, so those of lesson 1 open without it.
    bool needsLesson = part == 1 || (part > 1 && lesson > 1);
    if (needsLesson && !EnglishStudyProgressService::getInstance().CompleteGame(lesson)) {
        Refuse("需要完成趣味主题课第" + ApplicationUtil::GetChineseNum(lesson) + "课，才能解锁哦", "level/lesson_first");
        return;
    }
    // Kept only when a part really opens; a refused tap leaves the page for the next visit as it
    // was.
    EnglishAppConst::CurPageIndex = pageIndex;
    OpenPart(part, lesson);
}

void EnglishMainNewView::OpenPart(int part, int lesson) {
    if (part == 0) return lessonController->EnterLevel(lesson);
    if (part == 1) return Need<EnglishDrawController>()->EnterLevel(lesson);
    if (part == 2) return Need<EnglishTestController>()->EnterLevel(lesson);
    Need<EnglishNatureTalkController>()->EnterLevel(lesson);
}

// ---------- Guides

// The strip can't be dragged while the finger points at something on it, but for `kLongestHold` seconds at most.
void EnglishMainNewView::SetDragging(bool isOn) {
    scrollView->Need<ScrollView>()->horizontal = isOn;
    // The delayed call passes true and so starts no further timer.
    if (!isOn) After(kLongestHold, [this] { SetDragging(true); });
}

// Points at a part of the first lesson, unless the child has already turned the page.
void EnglishMainNewView::ShowTap(int part) {
    tap->SetPosition(itemViews[0]->parts[size_t(part)]->picture->object->Position());
    // A guide may run on after the strip is released, so the page is checked at each pointing.
    tap->SetActive(pageIndex == 0);
}

// The finger shows from second 3 to second 8, unless the page turns, while the strip is held for
// the first 5 seconds at most.
Task<> EnglishMainNewView::ShowGuideFirst() {
    SetDragging(false);
    co_await Seconds(3);
    ShowTap(0);
    // Marked as seen only when the finger has had its turn, whereas `ShowGuideTwo` marks itself
    // before its first wait.
    Preferences::SetInt(EnglishUserDefaultKey::IsShowGuide, 1);
    co_await Seconds(5);
    tap->SetActive(false);
}

// After the first lesson: shows the child the other parts.
Task<> EnglishMainNewView::ShowGuideTwo() {
    // `OnStart` sets this count before it calls `SetLessonProgress`, so the zero isn't
    // overwritten.
    EnglishAppConst::TapHereTime = 0;
    SetDragging(false);
    Preferences::SetInt(EnglishUserDefaultKey::IsShowGuide2, 1);
    co_await Seconds(3);
    // Waiting for the end of each recording keeps finger and voice together: part 2 is pointed at
    // only after the words about part 1.
    co_await AudioHelper::PlayAndWait(audioDub, "English/Main/finishFirst");
    ShowTap(1);
    co_await AudioHelper::PlayAndWait(audioDub, "English/Main/todraw");
    ShowTap(2);
    co_await AudioHelper::PlayAndWait(audioDub, "English/Main/totest");
    co_await Seconds(2);
    tap->SetActive(false);
}

Task<> EnglishMainNewView::ShowHomeDrt() {
    auto today = Today();
    if (Preferences::GetText(EnglishUserDefaultKey::CurDate) == today) co_return;
    // Stored before the wait, so that opening the screen again on the same day doesn't start a
    // second greeting.
    Preferences::SetText(EnglishUserDefaultKey::CurDate, today);
    co_await Seconds(25);
    drtHome->SetActive(true);
    AudioHelper::PlayAudio(audioDub, "English/Main/tohome");
    co_await Seconds(5);
    drtHome->SetActive(false);
}

// ---------- Elsewhere

void EnglishMainNewView::onClickBtnToScene(const std::string& type) {
    // `type` is captured by value, since the caller's string may be gone when the callback runs.
    AudioHelper::PlayAudio(audioDub, kClick, WhileHere([this, type] { Go(type); }));
}

void EnglishMainNewView::Go(const std::string& type) {
    // Both flags are written on each call, before a scene opens, so nothing remains from an
    // earlier choice.
    AssessmentSceneHelper::IsStudyForList = false;  // the list of tests leads back here,
    StudyProgressController::isFromMainScene = type == "btn_achievement";  // and so does the report
    static constexpr std::pair<std::string_view, const char*> kScenes[] = {
        {"dg_children_song", "SongListScene"},        {"dg_picture_book", "EnglishBookListScene"},
        {"dg_magic_card", "EnglishPaintListScene"},   {"dg_spelling", "EnglishNatureTalkListScene"},
        {"btn_evaluating", "EnglishAssessmentListScene"}, {"btn_achievement", "StudyProgressScene"},
        {"btn_invite_courtesy", "ActivityListScene"}, {"btn_mor_applications", "AppListScene"},
    };
    for (auto& [tag, scene] : kScenes)
        if (type == tag) return OpenScene(scene);
    // These tags are not in the table because they need more than a scene name: the fish tank has
    // a module of its own, and the settings open behind the parental gate. An unknown tag opens
    // nothing.
    if (type == "home_fishtank" || type == "image_fish") OpenFishTank();
    if (type == "btn_set_up") GameManager::Instance()->ShowParentalgate([] { OpenScene("EnglishSettingScene"); });
}

void EnglishMainNewView::OpenFishTank() {
    Preferences::SetInt(EnglishUserDefaultKey::IsFirstShowFish, 1);
    PackageSceneHelper::hubOfFishTank = ActiveSceneName();
    auto fish = Make<FishModule>();
    fish->ActionPlay = [fish = fish.Get()] {
        ApplicationUtil::isFishScene = true;  // the way back leads here
        fish->Play();
    };
    fish->EnterLevel();
}

void EnglishMainNewView::ClickBinding() {
    // The strip's `horizontal` doubles as the sign that a guide is holding the screen; until it is
    // on again, the tap is ignored. So is a tap when a number is already bound.
    if (!CommonMembership::Instance().Mobile().empty() || !scrollView->Need<ScrollView>()->horizontal) return;
    ApplicationUtil::mainSceneType = 5;
    auto* panel = Spawn(kPhoneBindingPanel, Find("CanvasBack"));
    panel->Need<PhoneBindingPanel>()->bindingSuccess = WhileHere([this] { InitUserInfo(); });
    ShrinkOnTablet(panel, 0.8f);
}

void EnglishMainNewView::EnglishMainBack() {
    EnglishStudyTimeService::getInstance().PausePlay();
    PackageSceneHelper::LoadScene("MainNewScene");
}
