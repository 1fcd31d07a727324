#pragma once
#include "anim/shake.h"
#include "engine/audio/audio_source.h"
#include "engine/motion/keyframe_player.h"
#include "engine/ui/image.h"
#include "progress/characters/chinese_records.h"
#include "ui/lists/ui_vertical.h"

// A character that parents can tick during the first placement.
class FirstSkipItem : public Component {
public:
    Ref<Image> imgBg, text;
    Ref<SceneObject> imgSkip;
    std::function<void(FirstSkipItem& item)> actionSkip;
    ChineseDictionaryData dictData;

    void SetItemData(const ChineseDictionaryData& data, bool isPicked, bool showsMark);
    void OnClickItem();

private:
    SC_PRIVATE;
    Task<> ShowWord();
};

// The first placement, in four steps: which of three books the child can read (beginner, the first 36 characters, the first
// 90), whether to begin, which characters it knows, and a review of them. Then the map of the course opens.
class FirstSkipBehaviour : public Component {
public:
    Ref<AudioSource> audioDub;
    Ref<SceneObject> Dialog1, Dialog2, Dialog3, Dialog4;  // the steps
    Ref<SceneObject> Dialog2ImgStage2, Dialog2ImgStage3;  // headings above the characters, one for each book
    Ref<ComponentShake> Dialog1BtnSelect, Dialog2BtnStarStudys, Dialog3BtnFinish, Dialog4BtnStarStudys;
    Ref<UIVertical> vertical1, vertical2;  // the characters to pick from, and the picked ones
    Ref<KeyframePlayer> book1, book2, book3;
    Ref<SceneObject> textLoginStatus, headBottom;  // beside the child's face: shown without and with a phone number

    void Dialog1ClickBook(int index);  // 1 to 3
    void Dialog1ClickSelect();
    void Dialog2ClickPreviousStep() { ShowDialog1(); }
    void Dialog2ClickStarStudy();
    void Dialog3ClickPreviousStep() { ShowDialog1(); }
    void Dialog3ClickFinish();
    void Dialog4ClickPreviousSte() { ShowStep(3); }
    void Dialog4ClickStarStudy();
    void ClickClose() { Destroy(object); }

    void OnStart() override;

private:
    SC_PRIVATE;
    void InitUserInfo();
    void ShowDialog1();
    void ShowStep(int step);
    void Fill(UIVertical& grid, std::vector<ChineseDictionaryData> list, bool isReview);
    Task<> Save();

    std::vector<int> skipList;  // word ids
    int stage = 0;              // number of characters in the chosen book; 0: none chosen yet
};
