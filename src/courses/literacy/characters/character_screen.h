#pragma once
#include "courses/literacy/characters/chinese_dictionary_item.h"
#include "engine/audio/audio_source.h"
#include "ui/lists/ui_vertical.h"

// What the dictionary and the skip list have in common: all characters of the course in a grid, with a tab for each two
// hundred. It opens at the one that the child learns now.
class CharacterScreen : public Component {
public:
    static constexpr int kOfTab = 200, kOfRow = 5;

    Ref<AudioSource> audioDub;
    Ref<UIVertical> vertical;
    Ref<SceneObject> tab;  // a button for each tab, with a look for "closed" and one for "open" as its first children
    int tabIndex = 0;

    void OnTabClick(int index);

    void OnWake() override;

protected:
    SC_PRIVATE;
    // With `endsRows`, a number stands at the end of each row.
    explicit CharacterScreen(bool isMaster, bool endsRows) : endsRows(endsRows), look{.isMaster = isMaster} {}

    virtual void Tapped(ChineseDictionaryItem& item) = 0;

    void ShowTabs(std::vector<ChineseDictionaryData> all);            // the open tab of these
    void ShowList(std::vector<ChineseDictionaryData> list);           // these alone, without tabs
    void OpenAtStudied(std::vector<ChineseDictionaryData> all);

    const bool endsRows;
    ChineseDictionaryItem::Look look;

private:
    void Fill(std::vector<ChineseDictionaryData> list, bool hasMarkers);
    void ScrollTo(int row);

    std::vector<ChineseDictionaryData> chineseDatas, shown;
    std::vector<Shared<Sprite>> icons;  // held, so that scrolling reads no file
};
