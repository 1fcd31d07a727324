/*
 * Turns the mistakes of two rounds of five questions into a result screen and into saved progress.
 * SetResult fills the ten cells, counts the mistakes for the score and then calls Record. Record
 * may have run already with the last answer, so the static `written` carries that fact from the
 * game to this screen. Both use CharacterOf, which ties a question number to one of the five
 * levels just before the test.
 */
#include "courses/literacy/test/exam_result.h"

#include "account/membership.h"
#include "anim/tween_util.h"
#include "base/application_util.h"
#include "courses/level/level_scene_helper.h"
#include "engine/motion/tween.h"
#include "engine/scene/resources.h"
#include "progress/characters/chinese_dictionary_service.h"
#include "progress/characters/chinese_skip_service.h"
#include "progress/stores/study_progress_service.h"
#include "shell/audio_helper.h"
#include "shell/services.h"

SC_CLASS(ExamResult, Component, imgResult, imgVom, imgPercent, textPercent, SetResult, ClickReplay, ClickBack, TweenOncomplete)

namespace {

using Knows = ChineseDictionaryUserInfo;

constexpr int kCharacters = 5, kAnswers = 10;
constexpr int kMostMistakes = 3;  // for a good result
constexpr int kStars = 3;

// A missing entry and a count of zero both mean a right answer.
bool IsWrong(const std::map<int, int>& mistakes, int question) {
    auto found = mistakes.find(question);
    return found != mistakes.end() && found->second > 0;
}

Shared<Sprite> Picture(const std::string& name) { return Load<Sprite>("Sprites/Exam/" + name); }

// With a test at level 12, question 1 gives level 7 (12 - 5 - 1 + 1) and question 5 gives level
// 11. The result is null if the dictionary has no character there.
const ChineseDictionaryInfo* CharacterOf(int question) {  // from 1
    return ChineseDictionaryService::getInstance().GetChineseByLevelId(LevelSceneHelper::LevelId - kCharacters - 1 + question);
}

}  // namespace

void ExamResult::Record(const std::map<int, int>& dicWrong, const std::map<int, int>& dicWrongSecond) {
    int test = LevelSceneHelper::LevelId;
    if (written.Find(test)) return;
    auto& progress = StudyProgressService::getInstance();
    if (written.Keep(test, !progress.CompleteGame(test))) ApplicationUtil::tempLevelId = 0;  // so that the map moves on to the next level

    // Holds up to two entries for a character. One that was wrong in the first round and right in
    // the second gets ToRepeat and later AllDone.
    std::vector<Knows> learned;
    int user = Membership::Instance().UserId();
    for (auto* round : {&dicWrong, &dicWrongSecond})
        for (int question = 1; question <= kCharacters; ++question) {
            auto* character = CharacterOf(question);
            if (!character || character->wordId < 1 || ChineseSkipService::getInstance().Has(character->wordId)) continue;
            learned.push_back(IsWrong(*round, question) ? Knows::ToRepeat(character->wordId, user) : Knows::AllDone(character->wordId, user));
        }
    ChineseDictionaryService::getInstance().UpdateStatus(learned);  // in this order: the second round decides
    // The stars don't depend on the mistakes: a finished test gets three.
    progress.UpdateProgressForLevel(test, StudyType::Game, 1, kStars);
}

void ExamResult::SetResult(const std::map<int, int>& dicWrong, const std::map<int, int>& dicWrongSecond) {
    int wrong = 0;
    for (int answer = 0; answer < kAnswers; ++answer) {
        // Answer 7, for example, is question 3 (7 % 5 + 1) of the second round and goes to cell 8.
        int question = answer % kCharacters + 1;
        bool isRight = !IsWrong(answer < kCharacters ? dicWrong : dicWrongSecond, question);
        wrong += !isRight;
        auto* character = CharacterOf(question);
        ShowAnswer(answer + 1, character ? character->word : "", isRight);
    }
    ShowScore(wrong);
    Record(dicWrong, dicWrongSecond);
    // Must come after Record, which needs the mark to see that this run was saved. Taking it lets
    // a replay of the same level be saved again.
    written.Take();
}

// Three mistakes give a fill of 0.7, "70%" and the good pictures and sound; four give "60%" and
// the bad ones.
void ExamResult::ShowScore(int wrong) {
    int right = kAnswers - wrong;
    imgPercent->fillAmount = float(right) / kAnswers;
    textPercent->text = std::to_string(right * 100 / kAnswers) + "%";
    std::string how = wrong <= kMostMistakes ? "good" : "bad";
    imgResult->sprite = Picture(how);
    imgVom->sprite = Picture("vom_" + how);
    AudioHelper::PlayAudio(object->GetOrAdd<AudioSource>(), "Exam/" + how);
}

void ExamResult::ShowAnswer(int cell, const std::string& character, bool isRight) {
    auto* word = object->FindBelow("examWord" + std::to_string(cell));
    if (!word) return;
    word->Need<Text>("Text")->text = character;
    word->Need<Image>("imgResult")->sprite = Picture(isRight ? "right" : "wrong");
}

void ExamResult::ClickReplay() {
    if (StudyTime::Of(currentAppType).IsTimeUp()) return ClickBack();
    LevelSceneHelper::CloseToolbar();  // the new one knows that the test has been completed before
    LevelSceneHelper::LoadExam();
}
void ExamResult::ClickBack() { LevelSceneHelper::ActionBack(); }

// ---------- The large picture comes in with a swing

void ExamResult::OnStart() { TweenUtil::ScaleTo(imgResult->object, object, {1.4f, 1.4f, 1.4f}, 0.3f, 0, "ZoomAdd"); }

void ExamResult::TweenOncomplete(const std::string& param) {
    // The swing started below reports its own end under another name, which must not start it
    // again.
    if (param != "ZoomAdd") return;
    TweenUtil::PunchRotation(imgResult->object, object, {1, 1, 30}, 1, 0, "PunchRotation");
    // The swing takes one second. Shrinking starts halfway and takes the other half, so both end
    // together.
    After(0.5, [this] { Tween::ScaleTo(imgResult->object, 1, 0.5f); });
}
