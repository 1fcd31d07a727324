#pragma once
#include "engine/audio/audio_source.h"
#include "engine/gfx/drawable.h"
#include "engine/prelude.h"

enum class FlipMode { RightToLeft, LeftToRight };  // forward, back

// An open picture book. A finger takes a page by its corner; the paper folds along, and falls to the other side when
// the finger lets go.
//
// The book's pack has the pages, "Page0", "Page1" …, two to a sheet, and one more object with the book's own code, which
// reads them aloud. The first and the last page are the inside of the cover and never seen. Pages and code listen to
// these messages:
//
//   "currentPaper", sheet              the sheet whose front will lie on the right; sent even if the page then falls back
//   "Page4viewWillAppear", "Page4"     a turn to that page begins; the page that was open gets "Page2viewDidAppear"
//   "Page4viewWillDisappear", "Page4"  the turn has ended; the other page gets "Page2viewDidDisappear"
//   "refreshNextPreBtn"                after that
//   "BookTranslate", "StopBookTranslate", "openAutoPageTurn", 1 or 0    the switches of `AutoFlip`
//
// The code sends "AutoClip" after reading the open pages, to ask for the next ones, or "PlayerEnd" after the last ones.
class EnglishBookPro : public Component {
public:
    // The sheet whose front lies on the right. The back of the one before it lies on the left.
    int GetCurrentPaper() const { return currentPaper; }
    void SetCurrentPaper(int paper);  // at once
    int SheetCount() const { return int(papers.size()); }
    bool CanTurn(FlipMode mode) const;
    bool IsTurning() const { return turn.has_value(); }

    // In the coordinates of `BookPanel`.
    Vec2 EndBottomLeft() const { return {-BookPanel->Size().x / 2, -Height() / 2}; }
    Vec2 EndBottomRight() const { return {BookPanel->Size().x / 2, -Height() / 2}; }
    float Height() const { return BookPanel->Size().y; }
    Vec2 transformPoint(Vec2 global) const { return BookPanel->ToLocal(global); }

    // A turn by hand: begins at a point, follows the hand, and is released or finished. Does nothing if that turn isn't possible.
    void DragRightPageToPoint(Vec2 point) { Lift(FlipMode::RightToLeft, point); }
    void DragLeftPageToPoint(Vec2 point) { Lift(FlipMode::LeftToRight, point); }
    void TweenUpdate(Vec2 follow);
    void ReleasePage();
    void Flip();
    // Turns a page without a hand; its corner moves in an arc.
    void TurnByItself(FlipMode mode, float seconds);

    void RightPageClickEnter() { TakeCorner(FlipMode::RightToLeft); }  // a finger begins to drag there
    void LeftPageClickEnter() { TakeCorner(FlipMode::LeftToRight); }
    void PageClickExit();

    void gotogenduClick();
    void gotozaicibofangClick();
    void PlayerEnd();

    void OnStart() override;
    void OnFrame() override;

    Event<> OnFlip;  // after each turn

private:
    SC_PRIVATE;
    struct Sheet {
        Ref<SceneObject> front, back;
    };
    struct Turn {
        FlipMode mode;
        Ref<SceneObject> lifted, coming;  // the two sides of the sheet
        Vec2 follow;                      // where the corner is pulled to
        Vec2 corner;                      // where it is
        bool isHeld = false;              // by a finger
        bool isReleased = false;          // it falls by itself
    };
    bool TakePages();
    void UpdatePages();
    float ScaleOf(const SceneObject& page) const;
    void Show(SceneObject* page, const SceneObject& place) const;
    void Lift(FlipMode mode, Vec2 point);
    void TakeCorner(FlipMode mode);
    void SlideTo(Vec2 end, Action then);
    void FallBack();
    Vec2 Home(FlipMode mode) const { return mode == FlipMode::RightToLeft ? EndBottomRight() : EndBottomLeft(); }
    Vec2 Pointer() const;
    void Tell(const char* what, int sheet) const;
    Task<> ShowHint();
    Task<> End();

    Ref<SceneObject> BookPanel;
    Ref<SceneObject> LeftPageTransform, RightPageTransform;  // the places of the pages; their pivot is the lower left corner
    Ref<SceneObject> containerPage;                          // the resting pages
    Ref<SceneObject> ClippingPlane;                          // the page being turned, clipped at the fold
    Ref<SceneObject> lastPage;                               // the inside of the cover
    Ref<SceneObject> btnNext, btnPre, theEnd, tipsClick;
    Ref<AudioSource> audioDub;

    std::vector<Sheet> papers;
    int currentPaper = 1;
    std::optional<Turn> turn;
    bool isTurnPage = false;    // a finger has just taken a page
    bool isAutoPlayer = true;   // the end hasn't been shown yet
    bool isAutoEnd = true;      // the child came to this page by turning forward
};
SC_ENUM(FlipMode, RightToLeft, LeftToRight)
