/*
 * Loads a page over HTTP or takes text directly, turns it into `WebPage` paragraphs and builds one
 * text object for each that it shows. `Load` and `LoadText` both go through `TakePage`, which
 * stores the page, rebuilds the rows and scrolls to the paragraph named by the address. A tapped
 * link returns through `Follow`, either to `Load` or to `onMessage`. The panel is shared by nearly
 * everything here and is built by the first call that needs it, so code reaches it through
 * `Panel()`.
 */
#include "engine/system/web_view.h"

#include "engine/core/world.h"
#include "engine/input/input.h"
#include "engine/net/http.h"
#include "engine/scene/template.h"
#include "engine/system/web_page.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphic.h"
#include "engine/ui/layout.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text.h"

SC_CLASS(engine::WebView, engine::Component, onPageFinished, onMessage, shouldClose, takesBackKey, Load, LoadText,
         Address, Show, Hide, Close, SetTitle, Title, SetFontSize, FontSize, SetZoom)
SC_DEFAULTS(engine::WebView, LoadText, "")
SC_DEFAULTS(engine::WebView, Show, 0.4f)
SC_DEFAULTS(engine::WebView, Hide, 0.4f)

namespace engine {
namespace {

constexpr int kInFront = 30000;  // of every other canvas
constexpr float kSecondsToWait = 30;
constexpr float kZoomStep = 4, kSmallest = 14, kLargest = 60;
const Color kInk = Color::Hex(0x34315A), kLink = Color::Hex(0x2B6CD4);

bool IsPage(const std::string& address) {
    return address.starts_with("http://") || address.starts_with("https://") || address.starts_with("file://");
}

}  // namespace

// Created when it is first needed, and hidden until `Show`.
SceneObject& WebView::Panel() {
    if (panel) return *panel;
    bool isFramed = object->HasRect() && Canvas::Of(*object);
    if (!isFramed) {
        screen = NewObject("WebViewScreen");
        KeepAcrossScenes(screen);  // it ends with the view, whose object may outlive the scene
        screen->Add<Canvas>()->sortingOrder = kInFront;
    }
    panel = Spawn("ui/WebPage", isFramed ? object : screen.Get());
    panel->SetActive(false);
    // The bar holds the title and the close and zoom buttons, so a view framed by a rectangle
    // shows none of them.
    panel->Need("Bar")->SetActive(!isFramed);
    if (isFramed) panel->Need("Page")->SetRect({.anchorMin = {0, 0}, .anchorMax = {1, 1}, .size = {-32, -16}});
    panel->Need<Button>("Bar/btnClose")->onClick.Add(this, [this] { Close(); });
    panel->Need<Button>("Bar/btnSmaller")->onClick.Add(this, [this] { SetFontSize(fontSize - kZoomStep); });
    panel->Need<Button>("Bar/btnLarger")->onClick.Add(this, [this] { SetFontSize(fontSize + kZoomStep); });
    // This calls `Panel()` again, which returns at once only because `panel` is already set.
    // Before the spawn it would recurse.
    SetZoom(false);
    return *panel;
}

void WebView::Load(const std::string& url) {
    address = url;
    TakePage({.title = "", .paragraphs = {{"正在打开…"}}});
    request = Make<HttpRequest>(url);
    request->timeout = kSecondsToWait;
    request->Send(this, [this](HttpRequest& reply) {
        // `Load` and `LoadText` both replace `request`, so a late reply no longer matches and is
        // dropped without raising `onPageFinished`.
        if (request != &reply) return;  // another page was asked for meanwhile
        request = nullptr;
        if (reply.IsNetworkError())
            TakePage({.title = "", .paragraphs = {{"网页打不开，请检查网络后再试。"}}});
        else TakePage(WebPage::Read(reply.Text(), address));
        onPageFinished(this, reply.Status(), address);
    });
}

void WebView::LoadText(const std::string& text, const std::string& from) {
    // Disowns a load that is still under way, so that its reply can't overwrite this text.
    request = nullptr;
    address = from;
    TakePage(WebPage::Read(text, address));
    // No server is asked, so a fixed success status is reported, before this method returns.
    onPageFinished(this, 200, address);
}

void WebView::TakePage(const WebPage& newPage) {
    // The page is kept so that a new font size can rebuild the rows without loading it again.
    page = std::make_shared<WebPage>(newPage);
    if (!hasOwnTitle) title = page->title;
    ShowWords();
    ScrollToStart();
}

void WebView::ScrollToStart() {
    auto* view = Panel().Need<ScrollView>("Page");
    view->SetVerticalPosition(1);
    if (!start) return;
    // Position 1 is the top and 0 the bottom. `above` is the distance from the top of the content
    // to the top of the paragraph. With content 2000 high, a viewport of 800 and a paragraph 300
    // down, 1200 are hidden and the position is 1 - 300 / 1200 = 0.75. A paragraph in the last 800
    // is clamped to the bottom.
    float above = view->content->LocalRect().Max().y - start->LocalPosition().y - start->LocalRect().Max().y;
    float hidden = view->content->Size().y - view->viewport->Size().y;
    if (hidden > 0) view->SetVerticalPosition(1 - Clamp01(above / hidden));
}

void WebView::ShowWords() {
    if (!page) return;
    Panel().Need<Text>("Bar/Title")->text = title;
    auto* content = Panel().Find("Page/Viewport/Content");
    for (auto* old : content->Children()) Destroy(old);
    bool isTitleAbove = Panel().Need("Bar")->IsActive();
    for (auto& paragraph : page->paragraphs) {
        // With the bar visible, a first paragraph equal to the title would show the same words
        // twice.
        if (isTitleAbove && &paragraph == &page->paragraphs.front() && paragraph.text == title) continue;
        auto* object = content->NewChild(paragraph.text);
        object->SetSize({content->Size().x - 32, 10});
        // The "#" is part of the comparison, so an address ending in "#myintro" doesn't match the
        // id "intro".
        if (!paragraph.id.empty() && address.ends_with("#" + paragraph.id)) start = object;
        auto* text = object->Add<Text>();
        text->text = paragraph.text;
        text->fontSize = paragraph.isHeading ? fontSize * 1.3f : fontSize;
        text->bold = paragraph.isHeading;
        text->lineHeight = 1.4f;
        text->align = TextAlign::UpperLeft;
        text->color = paragraph.link.empty() ? kInk : kLink;
        object->Add<FitText>();
        if (!paragraph.link.empty())
            object->Add<Button>()->onClick.Add(this, [this, link = paragraph.link] { Follow(link); });
    }
}

void WebView::Follow(const std::string& link) {
    if (IsPage(link)) Load(link);
    else onMessage(this, link);
}

void WebView::SetTitle(const std::string& newTitle) {
    title = newTitle;
    hasOwnTitle = true;
    Panel().Need<Text>("Bar/Title")->text = title;
}
void WebView::SetFontSize(float size) {
    // From 26 the larger button goes up in steps of 4 to 58, and the next tap gives 60, not 62.
    // All rows are rebuilt, since each got its size when it was made.
    fontSize = std::clamp(size, kSmallest, kLargest);
    ShowWords();
}
void WebView::SetZoom(bool enabled) {
    for (auto* button : {"Bar/btnSmaller", "Bar/btnLarger"}) Panel().Need(button)->SetActive(enabled);
}

void WebView::Show(float seconds) {
    Panel().SetActive(true);
    // Only one fade may run, or two would write the same alpha in each frame.
    fading.Stop();
    fading = Start(Fade(1, seconds));
}
void WebView::Hide(float seconds) {
    fading.Stop();
    fading = Start(Fade(0, seconds));
}
// Starts from the present alpha, so a `Show` during a `Hide` turns round without a jump. With zero
// seconds the loop is skipped and the final value is set at once.
Task<> WebView::Fade(float to, float seconds) {
    Ref<CanvasGroup> group = Panel().Get<CanvasGroup>();
    float from = group->alpha;
    for (float passed = 0; passed < seconds; passed += Time::RealDelta()) {
        group->alpha = Lerp(from, to, passed / seconds);
        co_await NextFrame();
    }
    group->alpha = to;
    // Switched off only after the fade, so it stays visible until then; `Show` switches it on
    // again before it fades in.
    if (to == 0) panel->SetActive(false);
}

void WebView::Close() {
    Ref<WebView> self = this;
    if (shouldClose && !shouldClose(this)) return;
    if (self) Destroy(this);  // `shouldClose` may have done it
}

void WebView::OnFrame() {
    if (takesBackKey && panel && panel->IsActive() && Input::KeyWentDown(Key::Back)) Close();
}
// The canvas of its own takes the panel below it along. In a frame there is no such canvas, and
// the panel must go by itself because the object around it may live on.
void WebView::OnDestroy() { Destroy(screen ? screen.Get() : panel.Get()); }

}  // namespace engine
