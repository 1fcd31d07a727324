#pragma once
#include "content/level_preparation.h"
#include "content/list_service.h"
#include "courses/cards/card_packs.h"

// A test in the servers' list. `ItemId` is the number of its lesson.
struct EnglishAssessmentInfo : EnglishListItemInfo {
    std::string AssessmentName, Thumb;  // address of the picture
    void JsonMap(const Json& reply) override;
};
struct EnglishAssessmentListService : ListService<EnglishAssessmentInfo>, Service<EnglishAssessmentListService> {
    EnglishAssessmentListService() : ListService(AppType::English, "Assessment") {}
};

// What a test needs on the device, wherever it is opened from.
extern const PreparationRow kAssessmentNeeds;
extern const CardPacks kPacksOfAssessments;
void CountAssessment(int itemId);  // for the statistics; 0 is the list of tests

// Opens an English test from the main screen or the report.
class EnglishTestController : public Component {
public:
    bool IsStudy = false;  // this is the report, and the test leads back to it
    void EnterLevel(int assessmentId);

    void OnStart() override;  // refreshes the lists of tests and packs

private:
    void Open(int assessmentId) const;
    Shared<LevelPreparation> levelQueue;
};
