/*
 * Lists the tests of the maths course as cards, marks them with their scores and opens the chosen
 * one. Show fetches the list, then the packs, and builds a card for each test that names a level
 * for its score. IsLocked and CheckPermissions hold a test back until its level is completed. Open
 * leaves the chosen ids in the static fields of ExamSceneHelper, where the loading code and the
 * game manager read them.
 */
#include "courses/math/tests/exam_list_ui.h"

#include "base/app_const.h"
#include "base/application_util.h"
#include "content/module_catalogues.h"
#include "courses/math/tests/exam_scene_helper.h"
#include "progress/stats/stats_service.h"
#include "progress/stores/math_study_progress_service.h"
#include "shell/audio_helper.h"
#include "shell/game_manager.h"

SC_RECORD(MathExamListInfo, LevelId, Name, Thumb, SceneId, Test)
SC_CLASS(ExamListUI, CardList)

void MathExamListInfo::JsonMap(const Json& reply) {
    auto text = [&](const char* key) { return JsonDataConverter::GetString(reply, key); };
    LevelId = JsonDataConverter::GetInt(reply, "test_id", 0);
    Name = text("name");
    Thumb = text("image");
    SceneId = text("scene_id");
    Test = text("test");
}
MathExamListService::MathExamListService() : ListService(AppType::Math, MathAppConst::ExamListModuleName) {}

namespace {

ExamListResService& Packs() { return ExamListResService::getInstance(); }

// A test without a known pack fails here with a message, so the file path is built only for a pack
// that exists.
Result<PackNeeds> NeedsOf(int test) {
    auto pack = Packs().GetPack(test);
    if (!pack) return Failure{"未获取到资源信息"};
    return PackNeeds{{pack}, {{pack, Packs().GetAssetBundleFilePath(test, "levelresources"), "同步测试资源"}}};
}

// The level that keeps the score. 0 if the list doesn't name one; such a test can't be taken.
int LevelOf(const MathExamListInfo& test) {
    // The id arrives as text: "12" gives 12, while text that doesn't parse ends as 0, just like
    // "0" itself.
    int64_t level = 0;
    return ParseNumber(test.SceneId, level) ? int(level) : 0;
}

const CardListRow kTests{{NeedsOf, [] {}, [](int change) { return Packs().SetDownloadCount(change); }, false},
                         PacksOf<ExamListResService>("正在获取同步测试资源信息", "获取同步测试资源信息失败"),
                         "MathPrefabs/ExamList/ExamListItem", "MathPrefabs/ExamList/ExamListPage",
                         [](int test) { StatsService::Instance().ModuleClick(StatsService::ModuleType::Exam, test); },
                         nullptr, nullptr, "MathMainScene"};

}  // namespace

ExamListUI::ExamListUI() : CardList(kTests) {}

Task<> ExamListUI::Show() {
    auto& tests = MathExamListService::getInstance();
    auto path = "v1/test/list?user_id=" + CourseOf(AppType::Math).Session().UserId();
    // The check is a callback because the list has to be looked at after the refresh, not before
    // it.
    bool hasTests = co_await FetchList("正在获取同步测试列表", "获取同步测试列表信息失败", tests.Refresh(Stamp::Exam, path), [&] { return !tests.GetList().empty(); });
    if (!hasTests || !co_await FetchPacks()) co_return;
    for (auto& test : tests.GetList()) {
        if (LevelOf(*test) == 0) {
            LogWarning("a maths test has no level for its score: " + test->Name);
            continue;
        }
        auto* card = AddCard(test->LevelId, test->Name, test->Thumb);
        card->object->Need<Text>("Number/Text")->text = std::to_string(cards.size());
        // The score belongs to the level named by SceneId, which may differ from LevelId, the one
        // that unlocks the test.
        auto progress = MathStudyProgressService::getInstance().GetProgress(LevelOf(*test));
        // A missing record and a score of 0 look the same: no badge.
        if (progress && progress->Exam >= 1) card->SetBadge(std::to_string(progress->Exam));
    }
    CardsAreThere();
}

// The card's id does two jobs: it names the pack, and it is the level that must be completed
// first.
bool ExamListUI::IsLocked(int itemId) const { return !MathStudyProgressService::getInstance().CompleteGame(itemId); }

bool ExamListUI::CheckPermissions(int itemId) {
    if (!IsLocked(itemId)) return true;
    GameManager::Instance()->ShowMsg("需要学习完第" + ApplicationUtil::GetChineseNum(itemId) + "关，才能解锁这个测试关卡");
    AudioHelper::PlayAudio(audioPlayer, "MathTest/level_first");
    return false;
}

void ExamListUI::Open(int itemId) {
    // Has to be set before LoadScene, which builds the paths of the bundle files from it.
    ExamSceneHelper::ItemId = itemId;
    for (auto& test : MathExamListService::getInstance().GetList())
        if (test->LevelId == itemId && LevelOf(*test) != 0) ExamSceneHelper::LevelId = LevelOf(*test);  // the last match counts
    Log("进入同步测试中... ExamSceneHelper.LevelId" + std::to_string(ExamSceneHelper::LevelId));
    ExamSceneHelper::LoadScene("scene_1", true);
}
