/*
 * Decides which folder a map category's theme is loaded from, and runs the screen that fetches
 * missing themes. Paths come from the packaged folder if the program's version covers the theme,
 * else from the fetched pack if it is ready, else from a shared common theme. The screen refreshes
 * the theme list if needed, then builds one queue with download, unzip and check steps for the
 * themes that aren't built in. Finishing or skipping leads to the same completion message, while a
 * failure opens an alert that offers both a retry and a skip.
 */
#include "content/theme_packs.h"

#include "base/app_const.h"
#include "content/pack_steps.h"
#include "content/progress_ui.h"
#include "engine/run/folders.h"
#include "engine/scene/template.h"
#include "engine/system/device.h"
#include "shell/audio_helper.h"
#include "shell/game_manager.h"
#include "ui/messenger.h"

SC_CLASS(DownloadTheme, Component, downloadUI, anim1, anim2, imgProgress, textTitle, textProgress, ClickSkin)
SC_CLASS(DownloadThemeAlert, Component, textMsg, audioDub, SetMsg, ClickSkin, ClickRetry)

namespace {

const CatalogueRow kThemes{AppType::Chinese, &AppConst::ThemeModuleName, Stamp::SceneCategoryPackage,
                           "v1/scene-new/category-package"};
constexpr char kBundle[] = "resource_android/mainthemesources";
constexpr int kCommonThemes = 3;
constexpr float kStripWidth = 753, kStripSpeed = 1.5f;

// `other` is both the fallback and the variable that ParseNumber writes to.
double NumberOr(const std::string& text, double other) {
    ParseNumber(text, other);
    return other;
}
std::string BuiltInFolder() { return Folders::Packaged() + "/MainTheme/"; }

}  // namespace

ThemeResService::ThemeResService() : ResService(kThemes) {}

void ThemeResService::TakeKnown(ThemeResInfo& own, const ThemeResInfo& server) {
    own.CategoryId = server.CategoryId;
    own.BundleVersion = server.BundleVersion;
}

// Newer versions of the program bring more themes with them.
void ThemeResService::CheckVersion() {
    ResService::CheckVersion();
    double app = NumberOr(Device::Get().appVersion, 1);
    for (auto& theme : GetList()) {
        double bundle = NumberOr(theme->BundleVersion, 0);
        // A bundle version of 0, which also stands for an unreadable one, never counts as built
        // in. With program version 2.5, a theme with 2.3 is built in and one with 2.7 has to be
        // fetched.
        theme->InBundle = bundle != 0 && bundle <= app;
    }
}

std::string ThemeResService::OwnFolder(const ThemeResInfo& theme) const {
    // The packaged copy wins, even if a fetched pack is ready as well.
    if (theme.InBundle) return BuiltInFolder() + std::to_string(theme.LevelId) + "/";
    return theme.IsReady() ? GetItemPath(theme.LevelId) : "";
}
std::string ThemeResService::GetResPath(int categoryId) {
    auto theme = GetResInfo(categoryId);
    auto folder = theme ? OwnFolder(*theme) : "";
    // The category number is part of the bundle's name too: a built-in theme 4 gives
    // MainTheme/4/resource_android/mainthemesources4.
    return folder.empty() ? GetCommonThemePath(categoryId) : folder + kBundle + std::to_string(categoryId);
}
std::string ThemeResService::GetCommonThemePath(int categoryId) {
    // The remainder spreads the categories over folders 1 to 3: category 7 gives 7 % 3 + 1 = 2, so
    // Common/2 and a bundle name ending in _common2.
    auto number = std::to_string(categoryId % kCommonThemes + 1);
    return BuiltInFolder() + "Common/" + number + "/" + kBundle + "_common" + number;
}
std::string ThemeResService::GetLevelAudioResPath(int pages, int itemIndex) {
    auto theme = GetResInfo(pages);
    return theme ? OwnFolder(*theme) + "level_audio/" + std::to_string(itemIndex) : "";
}
std::string ThemeResService::GetLevelDbResPath(int pages, int itemIndex) {
    auto theme = GetResInfo(pages);
    return theme ? OwnFolder(*theme) + "dblevel/dblevel" + std::to_string(itemIndex) + "/" + kBundle : "";
}
bool ThemeResService::IsNotCurrency(int categoryId) {
    auto theme = GetResInfo(categoryId);
    return theme && !OwnFolder(*theme).empty();
}

// ---------- The screen

Task<> DownloadTheme::RequestTheme() {
    auto& themes = ThemeResService::getInstance();
    // An empty list forces a request even if the time stamp is current, because there would be
    // nothing to work from.
    bool isCurrent =
        !themes.GetList().empty() && CacheTimeService::Of(AppType::Chinese).IsCurrent(Stamp::SceneCategoryPackage);
    if (!isCurrent) {
        GameManager::Instance()->ShowLoading("正在获取场景资源信息");
        (void)co_await themes.RequestResList();  // if that fails, the known ones will do
        GameManager::Instance()->HideLoading();
    }
    DownloadRes();
}

void DownloadTheme::DownloadRes() {
    auto& themes = ThemeResService::getInstance();
    // Each attempt gets a new queue and totals from zero, so a retry only counts the packs that
    // are still to be fetched.
    themeQueue = Make<BatchDownloadQueue>();
    totalSize = downloadSize = 0;
    bool hasWork = false;
    for (auto& theme : themes.GetList()) {
        if (theme->InBundle) continue;
        auto pack = themes.GetPack(theme);
        // Ready themes go through the queue as well, but they alone don't bring up the progress
        // display.
        hasWork |= !theme->IsReady();
        // A pack that was fetched but not unpacked skips this step and adds nothing to the total.
        if (!theme->IsDownloaded()) {
            auto step = Make<BatchDownloadItem>(pack, false);
            step->ActionProgress = WhileHere(
                [this](auto&, int, auto&, float part, int64_t done, int64_t all) { Progress(part, done, all); });
            themeQueue->AddItem(step);
            totalSize += theme->SizeByte;
        }
        themeQueue->AddItem(Make<BatchUnZipItem>(pack, false));
        themeQueue->AddItem(
            Make<BatchFileExistItem>(pack, false, pack.folder + kBundle + std::to_string(theme->LevelId), "场景资源"));
    }
    // Starting a queue without steps does nothing, so no event would ever report its end.
    if (themeQueue->IsEmpty()) return CompleteDownloadTheme();
    if (hasWork) downloadUI->SetActive(true);
    themeQueue->OnQueueComplete.Add(this, [this](int) { CompleteDownloadTheme(); });
    themeQueue->OnQueueQuit.Add(this, [this](int, const std::string& message) { OnQueueQuit(message); });
    themeQueue->OnUpdateStatus.Add(
        this, [this](int, QueueItemType type, BatchItemStatus status) { OnUpdateStatus(type, status); });
    Progress(0, 0, 0);
    themeQueue->Start();
}

void DownloadTheme::OnUpdateStatus(QueueItemType type, BatchItemStatus status) {
    if (status != BatchItemStatus::Begin) return;
    textTitle->text = type == QueueItemType::Download ? "下载场景资源中..."
                      : type == QueueItemType::UnZip  ? "解压场景资源中..."
                                                      : "检测场景资源中...";
}

// `done` covers the current pack only, and `downloadSize` the packs before it. With packs of 30
// and 70 MB, 35 MB into the second gives (35 + 30) / 100 = 0.65. A finished pack is added after
// the display is updated, or it would be counted twice.
void DownloadTheme::Progress(float part, int64_t done, int64_t all) {
    if (totalSize > 0) imgProgress->fillAmount = float(double(done + downloadSize) / double(totalSize));
    textProgress->text = MegabytesText(done + downloadSize, totalSize);
    if (part == 1) downloadSize += all;
}

void DownloadTheme::OnFrame() {
    if (!downloadUI->IsActive() || !anim1 || !anim2) return;
    for (auto [strip, other] : {std::pair{anim1, anim2}, {anim2, anim1}}) {
        auto place = strip->LocalPosition();
        // A strip that has moved a full width to the right goes back behind the other one: at 753,
        // with the other at 0, it continues from -753.
        if (place.x >= kStripWidth) place.x = other->LocalPosition().x - kStripWidth;
        strip->SetLocalPosition(place + Vec3(kStripSpeed * Time::Delta(), 0, 0));
    }
}

void DownloadTheme::OnQueueQuit(const std::string& message) {
    auto* alert = Spawn("Prefabs/Download/DownloadThemeAlert", Find("CanvasLogin"))->Need<DownloadThemeAlert>();
    alert->object->SetOffsets({-10, -10}, {10, 10});
    alert->actionRetry = WhileHere([this] { Start(RequestTheme()); });
    alert->actionSkin = WhileHere([this] { ClickSkin(); });
    alert->SetMsg(message);
}

void DownloadTheme::ClickSkin() {
    if (themeQueue) themeQueue->Stop();
    CompleteDownloadTheme();
}
void DownloadTheme::OnDestroy() {
    // A running queue keeps itself alive, so it would go on working after the screen is gone.
    if (themeQueue) themeQueue->Stop();
}
void DownloadTheme::CompleteDownloadTheme() {
    imgProgress->fillAmount = 1;
    Messenger::Broadcast(MsgConst::DownloadThemeComplete, MessengerMode::DONT_REQUIRE_LISTENER);
}

void DownloadThemeAlert::SetMsg(const std::string& text) {
    textMsg->text = text;
    // The recording fits this one message, so the text must match the constant exactly; other
    // messages are only shown.
    if (text == AppConst::NoNetworkAlertMsg && audioDub) AudioHelper::PlayAudio(audioDub, "Common/network");
}
void DownloadThemeAlert::End(const Action& action) {
    // The action runs while the alert still exists, and the alert closes even if no action was
    // set.
    if (action) action();
    Destroy(object);
}
