/*
 * Shows the child's totals and leads to the ball game, the list for choosing characters or the
 * main scene. The direct way to the game opens only with enough levels that haven't been tested.
 */
#include "courses/literacy/test/exam.h"

#include "progress/characters/chinese_dictionary_service.h"
#include "progress/stores/study_progress_service.h"
#include "shell/audio_helper.h"
#include "shell/package_scene_helper.h"

SC_CLASS(Exam, Component, totalTxt, unComp, dialog, audio, OnClickPlay, OnClickSelect, OnClickBack)

void Exam::OnStart() {
    totalTxt->text = std::to_string(StudyProgressService::getInstance().GetList().size());
    unComp->text = std::to_string(ChineseDictionaryService::getInstance().CountChineseData(ChineseDictionaryUserInfo::Met));
    AudioHelper::PlayAudio(audio, "Exam/welcom");
}

void Exam::OnClickPlay() {
    constexpr size_t kCharacters = 5;
    AudioHelper::PlayAudio(audio, "Main/click_effect", WhileHere([this] {
        // The levels are counted after the click sound: five open the game, while four give the
        // spoken hint and the dialog.
        if (StudyProgressService::getInstance().GetListNoExam().size() >= kCharacters) return PackageSceneHelper::LoadExamGameScene();
        AudioHelper::PlayAudio(audio, "Exam/need5");
        Start(ShoWDiaolog());
    }));
}

Task<> Exam::ShoWDiaolog() {
    // A tap while the dialog is up starts no second timer, so it closes three seconds after it
    // opened.
    if (dialog->IsActive()) co_return;
    dialog->SetActive(true);
    co_await Seconds(3);
    dialog->SetActive(false);
}

void Exam::OnClickSelect() { PackageSceneHelper::LoadScene("ExamListScene", true); }
void Exam::OnClickBack() { PackageSceneHelper::LoadMainScene(); }
