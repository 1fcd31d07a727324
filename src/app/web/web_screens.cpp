/*
 * Shows web pages in two ways: ShowH5Controller creates a new view for each page it opens, while
 * WebUI loads an address into the view it has been given. In the controller, the overload with
 * pairs only builds the address and hands over to the other, which keeps address and callbacks in
 * `data`. Pausing removes the view but leaves `data`, from which resuming opens the page again;
 * CloseH5 drops both.
 */
#include "app/web/web_screens.h"

SC_CLASS(ShowH5Controller, Component, h5WebView, loadingGo, backButtonEnable, errorCallBack, isShowH5, CloseH5,
         ClearWebView, OnH5PageFinished,
         (ShowH5, const std::string&, const std::map<std::string, std::string>&, ShowH5Controller::MessageAction,
          ShowH5Controller::CloseAction),
         (ShowH5, const std::string&, ShowH5Controller::MessageAction, ShowH5Controller::CloseAction))
SC_CLASS(WebUI, Component, webView, ActionClose, SetUrl, ClickClose)

namespace {
constexpr float kFade = 0.4f;
}

// ---------- Pages over the whole screen

void ShowH5Controller::ShowH5(const std::string& h5_url, const std::map<std::string, std::string>& url_param,
                              MessageAction OnReceivedMessage, CloseAction OnWebViewShouldClose) {
    std::string address = h5_url;
    // An empty address stays empty, so that the other overload reports it through errorCallBack
    // instead of loading a bare query.
    if (!address.empty()) {
        std::string query = "?";
        for (auto& [key, value] : url_param)
            if (!key.empty() && !value.empty()) query += key + "=" + value + "&";
        // Cuts the '&' left at the end: "?a=1&b=2&" becomes "?a=1&b=2". If no pair was usable, the
        // "?" alone remains.
        query.erase(query.find_last_not_of('&') + 1);
        address += query;
        std::erase(address, ' ');
    }
    ShowH5(address, std::move(OnReceivedMessage), std::move(OnWebViewShouldClose));
}

void ShowH5Controller::ShowH5(const std::string& h5_url, MessageAction OnReceivedMessage,
                              CloseAction OnWebViewShouldClose) {
    if (h5_url.empty()) {
        if (errorCallBack) errorCallBack();
        return;
    }
    isShowH5 = true;
    data = {h5_url, std::move(OnReceivedMessage), std::move(OnWebViewShouldClose)};
    if (h5WebView) Destroy(h5WebView->object);  // its callbacks belong to the previous page
    h5WebView = NewObject("H5WebView")->Add<WebView>();
    h5WebView->onPageFinished.Add(this, &ShowH5Controller::OnH5PageFinished);
    if (data->OnReceivedMessage) h5WebView->onMessage.Add(this, data->OnReceivedMessage);
    // Without a CloseAction the page closes at once, otherwise only when that returns true. The
    // answer is false either way, since CloseH5 removes the view itself.
    h5WebView->shouldClose = [this](WebView* view) {
        if (!data || !data->OnWebViewShouldClose || data->OnWebViewShouldClose(view)) CloseH5();
        return false;
    };
    h5WebView->takesBackKey = backButtonEnable;
    if (loadingGo) loadingGo->SetActive(true);
    h5WebView->Load(h5_url);
}

void ShowH5Controller::OnH5PageFinished(WebView* view, int, std::string) {
    if (loadingGo) loadingGo->SetActive(false);
    if (view) view->Show(kFade);
}

void ShowH5Controller::ClearWebView() {
    backButtonEnable = false;
    if (loadingGo) loadingGo->SetActive(false);
    if (!h5WebView) return;
    h5WebView->Hide(kFade);
    Destroy(h5WebView->object);
    h5WebView = nullptr;
}

void ShowH5Controller::CloseH5() {
    ClearWebView();
    data.reset();
    isShowH5 = false;
}

// ClearWebView leaves isShowH5 and `data` as they are, which lets the resume get past this check.
// After CloseH5, neither pausing nor resuming does anything.
void ShowH5Controller::OnAppPause(bool isPaused) {
    if (!isShowH5 || !data) return;
    if (isPaused) return ClearWebView();
    // A copy, because ShowH5 takes the address by reference and assigns to `data`, where that
    // reference would otherwise point.
    auto page = *data;
    ShowH5(page.h5_url, page.OnReceivedMessage, page.OnWebViewShouldClose);
}

// ---------- Pages in a panel

void WebUI::SetUrl(const std::string& url) {
    webView->Load(url);
    webView->Show();
}
void WebUI::ClickClose() {
    // Runs before the panel is destroyed, so the action can still use it.
    if (ActionClose) ActionClose();
    Destroy(object);
}
