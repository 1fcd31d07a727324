#pragma once
#include "engine/audio/audio_source.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

// Shows the levels by theme: four tabs, and a grid with the levels of the chosen theme, which open as on the map.
class MathClassifyDialog : public Component {
public:
    Ref<SceneObject> tag1, tag2, tag3, tag4;
    Ref<Text> text1, text2, text3, text4;
    Ref<SceneObject> imgClassificationSelect;  // the marker on the chosen tab
    Ref<Text> textSelect;
    Ref<SceneObject> scrollContent;

    void OnTagClick(int tag_id);  // 1 to 4; -1 closes the dialog

    void OnStart() override;

private:
    SC_PRIVATE;
    Task<> FetchLists();
    void InitCategoryName();
    void ClassificationSelectMove(int index);

    Ref<AudioSource> audioDub;
};
