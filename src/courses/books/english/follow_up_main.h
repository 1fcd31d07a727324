#pragma once
#include "engine/audio/audio_source.h"
#include "engine/skeleton/armature_view.h"
#include "engine/ui/image.h"

class EnglishPageView;

// A child reads a picture book aloud: it hears a page, says it into the microphone, and hears itself. When it has done so with all
// pages, it gets coins, and may keep and share its reading.
class FollowUpMain : public Component {
public:
    void Org_beekerBtnClick();   // begins to listen, or has heard enough
    void PlayRecordBtnClick();   // once more, please
    void FinishBtnClick();       // to the next page
    void AgainRecordBtnClick();  // the page anew
    bool DetermineRecord();      // shows the buttons for a page that is recorded; false when it isn't

    void OnStart() override;
    void OnDestroy() override;

private:
    SC_PRIVATE;
    enum class State { Free, Speaking, Recording, Busy };
    Task<> Welcome();
    void TurnTo(const std::string& page);
    void Begin(Task<> what);  // ends what went on
    void Rest();
    Task<> ReadPage(float pause);
    Task<> Record();
    Task<> PlayBack(ArmatureView* figure, const char* playing, const char* resting);
    bool WriteDown();            // when each page is recorded
    bool JudgeIfWorkComplete();  // then it shows what can be done with the reading
    void ShowRing(float part);

    Ref<EnglishPageView> scrollView;
    Ref<ArmatureView> org_beeker;  // the microphone: "1" rests, "2" listens, "4" has heard it, "3" hears the child too
    Ref<ArmatureView> playRecord;  // "1" plays, "2" rests
    Ref<Image> loading;            // fills up while the child speaks
    Ref<SceneObject> againRecord, finish, playRecordObj;
    Ref<AudioSource> yinpinPlayer;

    State state = State::Free;
    bool canRecord = false;  // else the child only hears the pages
    bool mayGoOn = false;    // without a recording of this page: the microphone is muted or gone, or the disk is full
    float recordTime = 0;
    int currentIndex = 0, totalPage = 0;
    TaskHandle doing;
};
