/*
 * Shows the five characters learned last with a spoken invitation, then leads to a test or closes.
 * Accepting drops any earlier choice of characters and picks the next scene by how many entries
 * GetListNoExam still holds. Declining closes at once or only after the parental gate, depending
 * on a stored setting.
 */
#include "courses/literacy/test/exam_hint_dialog.h"

#include "base/application_util.h"
#include "base/preference_keys.h"
#include "courses/literacy/test/exam_select.h"
#include "engine/io/preferences.h"
#include "engine/scene/resources.h"
#include "progress/characters/chinese_dictionary_service.h"
#include "progress/stores/study_progress_service.h"
#include "shell/audio_helper.h"
#include "shell/game_manager.h"
#include "shell/package_scene_helper.h"

SC_CLASS(ExamHintDialog, MapInvitation, audioDub, text1, text2, text3, text4, text5, ClickGoExam, ClickClose)

// Shows the characters that were learned last.
void ExamHintDialog::OnWake() {
    auto* speaker = Find("Audio Source");
    if (!audioDub && speaker) audioDub = speaker->Get<AudioSource>();
    AudioHelper::PlayAudio(audioDub, "Main/new/exam_hint_dialog");

    const Ref<Image>* imgTextList[] = {&text1, &text2, &text3, &text4, &text5};
    auto done = StudyProgressService::getInstance().GetList();
    if (done.size() < std::size(imgTextList)) return;
    // The list is read from its end, so text1 shows the last entry and text5 the fifth from the
    // end. The iterator moves on even if a level has no character, and that image then keeps its
    // old sprite.
    auto level = done.rbegin();
    for (auto* image : imgTextList)
        if (auto* character = ChineseDictionaryService::getInstance().GetChineseByLevelId((*level++)->LevelId))
            (*image)->sprite = Load<Sprite>("Sprites/ChineseNew/1200/" + character->word);
}

void ExamHintDialog::ClickGoExam() {
    constexpr size_t kCharacters = 5;
    ApplicationUtil::examEntrance = 1;
    ExamChoice::Forget();  // left over if the app was closed during a game
    // Four entries lead to ExamScene, five or more straight to the game.
    if (StudyProgressService::getInstance().GetListNoExam().size() < kCharacters) return PackageSceneHelper::LoadScene("ExamScene", true);
    PackageSceneHelper::LoadExamGameScene();
}

void ExamHintDialog::ClickClose() {
    if (Preferences::GetInt(UserDefaultKey::ExamNeedVerify, 1) != 1) return Close();
    GameManager::Instance()->ShowParentalgate2(WhileHere([this] { Close(); }), {}, {}, "需家长验证是否不进行测试");
}
void ExamHintDialog::Close() {
    // The callback runs before the object is destroyed.
    if (actionClose) actionClose();
    Destroy(object);
}
