#pragma once
#include "content/level_preparation.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

// A radical or a stroke in its grid, with the state of its pack.
class RadicalItem : public Component {
public:
    Ref<Text> namestr;
    Ref<Image> Iron;
    Ref<SceneObject> goDownload;    // the pack still has to be downloaded
    Ref<SceneObject> goProgressBg;  // the pack is being downloaded
    Ref<Image> imgProgress;
    Ref<Text> textProgress;

    int id = 0, rank = 0;  // `rank` counts from 1
    std::function<void(RadicalItem&)> actionClick;

    void ClickItem() { actionClick(*this); }
    void UpdateBtnStatus(const PackRecord& pack);
    void Prepare(const PreparationRow& row, Action open);  // downloads the pack, then calls `open`
    bool IsPreparing() const { return preparation && preparation->IsRunning(); }
    void Stop() { preparation->Stop(); }  // keeps what has been downloaded
    void SetProgress(float part, int64_t downloadLength, int64_t totalLength);

    void OnDestroy() override { actionClick = {}; }

private:
    SC_PRIVATE;
    void ShowDownload(bool isMissing, bool isComing);
    Shared<LevelPreparation> preparation;
};

// A character that contains the open stroke. A tap opens it for writing.
class ExampleItem : public Component {
public:
    Ref<Image> Iron;
    int ids = 0, rank = 0;  // the stroke's id, and the character's place in the row, from 0

    void ClickItem();
};
