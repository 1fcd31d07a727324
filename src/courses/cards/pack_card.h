#pragma once
#include "content/level_preparation.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

// A song or a picture in a list. It shows whether its pack is here: a veil lies over it until then, with a cloud that a tap
// brings down, a bar meanwhile, and something that turns while the pack is unpacked.
class PackCard : public Component {
public:
    enum class State { Waiting, Downloading, Opening, Ready };

    int ItemId = 0, itemIndex = 0;  // its place in the list, from 0
    std::function<void(PackCard&)> actionClick;
    Shared<LevelPreparation> preparation;

    void Show(int id, int index, const std::string& title, const std::string& picture);
    void SetState(State state);
    State GetState() const { return state; }
    void UpdateBtnStatus(const ResInfo* pack);  // as the catalogue knows it; none isn't here
    void SetProgress(float progress, int64_t downloadLength, int64_t totalLength);
    void ClickItem();

    void OnFrame() override;

private:
    SC_PRIVATE;
    std::vector<Color> grounds;  // they take turns; none: all cards are alike
    Ref<Text> textTitle, textProgress;
    Ref<Image> imgThumb, imgProgress;
    Ref<SceneObject> panelLock, goProgressBg, goDownload, goLoading;
    State state = State::Waiting;
};
