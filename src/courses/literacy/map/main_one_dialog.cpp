/*
 * Compares the child's next level with the threshold of each stage. On waking, the dialog points
 * the finger at the first locked stage and explains it by voice; a tap on an open stage loads the
 * map scene, whichever stage it was.
 */
#include "courses/literacy/map/main_one_dialog.h"

#include "engine/scene/resources.h"
#include "progress/stores/study_progress_service.h"
#include "shell/audio_helper.h"
#include "shell/package_scene_helper.h"

SC_CLASS(MainOneDialog, Component, imgClose, guideFinger, dialogLevels, OnClose, ClickLevelIndex, HideClose, ClickClose)

namespace {
constexpr int kOpensAt[] = {0, 240, 720};  // a stage opens once the child's next level is at least this
}

void MainOneDialog::OnWake() {
    if (auto* speaker = Find("Audio Source")) audioDub = speaker->Get<AudioSource>();
    studyLevel = StudyProgressService::getInstance().StudyingLevel();
    // Stops at the first locked stage: level 300 passes 240 but not 720, so index 2 is shown. From
    // 720 on nothing is marked.
    for (int index = 1; index < int(std::size(kOpensAt)); ++index)
        if (studyLevel < kOpensAt[index]) return ShowLocked(index);
}

void MainOneDialog::ShowLocked(int index) {
    auto number = std::to_string(index);
    auto picture = dialogLevels.at(size_t(index));
    picture->sprite = Load<Sprite>("Sprites/MianOne/lock/dialog_level_select" + number);
    guideFinger->SetLocalPosition({picture->object->LocalPosition().x, 0, 0});
    guideFinger->SetActive(true);
    // The second recording names the stage and follows as the callback of the first, so the two do
    // not overlap.
    AudioHelper::PlayAudio(audioDub, "Main/one/dialog_not_learned",
                           WhileHere([this, number] { AudioHelper::PlayAudio(audioDub, "Main/one/dialog_lock_index" + number); }));
}

void MainOneDialog::ClickLevelIndex(int index) {
    if (index >= 0 && index < int(std::size(kOpensAt)) && studyLevel >= kOpensAt[index]) PackageSceneHelper::LoadScene("MainScene", true);
}
void MainOneDialog::HideClose() { imgClose->SetActive(false); }
void MainOneDialog::ClickClose() {
    // The callback runs while the dialog still exists.
    if (OnClose) OnClose();
    Destroy(object);
}
