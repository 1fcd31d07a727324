/*
 * Shows a level's character and says it before the first module opens. ShowAndSay runs as one
 * task: picture, first animation, voice alongside the second animation, then LoadFirstScene. It
 * reads LevelId, which must be set before the scene starts.
 */
#include "courses/level/level_title.h"

#include "base/kept_picture.h"
#include "courses/level/level_scene_helper.h"
#include "engine/io/files.h"
#include "engine/scene/resources.h"
#include "progress/characters/chinese_dictionary_service.h"
#include "shell/audio_helper.h"

SC_CLASS(LevelTitle, Component, animTitle, display, audioDub, AudioDubSound, PlaySweetConeAnimator)

void LevelTitle::OnStart() { Start(ShowAndSay()); }

Task<> LevelTitle::ShowAndSay() {
    // A level without a character gives an empty word, which turns off both fallbacks below.
    auto* character = ChineseDictionaryService::getInstance().GetChineseByLevelId(LevelSceneHelper::LevelId);
    std::string word = character ? character->word : "", folder = LevelSceneHelper::GetStudyPath();
    co_await ShowPicture(folder + "title.png", word);
    animTitle->Play("1");
    co_await EndOf("1");
    animTitle->Play("2");
    co_await Say(folder + "1.mp3", word);
    // Waits only for what is left of the animation; if the voice took longer, this returns at
    // once.
    co_await EndOf("2");
    LevelSceneHelper::LoadFirstScene();
}

// If the pack lacks the picture or the voice, the character itself is shown and read aloud.
Task<> LevelTitle::ShowPicture(std::string file, std::string word) {
    Shared<Texture> picture;
    if (FileExists(file)) picture = co_await ReadPicture(file);
    if (picture) display->sprite = Make<Sprite>(picture);
    else if (!word.empty()) display->sprite = Load<Sprite>("Sprites/ChineseNew/1200/" + word);
}
Task<> LevelTitle::Say(std::string file, std::string word) {
    bool wasHeard = false;
    if (FileExists(file)) co_await AudioHelper::PlayDownloadAudio(audioDub, file, [&] { wasHeard = true; });
    // wasHeard stays false if the file is absent or its callback never ran, and then the built-in
    // clip of the word is played.
    if (wasHeard || word.empty()) co_return;
    auto spoken = Load<AudioClip>(word);
    audioDub->Play(spoken);
    co_await Seconds(LengthOf(spoken));
}

Task<> LevelTitle::EndOf(std::string state) {
    while (animTitle->IsInState(state) && animTitle->NormalizedTime() < 1) co_await NextFrame();
}

// Runs as a task of its own, so the bell and the voice after it don't hold up ShowAndSay.
void LevelTitle::PlaySweetConeAnimator() { Start(PlaySounds()); }
Task<> LevelTitle::PlaySounds() {
    auto bell = Load<AudioClip>("Audios/LevelTitle/dengdeng");
    AudioDubSound->Play(bell);
    co_await Seconds(LengthOf(bell));
    AudioHelper::PlayAudio(AudioDubSound, "LevelTitle/vom_ha");
}
