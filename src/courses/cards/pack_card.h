#pragma once
#include "content/level_preparation.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

// A song, a book or a test in a list. It shows whether its pack is here: a veil lies over it until then, with a cloud that a
// tap brings down, a bar meanwhile, and something that turns while the pack is unpacked. A lock takes the cloud's place.
class PackCard : public Component {
public:
    enum class State { Waiting, Downloading, Opening, Ready };

    int ItemId = 0, itemIndex = 0;  // its place in the list, from 0
    std::function<void(PackCard&)> actionClick;
    Shared<LevelPreparation> preparation;

    // The picture is an address; who has it already leaves that empty and calls `SetPicture`.
    void Show(int id, int index, const std::string& title, const std::string& picture);
    void SetPicture(const Shared<Sprite>& picture) { imgThumb->sprite = picture; }
    void SetLocked(bool isLocked);
    void SetBadge(const std::string& text);  // seen when its pack is here: a score
    void SetState(State state);
    State GetState() const { return state; }
    void UpdateBtnStatus(const ResInfo* pack);  // as the catalogue knows it; none isn't here
    void SetProgress(float progress, int64_t downloadLength, int64_t totalLength);
    // Gets its pack onto the device, and shows how far that is. What goes wrong is told.
    void Prepare(const PreparationRow& row, Action ready, Action givenUp);
    void ClickItem();

    void OnFrame() override;

private:
    SC_PRIVATE;
    std::vector<Color> grounds;  // they take turns; none: all cards are alike
    std::string progressLabel = "已下载：";  // before the megabytes; narrow cards have no room for it
    Ref<Text> textTitle, textProgress, textBadge;
    Ref<Image> imgThumb, imgProgress;
    Ref<SceneObject> panelLock, goLock, goProgressBg, goDownload, goLoading, goBadge;
    State state = State::Waiting;
    bool isLocked = false;
};
