#pragma once
#include "engine/audio/audio_source.h"
#include "engine/skeleton/armature_view.h"
#include "engine/ui/image.h"

class EnglishPageView;

// A child reads a picture book aloud: it hears a page, repeats it into the microphone, and hears itself. After the last
// page it gets coins, and may keep and share its reading.
class FollowUpMain : public Component {
public:
    void Org_beekerBtnClick();   // starts a recording, or ends it
    void PlayRecordBtnClick();   // plays the recording again
    void FinishBtnClick();       // to the next page
    void AgainRecordBtnClick();  // records the page again
    bool DetermineRecord();      // shows the buttons for a page that is recorded; false when it isn't

    void OnStart() override;
    void OnDestroy() override;

private:
    SC_PRIVATE;
    enum class State { Free, Speaking, Recording, Busy };
    Task<> Welcome();
    void TurnTo(const std::string& page);
    void Begin(Task<> what);  // stops what is running first
    void Rest();
    Task<> ReadPage(float pause);
    Task<> Record();
    Task<> PlayBack(ArmatureView* figure, const char* playing, const char* resting);
    void KeepFirstReading() const;
    bool WriteDown();            // ticks the book if all its pages are recorded; returns whether they are
    bool JudgeIfWorkComplete();  // the same; then also shows what can be done with the reading
    void ShowRing(float part);

    Ref<EnglishPageView> scrollView;
    Ref<ArmatureView> org_beeker;  // the microphone: "1" rests, "2" records, "4" ends the recording, "3" plays back
    Ref<ArmatureView> playRecord;  // "1" plays, "2" rests
    Ref<Image> loading;            // fills up while the child speaks
    Ref<SceneObject> againRecord, finish, playRecordObj;
    Ref<AudioSource> yinpinPlayer;

    State state = State::Free;
    bool canRecord = false;  // if not, the child only hears the pages
    bool mayGoOn = false;    // without a recording of this page: the microphone is muted or gone, or the disk is full
    float recordTime = 0;
    int currentIndex = 0, totalPage = 0;
    TaskHandle doing;
};
