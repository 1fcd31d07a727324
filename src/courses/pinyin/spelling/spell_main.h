#pragma once
#include "courses/pinyin/lesson_texts.h"
#include "engine/audio/audio_clip.h"
#include "engine/skeleton/armature_view.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

// A button with a letter or a final.
struct SpellCharacter_Mode {
    Ref<SceneObject> _character;
    int _character_type = 0;  // index in the `AlphabeticList`
    bool _isUsed = false;     // it can't be tapped
};

// The spelling game: the child hears a word, picks its letters in order and then the tone, and hears the word again letter by
// letter. Screens set the lesson, then open "SpellScene".
class Spell_Main : public Component {
public:
    static inline int spellIndex = 1;  // number of the lesson within the course
    static inline int levelId = 0;     // if above 0: all spelling lessons of this level

    Shared<AudioClip> wrong_audio1, wrong_audio2, wrong_audio3, wrong_audio4, wrong_audio5;

    // The name of the object to tap next. Empty while taps aren't accepted.
    std::string Answer() const;

    void OnStart() override;
    void OnFrame() override;

private:
    SC_PRIVATE;
    SceneObject* Part(const std::string& name) const;
    Image* Letter(size_t index) const;  // `index` is the letter's place in the word
    Image* ToneMark() const;
    const Word_Detail& Word() const { return configInfo.words[size_t(_word_index)]; }
    bool IsFilled() const { return _choosedCharacter_finish_index == std::ssize(Word().spells); }

    bool IsLastWord() const { return _word_cur_index == std::ssize(configInfo.words); }

    void ShowWord();
    void BeginWord();
    std::vector<int> Choices() const;
    int WantedType() const;  // index of the next piece in the `AlphabeticList`
    void Invite();
    void ShowAnswer();  // makes the right button wriggle
    void Tapped(const std::string& name);
    void Cheer();
    void FillLetters(int count);
    void WriteDown() const;
    void ShowTone();

    Task<> SayWord();
    Task<> PickedRight();
    Task<> PickedWrong(Ref<SceneObject> button);
    Task<> ReadAloud();
    Task<> NextWord();
    Task<> End();

    Word_Mode configInfo;
    std::vector<SpellCharacter_Mode> chooseSpellList;
    std::vector<int> positions;  // which of the six places the word's letters use
    Ref<ArmatureView> _chinese_speaker, _spell_vom, _spell_nol;
    int _word_index = 0, _word_cur_index = 1;  // index of the word, and how many words have been started
    int _character_finish_index = 0;           // number of pieces picked
    int _choosedCharacter_finish_index = 0;    // number of letters shown
    int wrongInARow = 0;
    double quietSince = 0;                     // since when the game has been waiting for a tap
    int invitations = 0;                       // since the last tap
    bool isTouched = false;                    // taps are accepted
    bool chineseAudioPlaying = false;
};
