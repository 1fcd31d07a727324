#pragma once
#include "engine/ui/image.h"
#include "engine/ui/range.h"
#include "engine/ui/text.h"
#include "net/api_reply.h"

// How many questions of a maths level the child has finished, according to the servers.
struct MathProgressItemInfo {
    int userId = 0, levelId = 0, finishCount = 0, totalCount = 0;
    float finishPercent = 0;  // 0 to 1
    void JsonMap(const Json& reply);
};

// A level in the report.
class MathProgressItem : public Component {
public:
    Ref<Text> levelTitle, levelName, itemFinishText, itemPercentText;
    Ref<SceneObject> starLight;
    Ref<Image> percentImg;

    void ItemInit(const MathProgressItemInfo& info);
};

// The report for parents: since when and on how many days their child has learned maths, and its progress in each level.
class MathLearningProgressMain : public Component {
public:
    Ref<SceneObject> ProgressContent, bgContent;  // the levels, and the background behind them
    Ref<Text> progressIndexText, progressFinishText, nickNameText, registerTimeText;
    Ref<Slider> progressSlider;
    Ref<Image> avatarImg;

    void OnSliderHandler(float value);
    void OnShareBtn();
    void OnBackBtn();

    void OnWake() override;
    void OnStart() override;

private:
    SC_PRIVATE;
    Task<> GetProgressItemInfoList();
    std::vector<Ref<MathProgressItem>> progressItemList;  // in the order of the level list
};
