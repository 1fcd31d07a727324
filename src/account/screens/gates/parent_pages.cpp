/*
 * Builds the addresses of the parents' pages and shows them in a web panel. Open() first looks for
 * a page under the same parent, then offers the address to the device's browser, and only then
 * spawns the panel, fills it and starts loading. The close button, the web view's own closing and
 * a lifted finger in the subclass each destroy the panel.
 */
#include "account/screens/gates/parent_pages.h"

#include "base/deployment.h"
#include "engine/input/input.h"
#include "engine/scene/template.h"
#include "ui/tools/touch_util.h"

SC_CLASS(ProtocolWebView, Component, protocolURL, titleText, webView, ActionClose, isPad, StartLoadWebView, ClickClose)
SC_ALIAS("ProtocolWebViewPinYin", ProtocolWebView)
SC_CLASS(ProtocolNewWebView, ProtocolWebView)

// ---------- Addresses

std::string ParentPage::Server() { return Deployment("page.agreements"); }
std::string ParentPage::Address(const std::string& folder) const { return Server() + folder + "/" + file; }

const ParentPage* ParentPage::At(const std::string& address) {
    static constexpr const ParentPage* kPages[] = {&kPrivacyPolicy, &kUserAgreement, &kChildrensGuide, &kCollectors};
    if (!address.starts_with(Server())) return nullptr;
    // The slash makes the whole file name count. The folder doesn't matter, so "siwei/zhengce.htm"
    // and "abc/zhengce.htm" both give the privacy policy.
    for (auto* page : kPages)
        if (address.ends_with(std::string("/") + page->file)) return page;
    return nullptr;
}

// ---------- The panel

constexpr float kDrawnHeight = 720;

std::string ProtocolWebView::SpellPanel(bool isPad) {
    return isPad ? "Prefabs/Pad/Protocol/ProtocolWebViewPad" : "Prefabs/Protocol/ProtocolWebViewPinYin";
}

ProtocolWebView* ProtocolWebView::Open(SceneObject* parent, const std::string& address, const std::string& title,
                                       const std::string& panel) {
    // Looks at direct children only, so callers should pass the same parent for pages that mustn't
    // pile up.
    for (auto* child : parent->Children())
        if (child->Get<ProtocolWebView>()) return nullptr;
    if (ApplicationUtil::JumpBrowser(address)) return nullptr;
    auto* opened = Spawn(panel, parent);
    opened->Stretch();
    opened->SetLocalPosition({});
    opened->SetLocalScale(1);
    auto* page = opened->Need<ProtocolWebView>();
    page->protocolURL = address;
    if (!title.empty()) page->titleText->text = title;
    page->StartLoadWebView();
    return page;
}

void ProtocolWebView::OpenAgreement(SceneObject* parent, int index, const std::string& folder) {
    if (index == 3) Open(parent, Deployment("page.carrier"), "中国移动认证服务协议");
    else if (index == 2) Open(parent, kPrivacyPolicy.Address(folder), kPrivacyPolicy.title);
    else Open(parent, kUserAgreement.Address(folder), "用户服务协议");
}

void ProtocolWebView::OnStart() {
    // Destroys the panel without running ActionClose, unlike ClickClose().
    webView->shouldClose = [this](WebView*) {
        Destroy(object);
        return true;
    };
    if (!isPad) return;
    // Lays the page out 720 high and enlarges it to fill the canvas. For a height of 1080 the
    // scale is 1.5 and the margin 1/6: the anchors span 2/3 of the parent, and 2/3 times 1.5 is
    // the full size again.
    float scale = Canvas::Of(*object)->Root().object->Size().y / kDrawnHeight, margin = 0.5f - 0.5f / scale;
    object->SetRect({.anchorMin = Vec2(1, 1) * margin, .anchorMax = Vec2(1, 1) * (1 - margin), .size = {}});
    object->SetLocalScale(scale);
}

void ProtocolWebView::StartLoadWebView() {
    webView->Load(protocolURL);
    webView->Show(0);
}

void ProtocolWebView::ClickClose() {
    if (ActionClose) ActionClose();
    Destroy(object);
}

void ProtocolNewWebView::OnFrame() {
    if (!Input::PointerWentUp()) return;
    auto* touched = TouchUtil::ObjectUnderPointer();
    if (touched && touched->name == "BtnBack") Destroy(object);
}
