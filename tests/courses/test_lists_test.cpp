/*
 * Opens the lists of English and maths tests and clicks their cards, to see which tests open, what
 * is said about the others and where the way back leads. The services are singletons with files
 * behind them, so the fixture wipes both before each test. A test then fills the list and the
 * progress, puts a pack on the device as if it had been downloaded, and only then opens the scene,
 * which builds its cards from all three.
 */
#include "../shell/host_fixture.h"
#include "content/module_catalogues.h"
#include "courses/english/tests/assessment_scene_helper.h"
#include "courses/english/tests/english_test_controller.h"
#include "courses/math/tests/exam_list_ui.h"
#include "courses/math/tests/exam_scene_helper.h"
#include "engine/io/files.h"
#include "engine/run/folders.h"
#include "progress/stores/english_study_progress_service.h"
#include "progress/stores/math_study_progress_service.h"

namespace {

// The lists of tests, without a network: what the device knows is all there is.
class TestLists : public WithHost {
protected:
    void SetUp() override {
        WithHost::SetUp();
        // The files go before the instances, so that the next getInstance() starts from empty
        // folders. A folder that was never made is fine, so the result doesn't matter.
        for (auto* folder : {"/english/Assessment", "/math/Math_ExamListModule", "/english/Config", "/math/Config"}) (void)DeleteTree(Folders::Persistent() + folder);
        EnglishAssessmentResService::DestoryInstance();
        ExamListResService::DestoryInstance();
        EnglishStudyProgressService::DestoryInstance();
        MathStudyProgressService::DestoryInstance();
    }
    template <class Packs, class Pack> static void PutOnDevice(int id) {
        auto& packs = Packs::getInstance();
        Pack pack;
        pack.LevelId = id;
        pack.ResId = std::to_string(id);
        pack.LevelFile = "http://packs/" + pack.ResId + ".zip";
        pack.Version = "1.0";
        packs.UpdateList({pack});
        // The state is set on the record the service keeps, which exists only after UpdateList.
        auto record = packs.GetResInfo(id);
        record->DownloadStatus = DownloadStatus::DownloadComplete;
        record->IsUnZiped = true;
        // With equal versions no update is due, and together with the files below the pack counts
        // as ready to open.
        record->LocalVersion = record->Version;
        for (auto* file : {"levelresources", "scene_1"})
            ASSERT_TRUE(MakeFolders(packs.GetAssetBundlePath(id)) && WriteFile(packs.GetAssetBundleFilePath(id, file), "…"));
    }
    static void OpenList(const char* scene) {
        Open(scene);
        // The cards come some time after the scene, so this waits up to 100 times 0.1 s. A failed
        // assertion leaves only this function, and the test goes on.
        for (int i = 0; i < 100 && !Find("Item0"); ++i) PlayFor(0.1);
        ASSERT_TRUE(Find("Item0"));
    }
    static void Click(const char* card) {
        // Calls the card directly, so it needn't be within the screen.
        Find(card)->Need<PackCard>()->ClickItem();
        PlayFor(0.2);
    }
};

EnglishAssessmentInfo ATest(int id) {
    EnglishAssessmentInfo test;
    test.ItemId = id;
    return test;
}

TEST_F(TestLists, OpenEnglishTestsOfPlayedLessonsAndLeadBackToWhereTheyWereOpened) {
    Enter(AppType::English);
    Preferences::SetInt("EN_UserDefaultKey_FirstAssessmentList", 1);
    // Item0 to Item4 are the tests 1, 2, 3, 2 and 77. Only lesson 2 has been played and only test
    // 2 has a pack, so each click below meets another case.
    EnglishAssessmentListService::getInstance().SetList({ATest(1), ATest(2), ATest(3), ATest(2), ATest(77)});
    EnglishStudyProgressService::getInstance().UpdateProgressForLevel(2, EnglishStudyType::Game, 1);
    PutOnDevice<EnglishAssessmentResService, EnglishModuleResInfo>(2);
    OpenList("EnglishAssessmentListScene");
    Click("Item2");
    EXPECT_TRUE(Shows("需要完成第三关，才能解锁这个评测"));
    GameManager::Instance()->HideMsg();
    Click("Item4");
    EXPECT_FALSE(LoadingCtrl::getInstance().IsLoading);
    GameManager::Instance()->HideMsg();
    Click("Item0");
    EXPECT_TRUE(Shows("未获取到资源信息")) << "the first one is open, but has no pack";
    // Cleared first, so that the 2 can only come from this click.
    AssessmentSceneHelper::LevelId = 0;
    Click("Item3");
    EXPECT_EQ(AssessmentSceneHelper::LevelId, 2) << "listed twice, it opens both times";

    // The new main scene goes before the study scene when both are set; with neither, the way
    // leads to the list.
    for (auto& [isNewMainScene, isStudy, scene] : {std::tuple(true, true, "EnglishMainSceneNew"), {false, true, "StudyProgressScene"}, {false, false, "EnglishAssessmentListScene"}}) {
        AssessmentSceneHelper::IsNewMainScene = isNewMainScene;
        AssessmentSceneHelper::IsStudy = isStudy;
        AssessmentSceneHelper::ActionBack();
        auto way = LoadingCtrl::getInstance().GetCurrent();
        EXPECT_EQ(dynamic_cast<LoadBackSceneCtrl&>(*way).BackSceneName, scene);
        EXPECT_FALSE(AssessmentSceneHelper::IsNewMainScene) << "only once";
    }
}

TEST_F(TestLists, OfMathsLeaveOutWhatHasNoPlaceForItsScore) {
    Enter(AppType::Math);
    MathExamListInfo first, second, twice;
    first.LevelId = 5;
    first.Name = "lost";
    first.SceneId = "five";
    second.LevelId = 7;
    second.Name = "shapes";
    second.SceneId = "9";
    twice.LevelId = 7;
    twice.SceneId = "nine";
    // The SceneId says where the score is kept and has to be a number. "five" and "nine" aren't,
    // so of the four entries only `second` gets a card, as Item0.
    MathExamListService::getInstance().SetList({first, twice, second, twice});
    MathStudyProgressService::getInstance().UpdateProgressForLevel(7, StudyType::Game, 1);
    // Kept under 9, the SceneId, and not under 7, the LevelId of the same test.
    MathStudyProgressService::getInstance().UpdateProgressForLevel(9, StudyType::Exam, 83);
    PutOnDevice<ExamListResService, MathModuleResInfo>(7);
    OpenList("MathExamListScene");
    EXPECT_FALSE(Shows("lost"));
    EXPECT_TRUE(Shows("83"));
    Click("Item0");
    EXPECT_EQ(std::pair(ExamSceneHelper::ItemId, ExamSceneHelper::LevelId), std::pair(7, 9));
}

}  // namespace
