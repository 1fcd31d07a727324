#pragma once
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "progress/characters/chinese_records.h"

// A cell in the grid of characters. It shows either a character (known, to repeat, skipped or new) or, at the end of a row, the
// number of the row's last character.
class ChineseDictionaryItem : public Component {
public:
    // Settings that the screen reads once for all cells.
    struct Look {
        bool isMaster = true;  // characters to repeat have their own look
        int studiedWord = 0;   // word id of the character being learned, whose cell is framed; 0: none
    };
    static ChineseDictionaryData RowMarker(int number) { return {.word = "!!", .levelId = number}; }

    Ref<Image> img, wordImg, selectImg;
    Ref<SceneObject> indexImg, skipImg, unMasterImg;
    Ref<Text> indexTxt;
    ChineseDictionaryData dictData;
    std::function<void(ChineseDictionaryItem& item)> ItemAction;

    void SetItemData(const ChineseDictionaryData& data, const Look& look);
    void OnClickItem();

private:
    SC_PRIVATE;
    Task<> ShowWord();
};
