#pragma once
#include "courses/literacy/characters/chinese_dictionary_item.h"
#include "engine/audio/audio_source.h"
#include "ui/lists/ui_vertical.h"

// The common part of the dictionary and the skip list: all characters of the course in a grid, with a tab for every two
// hundred. It opens at the character that the child is learning.
class CharacterScreen : public Component {
public:
    static constexpr int kOfTab = 200, kOfRow = 5;

    Ref<AudioSource> audioDub;
    Ref<UIVertical> vertical;
    Ref<SceneObject> tab;  // one button per tab; its first two children are the "closed" and the "open" look
    int tabIndex = 0;

    void OnTabClick(int index);

    void OnWake() override;

protected:
    SC_PRIVATE;
    // With `endsRows`, each row ends with a number.
    explicit CharacterScreen(bool isMaster, bool endsRows) : endsRows(endsRows), look{.isMaster = isMaster} {}

    virtual void Tapped(ChineseDictionaryItem& item) = 0;

    void ShowTabs(std::vector<ChineseDictionaryData> all);            // shows the part of `all` that belongs to the open tab
    void ShowList(std::vector<ChineseDictionaryData> list);           // shows exactly this list and hides the tabs
    void OpenAtStudied(std::vector<ChineseDictionaryData> all);

    const bool endsRows;
    ChineseDictionaryItem::Look look;

private:
    void Fill(std::vector<ChineseDictionaryData> list, bool hasMarkers);
    void ScrollTo(int row);

    std::vector<ChineseDictionaryData> chineseDatas, shown;
    std::vector<Shared<Sprite>> icons;  // kept loaded, so that scrolling reads no files
};
