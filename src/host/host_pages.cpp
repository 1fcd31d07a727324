/*
 * Shows web pages in a single view, which `page` refers to, and opening one destroys its
 * predecessor. A page can have a message that is sent to the scene when it closes. The invite page
 * also hands its links to `Hear`, which turns the permitted ones into messages.
 */
#include "host/host_pages.h"

#include "engine/system/web_view.h"
#include "host/desktop_host.h"
#include "host/notice.h"

namespace {

constexpr std::string_view kLinkToApp = "app://";
// The only messages that a page may send: nothing from outside may call any method it likes.
constexpr std::string_view kMessages[] = {"AndroidGetUid", "AndroidGotoShare", "RequestQrCide", "GotoShare", "GoBack"};

Ref<WebView> page;  // the one that is showing

// `closed` is the message to send when the page has been closed.
WebView* Open(DesktopHost& host, const std::string& address, const char* closed = nullptr) {
    if (page) Destroy(page->object);
    auto* object = NewObject("HostPage");
    KeepAcrossScenes(object);
    page = object->Add<WebView>();
    page->takesBackKey = true;
    // The handler keeps a reference to the host, so the host must outlive the page. It destroys
    // the whole object itself and therefore returns false.
    page->shouldClose = [&host, closed](WebView* view) {
        if (closed) host.Tell(closed, "");
        Destroy(view->object);
        return false;
    };
    page->Load(address);
    page->Show();
    return page;
}

void Hear(DesktopHost& host, const std::string& link) {
    if (!link.starts_with(kLinkToApp)) return;
    auto said = std::string_view(link).substr(kLinkToApp.size());
    auto mark = std::min(said.find('?'), said.size());
    auto message = said.substr(0, mark);
    if (std::find(std::begin(kMessages), std::end(kMessages), message) == std::end(kMessages))
        return LogWarning("a web page sent a message that pages may not send: " + link);
    // This closes the page instead of calling `Tell`, because `ShowInvitePage` has already set
    // "GoBack" as the message for closing.
    if (message == "GoBack") return page->Close();
    host.Tell(std::string(message), said.substr(std::min(mark + 1, said.size())));
}

}  // namespace

void ShowPage(DesktopHost& host, const Texts& a) { Open(host, a[0]); }
void ShowServicePage(DesktopHost& host, const Texts& a) { Open(host, a[0], "WebServiceCloseCallback"); }
void ShowActivityPage(DesktopHost& host, const Texts& a) { Open(host, a[0].empty() ? a[1] : a[0]); }

void ShowInvitePage(DesktopHost& host, const Texts& a) {
    // `Open` is evaluated before the arguments of `Add`, so `page` already refers to the new view.
    Open(host, a[0], "GoBack")->onMessage.Add(page.Get(), [&host](WebView*, const std::string& link) { Hear(host, link); });
}
void ShowPageError(DesktopHost&, const Texts& a) { ShowNotice(a[0]); }
