#include "courses/english/report/study_progress_ui.h"

#include "account/membership.h"
#include "progress/stores/english_study_progress_service.h"
#include "shell/game_manager.h"

SC_CLASS(StudyProgressUI, Component, NickName, Word, Sentence, UnitTitle, Listen_Word, Listen_Sentence, Read_Word, Read_Sentence, Part0_Select,
         Part1_Select, Part2_Select, FinishText)

void StudyProgressUI::OnStart() {
    Start(ShowTotals());
    auto name = EnglishMembership::Instance().EnNickName();
    if (!name.empty()) NickName->text = name;
    auto unit = EnglishStudyProgressService::getInstance().GetCurrentStudy();
    UnitTitle->text = "Unit" + std::to_string(unit.LevelId);
    Part0_Select->SetActive(unit.Game != 0);
    Part1_Select->SetActive(unit.Book != 0);
    Part2_Select->SetActive(unit.Assessment != 0);
    FinishText->SetActive(unit.Game != 0 && unit.Book != 0 && unit.Assessment != 0);
}

Task<> StudyProgressUI::ShowTotals() {
    auto reply = co_await StudyDal().GetList();
    if (reply.Code != 0) co_return GameManager::Instance()->ShowMsg("数据加载失败： " + reply.ErrMsg);
    auto pieces = [](int count) { return std::to_string(count) + "个"; };
    auto& info = reply.Data;
    hasTotals = true;
    Word->text = pieces(info.Word);
    Sentence->text = pieces(info.Sentence);
    for (auto& [group, count] : {std::pair(Listen_Word, info.Listen_word), {Listen_Sentence, info.Listen_sentence}, {Read_Word, info.Read_word}, {Read_Sentence, info.Read_sentence}}) {
        group->Need<Text>("Total")->text = std::to_string(count.total);
        group->Need<Text>("Good")->text = pieces(count.good);
        group->Need<Text>("Bad")->text = pieces(count.bad);
    }
}
