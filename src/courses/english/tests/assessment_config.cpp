/*
 * Turns the items of the chosen lesson's test into columns for the test on the same object.
 * OnStart takes the lesson from AssessmentSceneHelper, so it must be set before this component
 * starts. ReadItems then splits the items into listening and speaking questions.
 */
#include "courses/english/tests/assessment_config.h"

#include "account/login_step.h"
#include "base/english_tests.h"
#include "courses/english/tests/assessment_scene_helper.h"
#include "courses/english/tests/capability_assessment.h"

SC_CLASS(AssessmentConfig, Component, Checkpoint, Firstpass_List, FirstpassEnglish1, FirstpassChinese1, SecondQuestions, SecondQuestionsEnglish,
         Answerlist, VerticalList, VerticalList2)
SC_ALIAS("AssessmentUIVertical", UIVertical)

namespace {
constexpr DailyCountsRow kCounts{AppType::English, "Assessment/", "v1/test/api-count", "v1/test/sync-api-count"};
}

void AssessmentConfig::OnStart() {
    counts = Make<DailyCounts>(kCounts);
    StartTask(*counts, Ignore(counts->Merge()));
    Checkpoint = AssessmentSceneHelper::LevelId;
    ReadItems();
    // Added last, because CapabilityAssessment sizes its results by these columns when it starts.
    object->Add<CapabilityAssessment>();
}

void AssessmentConfig::ReadItems() {
    for (auto& item : EnglishTestOf(Checkpoint)) {
        if (!item.isHeard) {
            SecondQuestions.push_back(item.pictures[0].number);
            SecondQuestionsEnglish.push_back(item.text);
            continue;
        }
        // A listening question adds one entry to each of four lists, so one index finds them all.
        auto& numbers = Firstpass_List.emplace_back();
        for (auto& picture : item.pictures) numbers.push_back(picture.number);
        Answerlist.push_back(item.right);
        FirstpassEnglish1.push_back(item.text);
        FirstpassChinese1.push_back(item.meaning);
    }
}
