#pragma once
#include "content/pack_catalogue.h"
#include "content/pack_queues.h"
#include "engine/audio/audio_source.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

// Pictures and sounds for the levels of a category of the map. A theme comes with the program, has been fetched, or is
// one of three that fit every category.
class ThemeResService : public ResService<ThemeResInfo>, public Service<ThemeResService> {
public:
    ThemeResService();
    std::string GetResPath(int categoryId);  // of the theme's bundle; never empty
    static std::string GetCommonThemePath(int categoryId);
    // For single levels; empty without a record.
    std::string GetLevelAudioResPath(int pages, int itemIndex);
    std::string GetLevelDbResPath(int pages, int itemIndex);
    bool IsNotCurrency(int categoryId);  // its own theme is on this device

    void CheckVersion() override;

protected:
    void TakeKnown(ThemeResInfo& own, const ThemeResInfo& server) override;

private:
    std::string OwnFolder(const ThemeResInfo& theme) const;  // empty if it isn't on this device
};

// The screen that brings all themes up to date. It ends with the message `MsgConst::DownloadThemeComplete`, even if it is skipped.
class DownloadTheme : public Component {
public:
    void OnStart() override { Start(RequestTheme()); }
    void OnFrame() override;
    void OnDestroy() override;
    void ClickSkin();

private:
    SC_PRIVATE;
    Task<> RequestTheme();
    void DownloadRes();
    void OnUpdateStatus(QueueItemType type, BatchItemStatus status);
    void Progress(float part, int64_t done, int64_t all);
    void OnQueueQuit(const std::string& message);
    void CompleteDownloadTheme();

    Ref<SceneObject> downloadUI, anim1, anim2;  // the animations follow each other below the bar
    Ref<Image> imgProgress;
    Ref<Text> textTitle, textProgress;
    Shared<BatchDownloadQueue> themeQueue;
    int64_t totalSize = 0, downloadSize = 0;  // bytes: of all packs to fetch, and of those that are here
};

// Asks whether to try again or to go on without the themes.
class DownloadThemeAlert : public Component {
public:
    Action actionSkin, actionRetry;
    void SetMsg(const std::string& text);
    void ClickSkin() { End(actionSkin); }
    void ClickRetry() { End(actionRetry); }

private:
    SC_PRIVATE;
    void End(const Action& action);
    Ref<Text> textMsg;
    Ref<AudioSource> audioDub;
};
