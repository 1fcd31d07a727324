#pragma once
#include "content/level_preparation.h"
#include "courses/literacy/characters/character_screen.h"
#include "engine/ui/input_field.h"

// The dictionary: every character of the course and how well the child knows it. A tap on a character opens its card, from
// which its four games can be played again.
class ChineseDictionaryBehaviour : public CharacterScreen {
public:
    ChineseDictionaryBehaviour() : CharacterScreen(true, true) {}

    Ref<SceneObject> btns, btnBG;  // the filter buttons, and the marker on the active one
    Ref<InputField> inputField;
    Ref<SceneObject> searchIndex;  // the number of the character that was found
    Ref<Text> searchIndexTxt;

    Ref<SceneObject> dialog, dialogItem, dialogNull;  // the card, showing a character or "not found"
    Ref<Text> dialogTitle;
    Ref<Image> dialogWord, dialogImg;
    Ref<SceneObject> ren, xie, lian, xue;  // badges for the games that have been played

    void OnClickBtns(int index);  // 0 all, 1 learned, 2 to repeat, 3 still to come, 4 skipped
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

    ChineseDictionaryData onClickSelectData;  // the character on the card
    Shared<LevelPreparation> preparation;
    Ref<SceneObject> skipTip;
    static inline bool IS_READER = false;  // the title has been read aloud on this visit
};
