#pragma once
#include "engine/prelude.h"
#include "engine/system/web_view.h"

// Opens a web page from a server over the whole screen. The page is removed while the program is in the background, and
// reloaded afterwards. One per scene:
//
//   ShowH5Controller::Instance->ShowH5(activity.url, {{"user_id", id}});
class ShowH5Controller : public Component {
public:
    using MessageAction = std::function<void(WebView*, std::string)>;
    using CloseAction = std::function<bool(WebView*)>;  // returns whether the page may close

    // What is needed to open the page again.
    struct H5Data {
        std::string h5_url;
        MessageAction OnReceivedMessage;
        CloseAction OnWebViewShouldClose;
    };

    static inline Ref<ShowH5Controller> Instance;

    Ref<WebView> h5WebView;
    Ref<SceneObject> loadingGo;
    bool backButtonEnable = false;  // set before each opening: the device's back button closes the page
    Action errorCallBack;           // runs if the address is empty
    bool isShowH5 = false;
    std::optional<H5Data> data;

    // The pairs are appended as the query, without encoding; pairs without a name or value are left out.
    void ShowH5(const std::string& h5_url, const std::map<std::string, std::string>& url_param,
                MessageAction OnReceivedMessage = {}, CloseAction OnWebViewShouldClose = {});
    void ShowH5(const std::string& h5_url, MessageAction OnReceivedMessage = {}, CloseAction OnWebViewShouldClose = {});
    void CloseH5();
    void ClearWebView();  // removes the page, but remembers it for a reload
    void OnH5PageFinished(WebView* view, int status, std::string url);

    void OnWake() override { Instance = this; }
    void OnAppPause(bool isPaused) override;
    void OnDestroy() override { ClearWebView(); }
};

// A panel with a web page and a close button.
class WebUI : public Component {
public:
    Ref<WebView> webView;
    Action ActionClose;

    void SetUrl(const std::string& url);
    void ClickClose();
};
