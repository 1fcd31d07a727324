#pragma once
#include "courses/pinyin/lesson_texts.h"
#include "engine/audio/audio_clip.h"
#include "engine/skeleton/armature_view.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

// A button that offers a letter or final.
struct SpellCharacter_Mode {
    Ref<SceneObject> _character;
    int _character_type = 0;  // in the `AlphabeticList`
    bool _isUsed = false;     // can't be tapped
};

// The spelling game: a word is heard, the child picks its letters in their order and then the tone, and hears it once more,
// letter by letter. Screens set which lesson, then open "SpellScene".
class Spell_Main : public Component {
public:
    static inline int spellIndex = 1;  // of the lesson, through the course
    static inline int levelId = 0;     // above 0: all that this level spells

    Shared<AudioClip> wrong_audio1, wrong_audio2, wrong_audio3, wrong_audio4, wrong_audio5;

    // What would be right now: an object's name. None while taps aren't taken.
    std::string Answer() const;

    void OnStart() override;
    void OnFrame() override;

private:
    SC_PRIVATE;
    SceneObject* Part(const std::string& name) const;
    Image* Letter(size_t index) const;  // by its place in the word
    Image* ToneMark() const;
    const Word_Detail& Word() const { return configInfo.words[size_t(_word_index)]; }
    bool IsFilled() const { return _choosedCharacter_finish_index == std::ssize(Word().spells); }

    bool IsLastWord() const { return _word_cur_index == std::ssize(configInfo.words); }

    void ShowWord();
    void BeginWord();
    std::vector<int> Choices() const;
    int WantedType() const;  // of the piece that comes next
    void Invite();
    void ShowAnswer();  // its button wriggles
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
    std::vector<int> positions;  // of the word's letters among the six places
    Ref<ArmatureView> _chinese_speaker, _spell_vom, _spell_nol;
    int _word_index = 0, _word_cur_index = 1;  // among the words; how many were begun
    int _character_finish_index = 0;           // pieces that were picked
    int _choosedCharacter_finish_index = 0;    // letters that stand there
    int wrongInARow = 0;
    double quietSince = 0;                     // while the game waits for a tap
    int invitations = 0;                       // since the last touch
    bool isTouched = false;                    // taps are taken
    bool chineseAudioPlaying = false;
};
