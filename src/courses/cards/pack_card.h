#pragma once
#include "content/level_preparation.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

// A song, a book or a test in a list. Until its pack is on the device, the card is veiled and shows a cloud to tap for
// the download, then a progress bar, and a spinner while the pack is unpacked. A locked card has a lock in place of the
// cloud.
class PackCard : public Component {
public:
    enum class State { Waiting, Downloading, Opening, Ready };

    int ItemId = 0, itemIndex = 0;  // its place in the list, from 0
    std::function<void(PackCard&)> actionClick;
    Shared<LevelPreparation> preparation;

    // `picture` is an address. Callers that already have the picture leave it empty and call `SetPicture`.
    void Show(int id, int index, const std::string& title, const std::string& picture);
    void SetPicture(const Shared<Sprite>& picture) { imgThumb->sprite = picture; }
    void SetLocked(bool isLocked);
    void SetBadge(const std::string& text);  // a score, for example; shown once the pack is on the device
    void SetState(State state);
    State GetState() const { return state; }
    void UpdateBtnStatus(const ResInfo* pack);  // the pack's entry in the catalogue; none: not on the device
    void SetProgress(float progress, int64_t downloadLength, int64_t totalLength);
    // Downloads and unpacks the card's pack, and shows the progress and any error.
    void Prepare(const PreparationRow& row, Action ready, Action givenUp);
    void ClickItem();

    void OnFrame() override;

private:
    SC_PRIVATE;
    std::vector<Color> grounds;  // alternate from card to card; none: all cards look alike
    std::string progressLabel = "已下载：";  // before the megabytes; narrow cards have no room for it
    Ref<Text> textTitle, textProgress, textBadge;
    Ref<Image> imgThumb, imgProgress;
    Ref<SceneObject> panelLock, goLock, goProgressBg, goDownload, goLoading, goBadge;
    State state = State::Waiting;
    bool isLocked = false;
};
