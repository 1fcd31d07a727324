#include "courses/english/report/study_progress_controller.h"

#include "account/waiting.h"
#include "base/application_util.h"
#include "courses/english/report/study_progress_ui.h"
#include "courses/english/tests/assessment_scene_helper.h"
#include "courses/english/tests/english_test_controller.h"
#include "engine/scene/template.h"
#include "engine/ui/button.h"
#include "share/share.h"
#include "shell/game_manager.h"
#include "shell/open_scene.h"

SC_CLASS(StudyProgressController, Component, isFromMainScene, Detail_Dialog, Tip_Dialog, Title, Dialog_Content, Good_Tab, Bad_Tab,
         Detail_Good_Num, Detail_Bad_Num, Game_Scene, Book_Scene, Test_Scene, OnClick, BtOnClick)

void StudyProgressController::OnClick(const std::string& button) {
    if (button.ends_with("_Click")) {
        Start(OpenDialog(button));
        return;
    }
    if (button == "Good_Button" || button == "Bad_Button") return ShowTab(button == "Good_Button");
    if (button == "Assessment_Button") {
        AssessmentSceneHelper::IsStudyForList = true;
        OpenScene("EnglishAssessmentListScene");
    }
    if (button == "Output_button") Start(ShareCard());
    if (button == "Cloes_Button") (Tip_Dialog->IsActive() ? Tip_Dialog : Detail_Dialog)->SetActive(false);
    if (button == "Bcak_Button") OpenScene(isFromMainScene ? "EnglishMainSceneNew" : "EnglishSettingScene");
}

// ---------- What went well, and what didn't

Task<> StudyProgressController::OpenDialog(std::string name) {
    bool isRead = name.starts_with("Read");
    Title->text = isRead ? "口 头 评 测" : "听 力 评 测";
    auto* host = GameManager::Instance();
    auto reply = co_await WithLoading(host, "数据加载中",
                                      StudyDal().GetDetail(isRead ? "read" : "listen", name.find("Word") != name.npos ? "word" : "sentence"));
    if (reply.Code != 0) co_return host->ShowMsg("数据加载失败: " + reply.ErrMsg);
    good_list.clear();
    bad_list.clear();
    for (auto& detail : reply.Data) (detail.result == 0 ? good_list : bad_list).push_back(detail);
    Detail_Good_Num->text = std::to_string(good_list.size()) + "个";
    Detail_Bad_Num->text = std::to_string(bad_list.size()) + "个";
    ShowTab(true);
    Detail_Dialog->SetActive(true);
}

void StudyProgressController::ShowTab(bool isGood) {
    isGood_Detail = isGood;
    Good_Tab->SetActive(isGood);
    Bad_Tab->SetActive(!isGood);
    LoadList(isGood ? good_list : bad_list);
}

void StudyProgressController::LoadList(const std::vector<StudyDetailInfo>& list) {
    for (auto* old : Dialog_Content->Children()) Destroy(old);
    constexpr float kWidth = 770, kRow = 88, kAbove = 25;
    Dialog_Content->SetSize({kWidth, kRow * float(list.size()) + kAbove});
    for (size_t i = 0; i < list.size(); ++i) {
        auto* row = Spawn("EnglishPrefabs/StudyProgressScene/List_0", Dialog_Content);
        row->name = std::to_string(i);
        row->SetLocalPosition(Vec2{kWidth / 2, -kAbove - kRow * float(i)});
        row->Need<Text>("Content")->text = list[i].content;
        row->Need<Text>("Number")->text = std::to_string(i + 1);
        for (auto* button : {"Re_Button", "Tip_Button"})
            row->Need<Button>(button)->onClick.Add(this, [this, button, i] { BtOnClick(button, int(i)); });
    }
}

void StudyProgressController::BtOnClick(const std::string& button, int row) {
    auto& item = (isGood_Detail ? good_list : bad_list).at(size_t(row));
    if (button == "Tip_Button") Start(OpenTipDialog(item.content_id));
    else Need<EnglishTestController>()->EnterLevel(item.level_id);
}

// ---------- Where to practise

Task<> StudyProgressController::OpenTipDialog(int content_id) {
    auto* host = GameManager::Instance();
    auto reply = co_await WithLoading(host, "数据加载中", StudyDal().GetTip(content_id));
    if (reply.Code != 0) co_return host->ShowMsg("数据加载失败: " + reply.ErrMsg);

    struct Label {
        std::string module, words;
        Ref<Text> text;
    };
    const Label labels[] = {{"game", "欢乐小镇", Game_Scene}, {"book", "绘本", Book_Scene}, {"test", "能力评测", Test_Scene}};
    std::vector<SceneObject*> TipBts;
    for (auto& label : labels) label.text->object->Parent()->SetActive(false);
    for (auto& tip : reply.Data)
        for (auto& label : labels) {
            if (tip.module != label.module) continue;
            label.text->text = label.words + "第" + ApplicationUtil::GetChineseNum(tip.scene_id) + "集";
            auto* shown = label.text->object->Parent();
            if (!shown->IsActive()) TipBts.push_back(shown);
            shown->SetActive(true);
        }
    constexpr float kDistance = 180;
    for (size_t i = 0; i < TipBts.size(); ++i) TipBts[i]->SetAnchoredPosition({(float(TipBts.size() - 1) / 2 - float(i)) * kDistance, 0});
    Tip_Dialog->SetActive(true);
}

// ---------- The card

Task<> StudyProgressController::ShareCard() {
    auto* page = Need<StudyProgressUI>();
    if (!page->hasTotals) co_await WithLoading(GameManager::Instance(), "数据加载中", page->ShowTotals());
    if (!page->hasTotals) co_return;
    GetOrAdd<Share>()->SharePoster(object, {.kind = PosterKind::EnglishReport, .texts = {{"nameText", page->NickName->text},
                                                                                         {"wordText", page->Word->text},
                                                                                         {"sentenceText", page->Sentence->text}}});
}
