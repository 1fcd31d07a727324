#pragma once
#include "engine/audio/audio_source.h"
#include "engine/motion/keyframe_player.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

// An invitation that opens by itself on the map, and after which the next one may come.
class MapInvitation : public Component {
public:
    Action actionClose;  // the child stays on the map
};

// The child's corner of the literacy map: who it is, how many characters it knows, how many of them since this morning. When
// the map opens it also shows the news, and then one after another: the invitation to a test, new medals, and where to tap
// first.
class MainUserUi : public Component {
public:
    void InitUserInfo();
    void ClickHead();        // all learned characters
    void ClickLearnToday();  // those of today
    void ClickBinding();     // for parents without a phone number
    void ClickPinyin() {}

    void OnWake() override;
    void OnStart() override;
    void OnFrame() override;

private:
    SC_PRIVATE;
    Ref<AudioSource> audioDub;
    Ref<SceneObject> textLoginStatus, headBottom;  // without a phone number, and with one
    Ref<Text> textTotal, learnedTodayTotal;
    Ref<SceneObject> horn;
    Ref<KeyframePlayer> learnedToday, btnDraw;
    Ref<SceneObject> imgTrophy, imgTrain;

    Task<> GetAnnouncement();
    void GetlearnTotalCount();
    void ShowTodayBadge();
    void ShowExamHintDialog();
    Task<> SendExamProgress(int learned);
    void ShowTrophy();
    void PointAtCabinet();
    void OpenDialog(const std::string& name);
    TaskHandle Shake(Ref<SceneObject> picture);

    int dayCompleteNum = 0, studyProgressCount = 0;
    float countTimeDraw = 0;  // in the draw button's state
};
