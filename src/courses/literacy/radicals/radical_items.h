#pragma once
#include "content/level_preparation.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

// A radical or a stroke in its grid, and how far its pack is.
class RadicalItem : public Component {
public:
    Ref<Text> namestr;
    Ref<Image> Iron;
    Ref<SceneObject> goDownload;    // the pack is still to be fetched
    Ref<SceneObject> goProgressBg;  // it comes
    Ref<Image> imgProgress;
    Ref<Text> textProgress;

    int id = 0, rank = 0;  // from 1
    std::function<void(RadicalItem&)> actionClick;

    void ClickItem() { actionClick(*this); }
    void UpdateBtnStatus(const PackRecord& pack);
    void Prepare(const PreparationRow& row, Action open);  // gets the pack onto the device
    bool IsPreparing() const { return preparation && preparation->IsRunning(); }
    void Stop() { preparation->Stop(); }  // what has come stays
    void SetProgress(float part, int64_t downloadLength, int64_t totalLength);

    void OnDestroy() override { actionClick = {}; }

private:
    SC_PRIVATE;
    void ShowDownload(bool isMissing, bool isComing);
    Shared<LevelPreparation> preparation;
};

// A character in which the open stroke is found. A tap opens it for writing.
class ExampleItem : public Component {
public:
    Ref<Image> Iron;
    int ids = 0, rank = 0;  // the stroke; the character's place, from 0

    void ClickItem();
};
