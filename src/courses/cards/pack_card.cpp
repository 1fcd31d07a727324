/*
 * Shows a card and keeps its look in step with its pack. Locking, the badge and download events
 * all end in `SetState`, which works out every overlay afresh from `state`, `isLocked` and the
 * badge text. `Prepare` connects a `LevelPreparation` to those looks, while `ClickItem` leaves the
 * meaning of a tap to `actionClick`.
 */
#include "courses/cards/pack_card.h"

#include "content/async_image.h"
#include "content/progress_ui.h"
#include "engine/ui/rounded_box.h"

SC_CLASS(PackCard, Component, grounds, progressLabel, ItemId, itemIndex, textTitle, textProgress, imgThumb, imgProgress, panelLock, goLock, goProgressBg,
         goDownload, goLoading, textBadge, goBadge, ClickItem)

void PackCard::Show(int id, int index, const std::string& title, const std::string& picture) {
    ItemId = id;
    itemIndex = index;
    textTitle->text = title;
    // The colours repeat: with three, index 4 takes colour 1. The check for an empty list also
    // avoids a modulo by zero.
    if (!grounds.empty()) Need<RoundedBox>()->color = grounds[size_t(index) % grounds.size()];
    AsyncImageBehaviour::Instance()->SetImage(picture, imgThumb);
}

void PackCard::SetLocked(bool isNow) {
    // The lock is kept apart from `state`, so unlocking brings back the look of the current
    // download stage.
    isLocked = isNow;
    SetState(state);
}

void PackCard::SetBadge(const std::string& text) {
    textBadge->text = text;
    SetState(state);
}

void PackCard::SetState(State now) {
    state = now;
    panelLock->SetActive(isLocked || state != State::Ready);
    goLock->SetActive(isLocked);
    goProgressBg->SetActive(state == State::Downloading);
    goDownload->SetActive(state == State::Waiting && !isLocked);
    goLoading->SetActive(state == State::Opening);
    goBadge->SetActive(state == State::Ready && !isLocked && !textBadge->text.empty());
}

void PackCard::UpdateBtnStatus(const ResInfo* pack) { SetState(pack && pack->IsDownloaded() ? State::Ready : State::Waiting); }

void PackCard::SetProgress(float progress, int64_t downloadLength, int64_t totalLength) {
    imgProgress->fillAmount = progress;
    textProgress->text = MegabytesText(downloadLength, totalLength, progressLabel);
}

void PackCard::Prepare(const PreparationRow& row, Action ready, Action givenUp) {
    // Made on the first call and kept, so a `row` passed later has no effect; the callbacks below
    // are set anew each time.
    if (!preparation) preparation = Make<LevelPreparation>(row);
    // The card can be gone while its download runs, hence the `Ref` that is checked before use.
    preparation->onDownload = [self = Ref(this)](const std::string&, float part, int64_t done, int64_t all) {
        if (!self) return;
        self->SetState(State::Downloading);
        self->SetProgress(part, done, all);
    };
    preparation->onUnpack = [self = Ref(this)] {
        if (self) self->SetState(State::Opening);
    };
    preparation->Begin(ItemId, std::move(ready), std::move(givenUp));
}

void PackCard::ClickItem() {
    if (actionClick) actionClick(*this);
}

void PackCard::OnFrame() {
    constexpr float kDegreesASecond = 200;
    // Scaled by the frame time to turn equally fast at any frame rate: a frame of 0.02 s turns it
    // by 4 degrees.
    if (goLoading->IsActive()) goLoading->SetLocalAngles(goLoading->LocalAngles() - Vec3(0, 0, kDegreesASecond * Time::Delta()));
}
