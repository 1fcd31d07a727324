/*
 * Plays the spoken question of a level and repeats it until it is answered. The Show methods make
 * a prompt ready with BeginPrompt, and the caller then brings the sound through PlayAudioPath or
 * PlayAudioClip. When a sound ends, StopSoundAnim sets waitTime to 0, and RepeatWhenQuiet counts
 * up from there. A touch sets the count back to 0, and an answer sets isStop, which ends both taps
 * and repeats.
 */
#include "courses/level/spoken_prompt.h"

#include "base/kept_picture.h"
#include "content/level_catalogues.h"
#include "courses/level/level_scene_helper.h"
#include "engine/input/input.h"
#include "engine/io/files.h"
#include "engine/io/preferences.h"
#include "engine/scene/template.h"
#include "hotfix/bundle_cache.h"
#include "progress/characters/chinese_dictionary_service.h"

SC_CLASS(SpokenPrompt, Component, animatorSound, isStop, PlayAudioPath, PlayAudioClip, ClickSpeaker, StopSpeaker)
SC_CLASS(ToolBarSpeaker, SpokenPrompt, imgWord, ShowSpeaker)
SC_CLASS(LevelWord, SpokenPrompt, firstWord, secondWord, firstQuestion, secondQuestion, imgFirstWord, imgSecondWord, ShowWord, AnswerRight,
         ClickSpell, StopWord)
SC_CLASS(LevelWordTips, Component, animator, maxLoopCounts)
SC_CLASS(LevelSpell, SpokenPrompt, imgSpell, ShowSpell, ClickSpell, StopSpell)

namespace {

constexpr int kQuietSeconds = 3, kRepeats = 2;
constexpr char kWordTipsShown[] = "UserDefaultKey_ShowWordTips";
constexpr Vec3 kTipsAtFirst{-52, 2.4f, 0}, kTipsAtSecond{45.8f, 2.4f, 0};

// Shows a picture of the pack. If it can't be read, the image stays as it is.
Task<> Show(Ref<Image> image, std::string folder, std::string name) {
    if (!IsPlainFileName(name)) co_return;
    auto picture = co_await ReadPicture(folder + name + ".png");
    if (!picture) LogWarning("Error Downloading Texture2D " + folder + name);
    // The image may have gone while the picture was being read, so it is checked after the wait.
    if (!picture || !image) co_return;
    image->sprite = Make<Sprite>(picture);
    image->SetEnabled(true);
}

}  // namespace

// ---------- Shared by all prompts

void SpokenPrompt::PlayAudioPath(AudioSource* source, const std::string& audioPath, Action whenHeard) {
    // An empty path becomes a null clip, for which PlaySoundAnim calls whenHeard at once.
    PlayAudioClip(source, audioPath.empty() ? nullptr : ResourcesUtil::Load<AudioClip>(audioPath), std::move(whenHeard));
}
void SpokenPrompt::PlayAudioClip(AudioSource* source, Shared<AudioClip> clip, Action whenHeard) {
    audioSource = source;
    audioClip = std::move(clip);
    actionPlayEnd = std::move(whenHeard);
    PlaySoundAnim();
}

void SpokenPrompt::ClickSpeaker() {
    if (!isStop) PlaySoundAnim();
}

void SpokenPrompt::PlaySoundAnim() {
    // Cancels the timer of a sound under way, which would otherwise call StopSoundAnim in the
    // middle of the new one.
    playing.Stop();
    if (!audioClip || !audioSource) return StopSoundAnim();
    if (animatorSound) animatorSound->Play("2");
    audioSource->Play(audioClip);
    playing = After(audioClip->Length(), [this] { StopSoundAnim(); });
}
void SpokenPrompt::StopSoundAnim() {
    playing = {};
    if (animatorSound) animatorSound->Play("1");
    waitTime = 0;
    // Emptied before the call, since the callback may start the next question and set an
    // actionPlayEnd of its own. Repeats then find it empty.
    if (auto heard = std::exchange(actionPlayEnd, {})) heard();
}

void SpokenPrompt::BeginPrompt() {
    autoPlayTimes = 0;
    isStop = false;
}

void SpokenPrompt::OnStart() {
    Every(1, [this] { RepeatWhenQuiet(); });
}
void SpokenPrompt::OnFrame() {
    if (Input::PointerWentDown()) waitTime = 0;
}
void SpokenPrompt::RepeatWhenQuiet() {
    // After a sound, the ticks count 1, 2, 3 and return; the fourth goes on, so the repeat comes
    // three to four seconds after the end. The count then stays empty until that sound ends or a
    // touch restarts it.
    if (isStop || !waitTime || ++*waitTime <= kQuietSeconds) return;
    waitTime.reset();
    if (!audioClip || playing.IsRunning() || autoPlayTimes >= kRepeats) return;
    ++autoPlayTimes;
    PlaySoundAnim();
}

// ---------- On the tool bar

void ToolBarSpeaker::ShowSpeaker(int wordIndex, bool showWord) {
    BeginPrompt();
    // In level 12, wordIndex 1 asks for level 7 and wordIndex 5 for level 11.
    auto* character = ChineseDictionaryService::getInstance().GetChineseByLevelId(LevelSceneHelper::LevelId - 6 + wordIndex);
    showWord = showWord && character;
    imgWord->object->SetActive(showWord);
    if (showWord) imgWord->sprite = Load<Sprite>("Sprites/ChineseNew/1200/" + character->word);
}

// ---------- Words

void LevelWord::ShowWord(const std::string& firstPic, const std::string& secondPic, int index) {
    if (Preferences::GetInt(kWordTipsShown) == 0) {
        tips = Spawn("Prefabs/Level/LevelWordTips", object);
        tips->name = "LevelWordTips";
        tips->SetSiblingIndex(1);
        tips->SetLocalPosition(index == 2 ? kTipsAtSecond : kTipsAtFirst);
        Preferences::SetInt(kWordTipsShown, 1);
    }
    BeginPrompt();
    studyIndex = index;
    auto folder = LevelResService::getInstance().GetCommonPath(LevelSceneHelper::LevelId) + "level_word/";
    Start(Show(imgFirstWord, folder, firstPic));
    Start(Show(imgSecondWord, folder, secondPic));
    ShowAnswer(false);
}

// With studyIndex 2, the first word is visible from the start and the second is replaced by its
// question mark. Once shown is true, both words are visible and both marks hidden.
void LevelWord::ShowAnswer(bool shown) {
    bool isSecond = studyIndex == 2;
    firstWord->SetActive(isSecond || shown);
    firstQuestion->SetActive(!isSecond && !shown);
    secondWord->SetActive(!isSecond || shown);
    secondQuestion->SetActive(isSecond && !shown);
}

void LevelWord::AnswerRight() {
    // Ends taps and repeats, but a sound under way plays on and its callback still runs.
    StopSpeaker();
    if (tips) Destroy(tips);
    ShowAnswer(true);
}

void LevelWordTips::OnFrame() {
    // The tip freezes here but stays on the screen until AnswerRight destroys it.
    if (animator->NormalizedTime() >= maxLoopCounts) animator->speed = 0;
}

// ---------- Spellings

void LevelSpell::ShowSpell(const std::string& picName) {
    BeginPrompt();
    Start(Show(imgSpell, LevelSceneHelper::GetGameCommonPath() + "level_spell/", picName));
}
