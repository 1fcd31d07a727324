/*
 * Refreshes the lists of tests and packs when its screen starts, and opens a test when one is
 * tapped. EnterLevel first asks NeedsOf whether the pack is known, then lets the level queue
 * prepare it, and Open follows as the queue's callback. The scene takes its input from the static
 * fields of AssessmentSceneHelper, so these have to be set before it is loaded.
 */
#include "courses/english/tests/english_test_controller.h"

#include "account/login_step.h"
#include "base/json_data_converter.h"
#include "content/module_catalogues.h"
#include "courses/english/tests/assessment_scene_helper.h"
#include "progress/stats/stats_service.h"

SC_RECORD(EnglishAssessmentInfo, ItemId, AssessmentName, Thumb)
SC_CLASS(EnglishTestController, Component, IsStudy, EnterLevel)

void EnglishAssessmentInfo::JsonMap(const Json& reply) {
    ItemId = JsonDataConverter::GetInt(reply, "test_id", 0);
    AssessmentName = JsonDataConverter::GetString(reply, "name");
    Thumb = JsonDataConverter::GetString(reply, "image");
}

namespace {

EnglishAssessmentResService& Packs() { return EnglishAssessmentResService::getInstance(); }

Result<PackNeeds> NeedsOf(int assessmentId) {
    // An unknown pack ends in a failure whose text EnterLevel shows, so no preparation begins
    // without pack data.
    auto pack = Packs().GetPack(assessmentId);
    if (!pack) return Failure{"未获取到资源信息"};
    return PackNeeds{{pack}, {{pack, Packs().GetAssetBundleFilePath(assessmentId, "levelresources"), "能力测评资源"}}};
}

}  // namespace

const PreparationRow kAssessmentNeeds{NeedsOf, [] {}, [](int change) { return Packs().SetDownloadCount(change); }, false};
const CardPacks kPacksOfAssessments = PacksOf<EnglishAssessmentResService>("正在获取能力测评资源信息", "获取能力测评资源信息失败");

void CountAssessment(int itemId) { EnglishStatsService::GetInstance().ModuleClick(EnglishStatsService::ModuleType::Assessment, itemId); }

void EnglishTestController::OnStart() {
    RunInBackground(Ignore(EnglishAssessmentListService::getInstance().Refresh(Stamp::AssessmentList, "v1/test/list")));
    RunInBackground(Ignore(Packs().RequestResList()));
    CountAssessment(0);
}

// A second tap while the pack is downloading cancels the download.
void EnglishTestController::EnterLevel(int assessmentId) {
    if (levelQueue && levelQueue->IsRunning(assessmentId)) return levelQueue->Stop();
    auto needs = NeedsOf(assessmentId);
    // The offer only fetches the list of packs again. It doesn't go on to the test, which takes
    // another tap.
    if (!needs) return OfferToAskAgain(needs.Error().message, WhileHere([this] { Start(Ignore(kPacksOfAssessments.Fetch(true))); }));
    // Made at the first use and then kept, so that a later tap can find the running preparation
    // and stop it.
    if (!levelQueue) levelQueue = Make<LevelPreparation>(kAssessmentNeeds);
    levelQueue->Begin(assessmentId, WhileHere([this, assessmentId] { Open(assessmentId); }));
}

void EnglishTestController::Open(int assessmentId) const {
    AssessmentSceneHelper::LevelId = assessmentId;
    AssessmentSceneHelper::IsStudy = IsStudy;
    AssessmentSceneHelper::IsNewMainScene = !IsStudy;
    AssessmentSceneHelper::LoadScene("EnglishAssessmentScene", true);
    // Counted when the preparation has called back, not at the tap.
    CountAssessment(assessmentId);
}
