#pragma once
#include "engine/audio/audio_source.h"
#include "engine/motion/keyframe_player.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

// An invitation that opens by itself on the map. Once it is closed, the next one may open.
class MapInvitation : public Component {
public:
    Action actionClose;  // runs when the child stays on the map
};

// The child's corner of the literacy map: account, number of known characters, and how many were learned today. When the map
// opens, it also shows the news and then, one after another, the invitation to a test, new medals and a hint where to tap first.
class MainUserUi : public Component {
public:
    void InitUserInfo();
    void ClickHead();        // all known characters
    void ClickLearnToday();  // the characters learned today
    void ClickBinding();     // for accounts without a phone number
    void ClickPinyin() {}

    void OnWake() override;
    void OnStart() override;
    void OnFrame() override;

private:
    SC_PRIVATE;
    Ref<AudioSource> audioDub;
    Ref<SceneObject> textLoginStatus, headBottom;  // shown without a phone number, and with one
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
    float countTimeDraw = 0;  // how long the draw button has been in its current state
};
