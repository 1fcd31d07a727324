/*
 * Shows a book as sheets with a front and a back, and turns them by finger or by themselves. Lift
 * starts a turn, TweenUpdate bends the page to a point, and Flip or FallBack ends it; the state in
 * between lives in turn, which is empty at rest. At rest, currentPaper is the sheet whose front
 * lies on the right, with the back of the sheet before it on the left. Other components follow
 * along through Messenger broadcasts, and PlayerEnd leads to the closing screen and the coins.
 */
#include "courses/books/english/english_book_pro.h"

#include "courses/books/english/book_scene_helper.h"
#include "courses/books/english/page_fold.h"
#include "courses/cards/coins.h"
#include "engine/input/input.h"
#include "engine/io/preferences.h"
#include "engine/motion/tween.h"
#include "engine/scene/template.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphic.h"
#include "host/voice_recorder.h"
#include "hotfix/bundle_cache.h"
#include "progress/stores/english_study_progress_service.h"
#include "shell/audio_helper.h"
#include "shell/game_manager.h"
#include "ui/messenger.h"

SC_CLASS(EnglishBookPro, Component, BookPanel, LeftPageTransform, RightPageTransform, containerPage, ClippingPlane, lastPage, btnNext, btnPre, theEnd,
         tipsClick, audioDub, GetCurrentPaper, SetCurrentPaper, SheetCount, IsTurning, TurnByItself, RightPageClickEnter, LeftPageClickEnter,
         PageClickExit, ReleasePage, gotogenduClick, gotozaicibofangClick, PlayerEnd, OnFlip)

namespace {

constexpr float kFollowing = 10;       // speed of a corner that follows the finger: its distance times this, a second
constexpr float kTwitch = 10;          // a corner that moved less falls back
constexpr float kFall = 0.3f, kPauseOfFinger = 1;  // seconds

bool TurnsAutomatically() { return Preferences::GetInt("IsAutoClip") == 1; }

// The fold is calculated for forward turns only; backward ones are mirrored at the middle of the
// book, (-300, 20) becoming (300, 20). Applying it twice gives the point back.
Vec2 Mirrored(Vec2 point, FlipMode mode) { return mode == FlipMode::RightToLeft ? point : Vec2(-point.x, point.y); }

void Hide(SceneObject* page) {
    auto* group = page->GetOrAdd<CanvasGroup>();
    // The page stays active and is merely made transparent and deaf to taps.
    group->alpha = 0;
    group->interactable = group->blocksRays = false;
}
void Reveal(SceneObject* page) {
    auto* group = page->GetOrAdd<CanvasGroup>();
    group->alpha = 1;
    group->interactable = group->blocksRays = true;
}

}  // namespace

// ---------- Opening

void EnglishBookPro::OnStart() {
    for (auto& later : {theEnd, tipsClick, ClippingPlane}) later->SetActive(false);
    if (!TakePages()) return GameManager::Instance()->ShowMsg("未获取到场景资源信息", [] { BookSceneHelper::GoBack(); });
    ClippingPlane->SetSize({BookPanel->Size().x + Height(), 3 * Height()});
    UpdatePages();
    Messenger::AddListener("PlayerEnd", this, &EnglishBookPro::PlayerEnd);
    if (Preferences::GetInt("isTalkBook2") != 2) Start(ShowHint());
}

bool EnglishBookPro::TakePages() {
    auto pages = ResourcesUtil::Load<Template>("book" + std::to_string(BookSceneHelper::LevelId) + "/Prefabs/pages.prefab");
    if (!pages) return false;
    auto* container = pages->Spawn(containerPage);
    // The scene's own lastPage takes the place of the highest number. With 8 children, last is 7
    // and the sheets are 0/1, 2/3, 4/5 and 6/7, the 7 being lastPage. This needs an even number of
    // children: with an odd one, lastPage would be in no sheet.
    int last = container->ChildCount() - 1;
    lastPage->name = "Page" + std::to_string(last);
    auto page = [&](int number) { return number == last ? lastPage.Get() : container->Find("Page" + std::to_string(number)); };
    for (int i = 0; i < last; i += 2) {
        if (!page(i) || !page(i + 1)) {
            // Leaves no half-filled book behind when a page is missing.
            papers.clear();
            return false;
        }
        papers.push_back({page(i), page(i + 1)});
    }
    Preferences::SetInt("PaperLengthCount", (last - 1) / 2);
    return SheetCount() > 1;
}

// On the first visit a finger shows how a page is turned.
Task<> EnglishBookPro::ShowHint() {
    Preferences::SetInt("isTalkBook2", 2);
    co_await Seconds(4.8);
    tipsClick->SetActive(true);
    co_await Seconds(2.8);
    tipsClick->SetActive(false);
}

// ---------- Pages

void EnglishBookPro::SetCurrentPaper(int paper) {
    // The inner max keeps the upper bound from dropping below 0, since std::clamp requires ordered
    // bounds. With 6 sheets the range is 0 to 4.
    paper = std::clamp(paper, 0, std::max(0, SheetCount() - 2));
    if (currentPaper == paper) return;
    currentPaper = paper;
    UpdatePages();
}

void EnglishBookPro::Show(SceneObject* page, const SceneObject& place) const {
    page->SetPivot({0, 0});
    page->SetPosition(place.Position());
    page->SetAngles(place.Angles());
    Reveal(page);
}

// Pages of packs may have been drawn for a larger book.
float EnglishBookPro::ScaleOf(const SceneObject& page) const {
    Vec2 room = RightPageTransform->Size(), size = page.Size();
    // The smaller ratio lets the whole page fit: 2000 by 1500 in a room of 1000 by 900 gives 0.5.
    // A page without a size keeps scale 1 instead of dividing by zero.
    return size.x > 0 && size.y > 0 ? std::min(room.x / size.x, room.y / size.y) : 1;
}

// Puts every page in its place, except the one that is being turned.
void EnglishBookPro::UpdatePages() {
    for (auto& sheet : papers)
        for (auto& page : {sheet.front, sheet.back}) {
            page->SetParent(containerPage);
            page->SetLocalScale(ScaleOf(*page));
            Hide(page);
        }
    // During a turn, in either direction, the moving sheet is currentPaper - 1, so the left side
    // shows the one before it. With currentPaper 4, sheet 3 moves, the back of 2 lies on the left
    // and the front of 4 on the right.
    int left = currentPaper - (turn ? 2 : 1);
    if (left >= 0) Show(papers[size_t(left)].back, *LeftPageTransform);
    if (currentPaper < SheetCount()) Show(papers[size_t(currentPaper)].front, *RightPageTransform);
}

// ---------- Turning

bool EnglishBookPro::CanTurn(FlipMode mode) const {
    // One turn at a time. With 6 sheets, forward works up to paper 4 and back from paper 2, so
    // turning stays between 1 and 5.
    return !turn && (mode == FlipMode::RightToLeft ? currentPaper < SheetCount() - 1 : currentPaper > 1);
}

void EnglishBookPro::Lift(FlipMode mode, Vec2 point) {
    if (!CanTurn(mode)) return;
    bool isForward = mode == FlipMode::RightToLeft;
    // The sheet is picked before currentPaper changes. Forward counts up right here, because
    // UpdatePages must already lay out what appears beneath; backward counts down only in Flip.
    auto& sheet = papers[size_t(isForward ? currentPaper : currentPaper - 1)];
    turn = {mode, isForward ? sheet.front : sheet.back, isForward ? sheet.back : sheet.front, point};
    if (isForward) Messenger::Broadcast("currentPaper", std::to_string(++currentPaper));
    UpdatePages();
    // Has to follow UpdatePages, which hides all pages and returns them to containerPage.
    for (auto& side : {turn->lifted, turn->coming}) {
        side->SetParent(ClippingPlane);
        Reveal(side);
    }
    turn->coming->SetPivot({isForward ? 0.f : 1.f, 0});
    ClippingPlane->SetPivot({isForward ? 1.f : 0.f, 0.35f});
    ClippingPlane->SetActive(true);
    TweenUpdate(point);
    // Forward from paper 3, these go to sheets 4 and 3; backward from paper 3, to sheets 2 and 3.
    Tell("viewWillAppear", isForward ? currentPaper : currentPaper - 1);
    Tell("viewDidAppear", isForward ? currentPaper - 1 : currentPaper);
    AudioHelper::PlayAudio(audioDub, "EnglishBook/bookTurnPage");
}

void EnglishBookPro::TweenUpdate(Vec2 follow) {
    if (!turn) return;
    turn->follow = follow;
    // Point and results are mirrored for a backward turn, and the angles change sign with side.
    auto fold = FoldPage(Mirrored(follow, turn->mode), BookPanel->Size());
    turn->corner = Mirrored(fold.corner, turn->mode);
    bool isForward = turn->mode == FlipMode::RightToLeft;
    float side = isForward ? 1 : -1;
    auto place = [&](SceneObject* object, Vec2 point, float angle) {
        object->SetPosition(BookPanel->ToWorld(point));
        object->SetAngles({0, 0, angle * side});
    };
    // The clipping plane is the parent of both moving pages and carries them along, so it is
    // placed first and the pages are then set to their own positions.
    place(ClippingPlane, Mirrored(fold.foot, turn->mode), fold.lean);
    place(turn->coming, turn->corner, fold.turned);
    auto& rest = isForward ? RightPageTransform : LeftPageTransform;
    // The lifted page should appear to lie still while the plane moves over it, so it is put back
    // at its resting place on every update.
    turn->lifted->SetPosition(rest->Position());
    turn->lifted->SetAngles(rest->Angles());
}

void EnglishBookPro::SlideTo(Vec2 end, Action then) {
    // The two flags shut out a second release, and stop OnFrame from pulling the page towards the
    // finger during the slide.
    turn->isReleased = true;
    turn->isHeld = false;
    Vec2 start = turn->follow;
    Tween::Value(this, 0, 1, kFall, [this, start, end](float part) { TweenUpdate(Lerp(start, end, part)); }).Ease(Ease::QuadOut).Then(std::move(then));
}

void EnglishBookPro::ReleasePage() {
    if (!turn || turn->isReleased) return;
    constexpr float kAlmost = 0.98f;
    // Measured at the corner of the page, not at the finger: 6 units from home falls back, 30
    // completes the turn.
    bool isTwitch = Distance(turn->corner, Home(turn->mode)) < kTwitch;
    Vec2 there = Mirrored(Home(turn->mode), FlipMode::LeftToRight);
    if (isTwitch) SlideTo(Home(turn->mode) * kAlmost, [this] { FallBack(); });
    else SlideTo(there * kAlmost, [this] { Flip(); });
}

void EnglishBookPro::FallBack() {
    // Undoes the count from Lift. A backward turn hasn't counted yet.
    if (turn->mode == FlipMode::RightToLeft) --currentPaper;
    turn.reset();
    ClippingPlane->SetActive(false);
    UpdatePages();
}

void EnglishBookPro::Flip() {
    if (!turn) return;
    bool isForward = turn->mode == FlipMode::RightToLeft;
    // Emptied before UpdatePages, which would otherwise still leave out a moving sheet. The
    // direction is therefore read beforehand.
    turn.reset();
    // Remembers whether the latest turn went forward; the ending depends on it.
    isAutoEnd = isForward;
    if (!isForward) --currentPaper;
    Messenger::Broadcast("currentPaper", std::to_string(currentPaper));
    ClippingPlane->SetActive(false);
    UpdatePages();
    OnFlip();
    Tell("viewWillDisappear", currentPaper);
    // Forward from paper 3, the two messages go to sheets 4 and 3; backward from paper 3, to
    // sheets 2 and 3.
    Tell("viewDidDisappear", isForward ? currentPaper - 1 : currentPaper + 1);
    Messenger::Broadcast("refreshNextPreBtn");
}

void EnglishBookPro::TurnByItself(FlipMode mode, float seconds) {
    constexpr float kAlmost = 0.99f;
    float side = mode == FlipMode::RightToLeft ? 1 : -1;
    auto onArc = [this, side](float along) {
        // A parabola through the middle of the book: for a corner at (600, -400), along runs from
        // (600, -400) over (0, 0) to (-600, -400). A backward turn runs from left to right.
        Vec2 home = EndBottomRight();
        return Vec2(side * along * home.x, home.y * along * along);
    };
    // Lift checks this too, but would merely return; the tween would then still run and take over
    // a turn already in progress.
    if (!CanTurn(mode)) return;
    Lift(mode, onArc(kAlmost));
    Tween::Value(this, 1, -1, seconds, [this, onArc](float along) { TweenUpdate(onArc(along)); }).Ease(Ease::Linear).Then([this] { Flip(); });
}

void EnglishBookPro::Tell(const char* what, int sheet) const {
    // A sheet is addressed by the name of its front page: sheet 3 gets "Page6viewWillAppear", with
    // "Page6" as the argument.
    auto& page = papers[size_t(sheet)].front->name;
    Messenger::Broadcast(page + what, page, MessengerMode::DONT_REQUIRE_LISTENER);
}

// ---------- The finger

Vec2 EnglishBookPro::Pointer() const { return BookPanel->ToLocal(ToPixels(*BookPanel).Inverse().Apply(Input::PointerPosition())); }

void EnglishBookPro::TakeCorner(FlipMode mode) {
    // CanTurn is checked before Lift so that turn is certain to be set when isHeld is marked
    // below. isTurnPage keeps a new grab from following within a second.
    if (isTurnPage || TurnsAutomatically() || !CanTurn(mode)) return;
    isTurnPage = true;
    After(kPauseOfFinger, [this] { isTurnPage = false; });
    Lift(mode, Pointer());
    turn->isHeld = true;
}

void EnglishBookPro::PageClickExit() {
    // Pages that turn by themselves or are already sliding aren't held, so a finger leaving the
    // corner doesn't disturb them.
    if (turn && turn->isHeld) ReleasePage();
}

void EnglishBookPro::OnFrame() {
    // At 0.02 seconds a frame, the page covers a fifth of the remaining distance. The cap at 1
    // keeps a slow frame from carrying it past the finger.
    if (turn && turn->isHeld) TweenUpdate(Lerp(turn->follow, Pointer(), std::min(1.f, Time::Delta() * kFollowing)));
}

// ---------- The end

void EnglishBookPro::PlayerEnd() {
    if (!isAutoEnd) return;  // the child has turned back in the meantime
    btnNext->SetActive(false);
    btnPre->SetActive(false);
    GameManager::Instance()->ShowBtnBack(true);
    Start(End());
}

Task<> EnglishBookPro::End() {
    co_await Seconds(1.5);
    while (turn) co_await NextFrame();
    // Checked again, as the child may have turned back during the wait. isAutoPlayer is used up
    // only when the ending really comes, so a repeated PlayerEnd doesn't give the coins again.
    if (!isAutoEnd || !std::exchange(isAutoPlayer, false)) co_return;
    theEnd->SetActive(true);
    int book = BookSceneHelper::LevelId;
    // A lesson's book counts once the child has read it aloud. Without a microphone, hearing it is enough.
    if (!RecordMic::CanRecord()) EnglishStudyProgressService::getInstance().UpdateProgressForLevel(book, EnglishStudyType::Book, 1);
    GiveCoins(AddGoldType::BookRead, book, [] {});
}

// LevelId stays as it is, so both scenes open the same book.
void EnglishBookPro::gotogenduClick() { BookSceneHelper::SwitchTo("EnglishToReadScene"); }
void EnglishBookPro::gotozaicibofangClick() { BookSceneHelper::SwitchTo("EnglishPictureBookScene"); }
