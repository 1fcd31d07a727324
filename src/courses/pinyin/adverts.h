#pragma once
#include "engine/prelude.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "net/api_reply.h"

// What the servers say of the picture that may show while the Pinyin course starts.
struct SplashAdInfo {
    std::string Image, Link;  // addresses
    void JsonMap(const Json& reply);
};

// Pictures of adverts. They are kept on the device, and only those that are here show.
class AdService {
public:
    static Task<> GetSplashAd();  // what the servers want to show from the next start on
    static Task<> DownloadAdImage(std::string url);
    static bool ExistsAdImage(const std::string& url);
    static std::string GetSavePath();
    static std::string GetFileName(const std::string& url);
};

// A picture that leads to a page in the browser: over the main screen a dialog, or a splash that goes on by itself after five
// seconds, and at once when it has nothing to show.
class AdvertPicture : public Component {
public:
    Ref<engine::Image> picture;
    Ref<Text> textTime;  // of a splash: the seconds that are left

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

// Opens the advert of the main screen, if the servers want one.
class CanvasPopupUI : public Component {
public:
    void OnStart() override { Start(CheckMainSceneAd()); }

private:
    Task<> CheckMainSceneAd();
};

// A picture of the servers in a frame that closes. Nothing opens it so far. Something turns until the picture is there, which is once
// for each address; if it can't be had, for ever.
class MainGift : public Component {
public:
    Ref<SceneObject> gift;                   // shows once there is a picture,
    Ref<engine::Image> imgGift;
    Ref<SceneObject> loading, loadingImage;  // and this until then; the second one turns
    std::string path;                        // of the folder in which pictures are kept

    static std::string GetFileName(const std::string& url) { return AdService::GetFileName(url); }
    void OnClickClose() { Destroy(object); }

    void OnStart() override;
    void OnFrame() override;

private:
    SC_PRIVATE;
    Task<> Show(std::string url);
};
