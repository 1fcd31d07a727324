/*
 * Fills the list of tests and decides which of them may be opened. Show needs both the catalogue
 * and the packs, and adds no card if either can't be had. The number of an opened test becomes the
 * lesson in AssessmentSceneHelper, which the test reads when it starts.
 */
#include "courses/english/tests/assessment_list_ui.h"

#include "base/application_util.h"
#include "content/module_catalogues.h"
#include "courses/english/tests/assessment_scene_helper.h"
#include "courses/english/tests/english_test_controller.h"
#include "progress/stores/english_study_progress_service.h"
#include "shell/game_manager.h"

SC_CLASS(AssessmentListUI, CardList)

static const CardListRow kTests{kAssessmentNeeds, kPacksOfAssessments, "EnglishPrefabs/EnglishAssessment/AssessmentListItem", "EnglishPrefabs/EnglishAssessment/AssessmentListPage",
                                CountAssessment, "EN_UserDefaultKey_FirstAssessmentList", "English/Test/first"};

AssessmentListUI::AssessmentListUI() : CardList(kTests) {}

Task<> AssessmentListUI::Show() {
    auto& tests = EnglishAssessmentListService::getInstance();
    bool hasTests = co_await FetchList("正在获取能力测评信息", "获取能力测评信息失败", tests.Refresh(Stamp::AssessmentList, "v1/test/list"),
                                       [&] { return !tests.GetList().empty(); });
    if (!hasTests || !co_await FetchPacks()) co_return;
    for (auto& test : tests.GetList()) AddCard(test->ItemId, test->AssessmentName, test->Thumb);
    CardsAreThere();
}

bool AssessmentListUI::IsLocked(int itemId) const { return !EnglishStudyProgressService::getInstance().CompleteGame(itemId); }

bool AssessmentListUI::CheckPermissions(int itemId) {
    // The first test passes even if its lesson isn't complete. For another locked one the message
    // names the lesson to finish: item 3 asks for lesson 3.
    if (itemId == 1 || !IsLocked(itemId)) return true;
    GameManager::Instance()->ShowMsg("需要完成第" + ApplicationUtil::GetChineseNum(itemId) + "关，才能解锁这个评测");
    return false;
}

void AssessmentListUI::Open(int itemId) {
    // Set before loading: the pack is found by LevelId, and IsStudy decides whether the way back
    // leads to the report.
    AssessmentSceneHelper::LevelId = itemId;
    AssessmentSceneHelper::IsStudy = false;
    AssessmentSceneHelper::LoadScene("EnglishAssessmentScene", true);
}

const char* AssessmentListUI::Home() const { return AssessmentSceneHelper::IsStudyForList ? "StudyProgressScene" : CardList::Home(); }
