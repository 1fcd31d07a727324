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
    int index = 0;             // of its button; all have different ones
    bool writeEnable = false;  // it is written; others are shown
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

// The letter dictionary: whichever letter is tapped is said, and written or shown.
class MainManager : public Component {
public:
    void WordButtonEvent(const WordInformation& wordInfo);
    void OnToneButtonClick();     // films: tone marks, and letters that look alike
    void OnMistakeButtonClick();
    void OnAudioButtonClick();    // says it again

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

// A letter to be tapped.
class WordButton : public Component {
public:
    WordType typeIndex = WordType::YunMu;
    int lineIndex = 0, index = 0;

    void InitButton(const WordInformation& wordInfo, MainManager& manager);
};
