#pragma once
#include "content/level_preparation.h"
#include "content/list_service.h"
#include "courses/cards/card_packs.h"

// A test in the servers' list, by the number of its lesson.
struct EnglishAssessmentInfo : EnglishListItemInfo {
    std::string AssessmentName, Thumb;  // address of the picture
    void JsonMap(const Json& reply) override;
};
struct EnglishAssessmentListService : ListService<EnglishAssessmentInfo>, Service<EnglishAssessmentListService> {
    EnglishAssessmentListService() : ListService(AppType::English, "Assessment") {}
};

// What a test needs on the device, for all who open one.
extern const PreparationRow kAssessmentNeeds;
extern const CardPacks kPacksOfAssessments;
void CountAssessment(int itemId);  // for the statistics; 0 is the list

// The way into a test of English from the main screen, or from the report.
class EnglishTestController : public Component {
public:
    bool IsStudy = false;  // it is the report, and the test leads back there
    void EnterLevel(int assessmentId);

    void OnStart() override;  // brings what the servers have up to date

private:
    void Open(int assessmentId) const;
    Shared<LevelPreparation> levelQueue;
};
