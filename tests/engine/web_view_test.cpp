/*
 * Checks how a page of HTML or plain text becomes a title and paragraphs, and how a WebView shows
 * it and tells of loading, of links and of its closing. Outline puts a page into one string, so
 * one comparison covers the order, the kind and the link of its paragraphs.
 */
#include <gtest/gtest.h>

#include "engine/net/address.h"
#include "engine/scene/scenes.h"
#include "engine/system/web_page.h"
#include "engine/system/web_view.h"
#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "play.h"

namespace {

constexpr const char* kAgreement = R"(<!DOCTYPE html><title>用户协议 &amp; 隐私</title>
<style>p { color: red }</style><h1>欢迎</h1>
<p>请 您
仔细<b>阅读</b>&#12290;<script>write("</p>no")</script>
<a title="a > b" href="../privacy.html">隐私</a><a href='app://share?id=1'>分享</a><p><!-- <p>no --><li>一</li>)";

std::string Outline(const WebPage& page) {
    std::string text = page.title;
    for (auto& p : page.paragraphs)
        text += (p.isHeading ? "\n# " : "\n") + p.text + (p.link.empty() ? "" : " → " + p.link);
    return text;
}

TEST(WebPages, AreReadAsParagraphsHeadingsAndLinks) {
    EXPECT_EQ(Outline(WebPage::Read(kAgreement, "https://a.example/b/c.html")),
              "用户协议 & 隐私\n# 欢迎\n请 您 仔细阅读。\n隐私 → https://a.example/privacy.html\n分享 → "
              "app://share?id=1\n· 一");
    // Without markup a line becomes a paragraph, the empty one is dropped and < stays as it is.
    // The expected text starts with a line break because the title is empty.
    EXPECT_EQ(Outline(WebPage::Read("第一行\n\n1 < 2", "")), "\n第一行\n1 < 2");
    // These break off inside a tag, a comment or a reference, or name a character beyond U+10FFFF,
    // the last there is. Nothing is compared: Read just has to return.
    for (auto* broken :
         {"<html", "<html><a href=\"", "<html><script>", "<html><!--", "<html><title>", "<html>&#x110000;&#;&"})
        WebPage::Read(broken, "");
}

TEST(WebViews, TellWhatHappensOnThePage) {
    auto* view = NewObject("Web")->Add<WebView>();
    std::string told;
    view->onPageFinished.Add(
        [&](WebView*, int status, std::string address) { told += std::to_string(status) + " " + address + "; "; });
    view->onMessage.Add([&](WebView*, std::string message) { told += message + "; "; });
    view->LoadText(kAgreement, "https://a.example/");
    view->Show();
    PlayFor(0.5);
    // The link is found as a button with its text. Its app: address arrives as a message and not
    // as a finished page, so told has no status for it.
    for (auto* button : FindAll<Button>())
        if (auto* text = button->Get<Text>(); text && text->text == "分享") button->Click();
    view->Load("file:///none.html");
    PlayFor(0.1);
    EXPECT_EQ(told, "200 https://a.example/; app://share?id=1; 0 file:///none.html; ");

    int asked = 0;
    // Says no to the first request, from the button, and yes to the second, from Close.
    view->shouldClose = [&](WebView*) { return ++asked == 2; };
    Ref<WebView> alive = view;
    Find("WebViewScreen")->FindBelow("btnClose")->Get<Button>()->Click();
    EXPECT_TRUE(alive);
    view->Close();
    PlayFor(0.1);
    EXPECT_FALSE(alive);
    EXPECT_FALSE(Find("WebViewScreen"));
    World::Shutdown();
}

TEST(WebViews, StayWithTheirObjectWhenTheSceneChanges) {
    auto* view = NewObject("Web")->Add<WebView>();
    KeepAcrossScenes(view->object);
    view->Show();
    PlayFor(0.1);
    LoadScene("TransitionScene");
    PlayFor(0.5);
    EXPECT_TRUE(Find("WebViewScreen"));
    World::Shutdown();
}

}  // namespace
