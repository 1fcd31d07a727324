#pragma once
#include "content/asking_screen.h"
#include "engine/audio/audio_source.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "shell/services.h"

// The host's panel while a pack is fetched: a bar with a ship on it, or a spinning wheel when the duration is unknown.
// The steps of a queue update it, and the end of the queue closes it. Its cancel button closes it too, and
// broadcasts `cancelMessage`: the code that started the queue decides whether the work goes on.
class ProgressUI : public ProgressPanel {
public:
    // If it is already showing, the next pack begins with an empty bar, but without the voice and the ship.
    void ShowPanel(const std::string& title, const std::string& msg, bool isloading) override;
    // With `reload` the bar stays as it is.
    void ShowPanel(const std::string& title, const std::string& msg, bool isloading, bool showShip, bool reload);
    void UpdateProgress(float progress) override;
    void UpdateProgress(float progress, int64_t downloadLength, int64_t totalLength) override;
    void CloseProgress() override;
    bool IsShowProgress() const override { return isShowProgress; }
    void ClickBtnCancel();

    void OnWake() override;
    void OnFrame() override;

private:
    SC_PRIVATE;
    Ref<Text> textTitle, textMsg, textProgress;
    Ref<Image> imgProgressBar;
    Ref<SceneObject> goProgressBarBg, goLoading, Ship;  // `Ship` may be missing
    Ref<AudioSource> audioSource;
    std::string cancelMessage = "Main_StopLevelQueue";
    bool fitsTablets = true;  // shrinks on tablets
    bool isShowProgress = false, showLoading = false;
    AskingScreen asker;  // the panel closes with that screen
};

// The Pinyin course's has neither ship nor voice, and a cancel button only if the host application wants one.
class ProgressUISpell : public ProgressUI {
public:
    void OnStart() override;

private:
    SC_PRIVATE;
    Ref<SceneObject> ButtonDownloadCancel;
};

// Covers a level on the map while its packs are fetched.
class DownloadPanel : public Component {
public:
    Action actionClose;
    void SetProgress(float progress) { imgProgress->fillAmount = progress; }
    void HideProgress() { goProgress->SetActive(false); }
    void ClickClose();
    void OnStart() override;

private:
    SC_PRIVATE;
    Ref<SceneObject> goProgress;
    Ref<Image> imgProgress;
    Ref<AudioSource> audioDub;
};

// "已下载：1.5/12.3MB"
std::string MegabytesText(int64_t done, int64_t all, const std::string& label = "已下载：");
