#pragma once
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "progress/characters/chinese_records.h"

// A cell of the grid of characters: one that the child knows, repeats, skips or will learn; or at the end of a row, the
// number that the row ends with.
class ChineseDictionaryItem : public Component {
public:
    // What the screen reads once for all cells.
    struct Look {
        bool isMaster = true;  // characters to be repeated have a look of their own
        int studiedWord = 0;   // that the child learns now: its cell has a frame; 0 for none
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
