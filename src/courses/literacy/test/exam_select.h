#pragma once
#include "engine/audio/audio_source.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "progress/characters/chinese_records.h"
#include "ui/lists/ui_vertical.h"

// What the selection tells the game.
struct ExamChoice {
    static constexpr char kWords[] = "exam_select_word_id";  // "3 14 15 92 65 "; there while a chosen test is played

    static bool IsByEar();              // five questions, all spoken; else ten, of which the first five are written too
    static bool WasMade();
    static std::vector<int> WordIds();  // in the order in which they were chosen
    static void Forget();
};

// A character that can be chosen.
class ExamItem : public Component {
public:
    Ref<SceneObject> select, icon;  // chosen; to be repeated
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

// Brings the screen below in its shape for this device.
class ExamSelectMain : public Component {
public:
    void OnWake() override;
};

// A child chooses five characters that it has met, and how they are asked for.
class ExamSelect : public Component {
public:
    Ref<UIVertical> vertical;
    Ref<SceneObject> selectItems;          // a slot for each of the five
    Ref<Text> selectCount, note;
    Ref<SceneObject> startBtn;
    Ref<SceneObject> allBtn, unCompBtn;    // look of the open tab: all, and those to be repeated
    Ref<SceneObject> leftBtn, rightBtn;    // look of the chosen way: ten questions, or five
    Ref<SceneObject> dialog;               // five are enough
    Ref<AudioSource> audio;

    void ClickAllBtn();
    void ClickUncompBtn();
    void OnClickSelectItem(int index);  // gives it back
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
    std::vector<int> selectWords;  // ids, in the order in which they were chosen
    static constexpr size_t kCharacters = 5;
};
