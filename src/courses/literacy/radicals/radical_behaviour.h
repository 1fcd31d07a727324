#pragma once
#include "courses/literacy/radicals/radical_items.h"
#include "engine/audio/audio_source.h"
#include "engine/ui/scroll_view.h"
#include "ui/places/place.h"

// Radicals, each with a film and a game, and strokes: below one that is tapped a row opens with characters to write. Who comes
// back from a film or a character finds the screen as it was.
class RadicalBehaviour : public Component {
public:
    Ref<AudioSource> audioDub;
    Ref<Place> panle;                          // another light for each tab
    Ref<ScrollView> Scrollview1, ScrollviewBH;  // radicals; strokes
    Ref<SceneObject> tab0, tab1;               // show which tab is open
    Ref<SceneObject> layout2, xiabiao;         // the row of examples, and what points from it to its stroke
    Ref<SceneObject> examples;                 // on that row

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
    Ref<RadicalItem> opened;  // the stroke whose examples show
    bool isBack = false;      // from writing: the greeting is heard to its end
    bool isWorking = true;    // a tap on a stroke is taken
    bool isOpening = false;   // a film
};
