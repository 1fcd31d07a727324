#pragma once
#include "engine/audio/audio_source.h"
#include "engine/prelude.h"

namespace engine {
class ArmatureView;
}
class DrawWord;

// ---------- The text "config/DictionaryConfig/WordInformation": letters by table and row
enum class WordType : int32_t { YunMu, ShengMu, ZhengTiRenDu };  // finals, initials, whole syllables
SC_ENUM(WordType, YunMu, ShengMu, ZhengTiRenDu)

struct WordInformation {
    int index = 0;             // unique number of its button
    bool writeEnable = false;  // true: the letter is written; false: it is only shown
    std::string word, remarks;
};
struct LineListInformation {
    int lineIndex = 0;
    std::vector<WordInformation> lineData;
};
struct TypeListInformation {
    WordType type = WordType::YunMu;
    std::string typeName;
    std::vector<LineListInformation> wordData;
};
struct WordDictionaryDataSpell {
    std::string texturePath, audioPath;
    std::vector<TypeListInformation> data;
};

// The letter dictionary: a tap on a letter speaks it, and writes or shows it.
class MainManager : public Component {
public:
    void WordButtonEvent(const WordInformation& wordInfo);
    void OnToneButtonClick();     // these two play films: about tone marks, and about letters that look alike
    void OnMistakeButtonClick();
    void OnAudioButtonClick();    // repeats the letter

    void OnStart() override;

private:
    SC_PRIVATE;
    void InitScene(const WordDictionaryDataSpell& data);
    void Say(const std::string& word);
    Task<> PlayAudio(std::string word);
    void ShowWordText(const std::string& word);
    Task<> ShowWortTextAnimation();
    void ResetWordText();

    Ref<DrawWord> m_DrawWord;
    Ref<ArmatureView> speaker;
    Ref<SceneObject> wordText;   // the large letter
    int m_CurrentWordIndex = -1;
    std::string currentWord;
    bool m_IsPlayingAudio = false;
    TaskHandle speaking, pulsing;
};

// The button of a letter.
class WordButton : public Component {
public:
    WordType typeIndex = WordType::YunMu;
    int lineIndex = 0, index = 0;

    void InitButton(const WordInformation& wordInfo, MainManager& manager);
};
