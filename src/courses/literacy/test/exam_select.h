#pragma once
#include "engine/audio/audio_source.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "progress/characters/chinese_records.h"
#include "ui/lists/ui_vertical.h"

// The child's choice, which the selection screen passes to the game.
struct ExamChoice {
    static constexpr char kWords[] = "exam_select_word_id";  // word ids, "3 14 15 92 65 "; exists while a chosen test is being played

    static bool IsByEar();              // true: five spoken questions; false: ten, of which the first five are also written
    static bool WasMade();
    static std::vector<int> WordIds();  // in the order of choice
    static void Forget();
};

// A character in the selection.
class ExamItem : public Component {
public:
    Ref<SceneObject> select, icon;  // the marks for "chosen" and "to repeat"
    Ref<Image> wordImg;
    ChineseDictionaryData dictData;
    std::function<void(ExamItem& item)> ItemAction;
    bool isSelect = false;

    void InitData(const ChineseDictionaryData& data);
    void OnSelect(bool isS);
    void OnClickItem();

private:
    SC_PRIVATE;
    Task<> ShowWord();
};

// Spawns the selection screen in the layout for this device.
class ExamSelectMain : public Component {
public:
    void OnWake() override;
};

// The child chooses five characters that it has met, and the kind of questions.
class ExamSelect : public Component {
public:
    Ref<UIVertical> vertical;
    Ref<SceneObject> selectItems;          // one slot for each of the five
    Ref<Text> selectCount, note;
    Ref<SceneObject> startBtn;
    Ref<SceneObject> allBtn, unCompBtn;    // highlights of the tabs: all characters, and those to repeat
    Ref<SceneObject> leftBtn, rightBtn;    // highlights of the kinds: ten questions, or five
    Ref<SceneObject> dialog;               // says that five are enough
    Ref<AudioSource> audio;

    void ClickAllBtn();
    void ClickUncompBtn();
    void OnClickSelectItem(int index);  // removes the character from its slot
    void OnClickLeftBtn();
    void OnClickRightBtn();
    void StartGame();
    void OnclickBack();

    void OnStart() override;

private:
    SC_PRIVATE;
    void OpenTab(const std::vector<ChineseDictionaryData>& dataList, bool isAll);
    void SelectItem(ExamItem& item);
    void ShowSelected();
    void ChooseMode(bool isByEar);
    Task<> ShowDialog();
    bool IsSelected(const std::string& word) const;

    std::vector<std::optional<ChineseDictionaryData>> slots{kCharacters};
    std::vector<int> selectWords;  // word ids in the order of choice
    static constexpr size_t kCharacters = 5;
};
