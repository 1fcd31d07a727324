#pragma once
#include "app/hub/hub_manner.h"
#include "engine/audio/audio_source.h"
#include "engine/prelude.h"
#include "engine/skeleton/armature_view.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "ui/pages/page_view.h"

// The hub, from which a child enters the courses: a strip of pages with an island for each. Vom walks along to the
// current page, a voice says what is there, and a finger points when nobody taps for a while.
//
// The editions' hubs differ in their screens and in the values of `HubManner`.
class MainNewSceneController : public Component {
public:
    // Called by every button of the hub: "ABC", "pingying", "chinese", "siwei" and "zsk" enter a course; "left",
    // "right", "fish_tank", "setting", "kefu" and "activity" do what they say. Afterwards the buttons ignore taps for a
    // moment, so that a child who taps twice enters only one course.
    void OnClickBtn(const std::string& tag);
    void OnClickBottonBtn(int page);  // the bar below
    void ClickBinding();              // the parent's line at the top: asks for a phone number if there is none

    void OnWake() override;
    void OnStart() override;
    void OnFrame() override;

private:
    SC_PRIVATE;
    // ---------- Set in the scene; lists have one for each page
    Ref<Text> textLoginStatus;                     // for families without a phone number,
    Ref<Image> headBottom, imgHeadCrown;           // and for those who have one
    Ref<SceneObject> mask;                         // covers everything until the very first tap
    Ref<MainPageScrollView> scrollView;
    Ref<ArmatureView> vomAnim, finger;
    std::vector<Ref<ArmatureView>> isLandAnims;
    Ref<SceneObject> toLeft, toRight, btnActivity;
    Ref<SceneObject> progressPoint;                // moves to the title of the current page,
    std::vector<Ref<SceneObject>> bottomBtns;      // or each page has a mark of its own
    std::vector<Ref<Text>> texts;
    Ref<AudioSource> audioDub, audioDubVom;

    void HandleTap(const std::string& tag);
    void EnterCourse(const CoursePage& page);
    void EnterFishTank();
    void SpellGoOtherApp();
    void RefreshUser();
    SceneObject* OpenPanel(std::string_view path);  // in front of the hub, smaller on a tablet
    void TurnPage(int step);
    void GoToPage(int page);
    void ShowPage();
    void EndHint();
    void ShowFirstMask();
    Task<> ReportFirstVisit();
    void SetDraggable(bool isDraggable);
    int FirstPage() const;

    Task<> PlayVom();
    Task<> StartMove();
    Task<> Arrive();
    Task<> WakeIsland();
    Task<> PlayFingerAndAudio(float waits);

    const HubManner& manner = HubManner::OfEdition();
    int pageIndex = 0;
    bool isClick = false;      // the buttons ignore taps,
    bool isScrolling = false;  // or only the arrows
    float timer = 0;           // seconds since the last tap or hint
    TaskHandle walk, hint;
    Ref<SceneObject> panel;    // a panel for parents, in front of the hub
};
