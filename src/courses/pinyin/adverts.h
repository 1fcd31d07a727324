#pragma once
#include "engine/prelude.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "net/api_reply.h"

// What the servers say about the advert that may be shown while the Pinyin course starts.
struct SplashAdInfo {
    std::string Image, Link;  // both are URLs
    void JsonMap(const Json& reply);
};

// Stores the pictures of adverts on the device. An advert is only shown once its picture is there.
class AdService {
public:
    static Task<> GetSplashAd();  // asks the servers for the advert to show from the next start on
    static Task<> DownloadAdImage(std::string url);
    static bool ExistsAdImage(const std::string& url);
    static std::string GetSavePath();
    static std::string GetFileName(const std::string& url);
};

// A picture that opens a web page when tapped: a dialog over the main screen, or a splash, which closes itself after five
// seconds or at once if there is nothing to show.
class AdvertPicture : public Component {
public:
    Ref<engine::Image> picture;
    Ref<Text> textTime;  // splash only: the seconds left

    void OnClickAd();
    void Close();

    void OnStart() override;
    void OnAppFocus(bool hasFocus) override;

private:
    SC_PRIVATE;
    Task<> ShowPicture(std::string url);
    void CountDown();

    int num = 5;
    TaskHandle counting;
    bool clickAd = false;  // the browser is open
};

// Opens the advert over the main screen, if the servers have one.
class CanvasPopupUI : public Component {
public:
    void OnStart() override { Start(CheckMainSceneAd()); }

private:
    Task<> CheckMainSceneAd();
};

// A picture from the servers, in a frame that can be closed. Nothing opens it so far. A wheel turns until the picture has
// loaded; each URL is only downloaded once. If that fails, the wheel keeps turning.
class MainGift : public Component {
public:
    Ref<SceneObject> gift;                   // shown once the picture has loaded
    Ref<engine::Image> imgGift;
    Ref<SceneObject> loading, loadingImage;  // shown until then; `loadingImage` turns
    std::string path;                        // the folder in which pictures are cached

    static std::string GetFileName(const std::string& url) { return AdService::GetFileName(url); }
    void OnClickClose() { Destroy(object); }

    void OnStart() override;
    void OnFrame() override;

private:
    SC_PRIVATE;
    Task<> Show(std::string url);
};
