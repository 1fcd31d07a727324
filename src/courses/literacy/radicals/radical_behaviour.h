#pragma once
#include "courses/literacy/radicals/radical_items.h"
#include "engine/audio/audio_source.h"
#include "engine/ui/scroll_view.h"
#include "ui/places/place.h"

// Two tabs: radicals, each with a film and a game, and strokes. A tap on a stroke opens a row of characters to write below it.
// After a film or a character, the screen is as the child left it.
class RadicalBehaviour : public Component {
public:
    Ref<AudioSource> audioDub;
    Ref<Place> panle;                          // its light changes with the tab
    Ref<ScrollView> Scrollview1, ScrollviewBH;  // the radicals, and the strokes
    Ref<SceneObject> tab0, tab1;               // the highlights of the two tabs
    Ref<SceneObject> layout2, xiabiao;         // the row of examples, and the arrow from it to its stroke
    Ref<SceneObject> examples;                 // parent of the examples in that row

    void OnClickBtns(int index);  // 0 radicals, 1 strokes
    void OnClickBack();

    void OnStart() override;

private:
    SC_PRIVATE;
    void ShowTab(int index);
    Task<> LoadRadicals();
    Task<> LoadStrokes(int openedBefore);
    void TapRadical(RadicalItem& item);
    Task<> OpenRadical(int id);
    void TapStroke(RadicalItem& item);
    void AskForPacks();
    Task<> OpenExamples(Ref<RadicalItem> item);
    Task<> NameStroke(Ref<RadicalItem> item);
    Task<> OpenRow(int row);
    Task<> CloseRow();
    void MakeRoom(int row);
    void ScrollTo(int row);
    bool FillRow(const RadicalItem& item);

    std::vector<Ref<RadicalItem>> radicals, strokes;
    Ref<RadicalItem> opened;  // the stroke whose examples are shown
    bool isBack = false;      // returned from writing: the greeting is heard to the end
    bool isWorking = true;    // taps on strokes are accepted
    bool isOpening = false;   // a film is being opened
};
