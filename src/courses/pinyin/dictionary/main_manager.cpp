/*
 * Runs the dictionary page: it fills the letter buttons from a JSON text and reacts to taps on
 * them. `OnStart` looks up the parts of the scene, then `InitScene` matches the entries of the
 * text to buttons. A tap arrives in `WordButtonEvent`, which starts the voice, clears what the
 * previous letter left behind, and either hands the letter to `DrawWord` or shows its picture with
 * a short pulse. Voice and pulse are tasks whose handles are kept, so that a new letter can cut
 * them off.
 */
#include "courses/pinyin/dictionary/main_manager.h"

#include "courses/pinyin/dictionary/draw_word.h"
#include "engine/audio/speech.h"
#include "engine/io/json.h"
#include "engine/motion/tween.h"
#include "engine/scene/resources.h"
#include "engine/skeleton/armature_view.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "shell/game_manager_spell.h"
#include "shell/spell_scenes.h"

SC_RECORD(WordInformation, index, writeEnable, word, remarks)
SC_RECORD(LineListInformation, lineIndex, lineData)
SC_RECORD(TypeListInformation, type, typeName, wordData)
SC_RECORD(WordDictionaryDataSpell, texturePath, audioPath, data)
SC_CLASS(MainManager, Component, OnToneButtonClick, OnMistakeButtonClick, OnAudioButtonClick)
SC_CLASS(WordButton, Component, typeIndex, lineIndex, index)

namespace {

constexpr const char* kData = "config/DictionaryConfig/WordInformation";
constexpr float kSmall = 0.8f;       // smallest scale of the pulsing letter
constexpr double kPulse = 1;         // seconds in each direction
constexpr double kBeforePulse = 0.5;

// Drawn as children write it, since fonts have other forms of a and g.
Shared<Sprite> PictureOf(const std::string& text) { return Load<Sprite>("letters/letter_" + text); }

// The choice of film travels in a static, so it is set before the scene is loaded.
void OpenFilm(SingleVideoTypeSpell film) {
    ApplicationUtilSpell::singleVideoType = film;
    LoadSpellScene("SingleVideoScene", false);
}

}  // namespace

void MainManager::OnStart() {
    if (auto* host = GameManagerSpell::Instance()) host->ShowBtnBack();
    PlayOnce(Load<AudioClip>("Audios/main/main_dictionary"));
    m_DrawWord = FindComponent<DrawWord>();
    wordText = object->Need("WordText");
    speaker = object->FindBelow("dblaba")->Need<ArmatureView>();
    object->Need<Button>("Default/btn-tone")->onClick.Add(this, &MainManager::OnToneButtonClick);
    object->Need<Button>("Default/btn-mistake")->onClick.Add(this, &MainManager::OnMistakeButtonClick);
    object->Need<Button>("Default/btn-audio")->onClick.Add(this, &MainManager::OnAudioButtonClick);
    // Needs `wordText`, which was looked up above.
    ResetWordText();

    auto text = Load<TextAsset>(kData);
    auto data = FromJson<WordDictionaryDataSpell>(text ? text->text : "");
    if (data) InitScene(*data);
    else LogError(std::string(kData) + ": " + data.Error().details);
}

void MainManager::InitScene(const WordDictionaryDataSpell& data) {
    auto buttons = object->GetAllBelow<WordButton>();
    for (auto& table : data.data)
        for (auto& line : table.wordData)
            for (auto& letter : line.lineData) {
                // Table, row and index must all agree. An entry without such a button is skipped,
                // and a button without an entry gets neither a picture nor a reaction to taps.
                auto isOfLetter = [&](auto* b) { return b->typeIndex == table.type && b->lineIndex == line.lineIndex && b->index == letter.index; };
                if (auto button = std::ranges::find_if(buttons, isOfLetter); button != buttons.end()) (*button)->InitButton(letter, *this);
            }
}

void WordButton::InitButton(const WordInformation& wordInfo, MainManager& manager) {
    object->Need<Image>("Letter")->sprite = PictureOf(wordInfo.word);
    // The handler keeps its own copy of the entry, because the parsed data is gone when `OnStart`
    // returns.
    Need<Button>()->onClick.Add(&manager, [&manager, wordInfo] { manager.WordButtonEvent(wordInfo); });
}

// ---------- A letter

void MainManager::WordButtonEvent(const WordInformation& wordInfo) {
    // A second tap on the same letter does nothing, so the writing isn't restarted;
    // `OnAudioButtonClick` is the way to hear it again. Only the index is compared, so it must be
    // unique across all tables.
    if (wordInfo.index == m_CurrentWordIndex) return;
    m_CurrentWordIndex = wordInfo.index;
    auto& word = currentWord = wordInfo.word;
    Say(word);
    object->Need("Default/Bird")->SetActive(false);  // makes way for the first letter
    object->Need<Text>("Default/text-remarks")->text = wordInfo.remarks;
    auto* thrice = object->Need<Image>("Default/text-word");
    thrice->sprite = PictureOf(word + " " + word + " " + word);
    thrice->object->SetActive(true);
    // The previous letter may have been written or shown, so both displays are cleared before
    // either is used.
    ResetWordText();
    m_DrawWord->ResetDrawWord();
    if (wordInfo.writeEnable) m_DrawWord->ButtonClickEvent(word);
    else ShowWordText(word);
}

void MainManager::Say(const std::string& word) {
    speaking.Stop();
    speaking = Start(PlayAudio(word));
}

// The word is taken by value since the task outlives the call, and `currentWord` may change while
// the voice loads.
Task<> MainManager::PlayAudio(std::string word) {
    auto voice = co_await LoadVoice("Audios/DictionaryAudios/" + word);
    if (!voice) co_return;
    m_IsPlayingAudio = true;
    Need<AudioSource>()->Play(voice);
    speaker->Play("2", 0);
    // `Play` doesn't hold up the task, so it waits for the length of the voice before the speaker
    // changes its animation.
    co_await Seconds(voice->Length());
    m_IsPlayingAudio = false;
    speaker->Play("1", 1);
}

void MainManager::OnAudioButtonClick() {
    if (!m_IsPlayingAudio && !currentWord.empty()) Say(currentWord);
}

void MainManager::ShowWordText(const std::string& word) {
    wordText->Need<Image>()->sprite = PictureOf(word);
    wordText->SetActive(true);
    pulsing = Start(ShowWortTextAnimation());
}

Task<> MainManager::ShowWortTextAnimation() {
    co_await Seconds(kBeforePulse);
    // The pulse happens once: after half a second the letter shrinks to 0.8 and grows back to 1,
    // one second each way, so it ends 2.5 seconds after it appeared.
    co_await Tween::ScaleTo(wordText.Get(), kSmall, kPulse).Ease(Ease::Linear);
    co_await Tween::ScaleTo(wordText.Get(), 1, kPulse).Ease(Ease::Linear);
}

void MainManager::ResetWordText() {
    // The task goes first, so that it can't start its second tween after the first is stopped. An
    // interrupted tween leaves a scale between 0.8 and 1, hence the reset to 1.
    pulsing.Stop();
    Tween::StopAll(wordText.Get());
    wordText->SetLocalScale(1);
    wordText->SetActive(false);
}

// ---------- Films

void MainManager::OnToneButtonClick() { OpenFilm(SingleVideoTypeSpell::Dictionary1); }
void MainManager::OnMistakeButtonClick() { OpenFilm(SingleVideoTypeSpell::Dictionary2); }
