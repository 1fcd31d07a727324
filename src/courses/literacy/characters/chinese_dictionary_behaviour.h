#pragma once
#include "content/level_preparation.h"
#include "courses/literacy/characters/character_screen.h"
#include "engine/ui/input_field.h"

// The dictionary: every character of the course and what the child knows of it. A tap on one opens its card, from which each
// of its four games can be played again.
class ChineseDictionaryBehaviour : public CharacterScreen {
public:
    ChineseDictionaryBehaviour() : CharacterScreen(true, true) {}

    Ref<SceneObject> btns, btnBG;  // the filters, and what shows which one is on
    Ref<InputField> inputField;
    Ref<SceneObject> searchIndex;  // the number of what was found
    Ref<Text> searchIndexTxt;

    Ref<SceneObject> dialog, dialogItem, dialogNull;  // the card, with a character or with "not found"
    Ref<Text> dialogTitle;
    Ref<Image> dialogWord, dialogImg;
    Ref<SceneObject> ren, xie, lian, xue;  // what was played already

    void OnClickBtns(int index);  // 0 all, 1 learned, 2 to be repeated, 3 still to come, 4 skipped
    void SearchChineseTxt();
    void OnClickDialogBtn(int type);  // 0 Recognize, 1 Study, 2 Practise, 3 Write
    void CloseDialog();
    void OnClickSkipWord();
    void OnClickX();

    void OnStart() override;

protected:
    void Tapped(ChineseDictionaryItem& item) override { ShowDialog(item.dictData); }

private:
    SC_PRIVATE;
    void MarkFilter(int index);
    void ShowDialog(const ChineseDictionaryData& data);
    void CheckComplete();

    ChineseDictionaryData onClickSelectData;  // on the card
    Shared<LevelPreparation> preparation;
    Ref<SceneObject> skipTip;
    static inline bool IS_READER = false;  // the title was spoken on this visit
};
