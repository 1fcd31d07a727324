#pragma once
#include "courses/english/report/study_dal.h"
#include "engine/ui/text.h"

// The buttons of the report. They list what went well and what didn't, show where to practise each item, repeat its test,
// and make a card to send to friends.
class StudyProgressController : public Component {
public:
    static inline bool isFromMainScene = false;  // otherwise from the settings, which are behind a parental gate

    void OnClick(const std::string& button);
    void BtOnClick(const std::string& button, int row);  // "Re_Button" or "Tip_Button" of that row

private:
    SC_PRIVATE;
    Task<> OpenDialog(std::string name);
    void ShowTab(bool isGood);
    void LoadList(const std::vector<StudyDetailInfo>& list);
    Task<> OpenTipDialog(int content_id);
    Task<> ShareCard();

    Ref<SceneObject> Detail_Dialog, Tip_Dialog;
    Ref<Text> Title;
    Ref<SceneObject> Dialog_Content;
    Ref<SceneObject> Good_Tab, Bad_Tab;  // the light on the tab that is open
    Ref<Text> Detail_Good_Num, Detail_Bad_Num;
    Ref<Text> Game_Scene, Book_Scene, Test_Scene;  // each on a label of its own, which shows when it applies

    std::vector<StudyDetailInfo> good_list, bad_list;
    bool isGood_Detail = true;
};
