/*
 * Shows a pack's download as the host's panel, with a bar or a turning wheel, or as a cover over a
 * level on the map. ShowPanel chooses the mode and takes note of the asking screen, UpdateProgress
 * then moves the bar, and OnFrame turns the wheel and closes the panel once that screen has gone.
 * isShowProgress stays set until CloseProgress, which is how a later pack is told from the first.
 */
#include "content/progress_ui.h"

#include "base/native_host.h"
#include "shell/audio_helper.h"
#include "ui/fitting/canvas_fixed.h"
#include "ui/messenger.h"

SC_CLASS(ProgressUI, ProgressPanel, textTitle, textMsg, textProgress, imgProgressBar, goProgressBarBg, goLoading, Ship,
         audioSource, cancelMessage, fitsTablets, (ShowPanel, const std::string&, const std::string&, bool),
         (UpdateProgress, float), CloseProgress, ClickBtnCancel)
SC_ALIAS("EnglishProgressUI", ProgressUI)
SC_CLASS(ProgressUISpell, ProgressUI, ButtonDownloadCancel)
SC_CLASS(DownloadPanel, Component, goProgress, imgProgress, audioDub, actionClose, SetProgress, HideProgress,
         ClickClose)

namespace {

constexpr Vec2 kShipStart{-150, 58};
constexpr float kShipWay = 290;
constexpr float kDegreesPerSecond = 200;

}  // namespace

// A megabyte is 1,000,000 bytes here: 1500000 of 12300000 gives "1.5/12.3MB" after the label.
std::string MegabytesText(int64_t done, int64_t all, const std::string& label) {
    return label + FixedText(double(done) / 1e6, 1) + "/" + FixedText(double(all) / 1e6, 1) + "MB";
}

void ProgressUI::OnWake() {
    if (fitsTablets) ShrinkOnTablet(object, 0.8f);
}

void ProgressUI::ShowPanel(const std::string& title, const std::string& msg, bool isloading) {
    ShowPanel(title, msg, isloading, !isShowProgress, false);
}

void ProgressUI::ShowPanel(const std::string& title, const std::string& msg, bool isloading, bool showShip,
                           bool reload) {
    showLoading = isloading;
    isShowProgress = true;
    asker = {};
    textTitle->text = title;
    textMsg->text = msg;
    object->SetActive(true);
    goLoading->SetActive(isloading);
    goProgressBarBg->SetActive(!isloading);
    // A reload keeps the ship as it was, so a panel opened without one doesn't gain it halfway.
    if (Ship) Ship->SetActive(!isloading && (reload ? Ship->IsActive() : showShip));
    // The rest prepares a fresh bar; a reload has to keep its fill.
    if (isloading || reload) return;
    if (showShip && audioSource) AudioHelper::PlayAudio(audioSource, "Common/wait");
    imgProgressBar->fillAmount = 0;
    if (textProgress) textProgress->text.clear();
    if (Ship) Ship->SetAnchoredPosition(kShipStart);
}

void ProgressUI::UpdateProgress(float progress) {
    imgProgressBar->fillAmount = progress;
    // The ship travels from x = -150 to 140: at 0.5 it is at -150 + 290 * 0.5 = -5.
    if (Ship && progress > 0) Ship->SetAnchoredPosition(kShipStart + Vec2(kShipWay * progress, 0));
}
void ProgressUI::UpdateProgress(float progress, int64_t downloadLength, int64_t totalLength) {
    UpdateProgress(progress);
    if (textProgress) textProgress->text = MegabytesText(downloadLength, totalLength);
}

void ProgressUI::CloseProgress() {
    object->SetActive(false);
    isShowProgress = false;
}
void ProgressUI::ClickBtnCancel() {
    Messenger::Broadcast(cancelMessage, MessengerMode::DONT_REQUIRE_LISTENER);
    CloseProgress();
}

void ProgressUI::OnFrame() {
    if (!asker.IsHere()) return CloseProgress();
    if (showLoading) goLoading->SetLocalAngles({0, 0, goLoading->LocalAngles().z + Time::Delta() * kDegreesPerSecond});
}

void ProgressUISpell::OnStart() {
    // A true answer shows the button. If the call throws, SetActive isn't reached and the button
    // stays as it was.
    Guarded("isHideDownloadBtn", [&] { ButtonDownloadCancel->SetActive(ToBool(CallHost("isHideDownloadBtn"))); });
}

// ---------- Over a level

void DownloadPanel::OnStart() {
    // A source that is already set wins over the one found by name; with neither, the panel opens
    // silently.
    auto* source = Find("Audio Source");
    if (!audioDub && source) audioDub = source->Get<AudioSource>();
    if (audioDub) AudioHelper::PlayAudio(audioDub, "Loading/downloading");
}
void DownloadPanel::ClickClose() {
    if (actionClose) actionClose();
    Destroy(object);
}
