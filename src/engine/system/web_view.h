#pragma once
#include <functional>

#include "engine/core/component.h"

namespace engine {

class HttpRequest;
class SceneObject;
struct WebPage;

// Shows the text of a web page, with its headings and links; scripts don't run. On a rectangle of a canvas it fills
// that; anywhere else it covers the screen and has a bar with title and close button.
class WebView : public Component {
public:
    // Raised when the page has loaded or failed, with its HTTP status (0 without an answer) and address.
    Event<WebView*, int, std::string> onPageFinished;
    // Raised when a tapped link doesn't lead to a web page, such as "app://share?id=1".
    Event<WebView*, std::string> onMessage;
    // Called when somebody wants to close the view. If it returns true, or isn't set, the view destroys itself.
    std::function<bool(WebView*)> shouldClose;
    bool takesBackKey = false;  // whether that key closes the view

    void Load(const std::string& address);  // web or file
    void LoadText(const std::string& htmlOrText, const std::string& address = {});
    const std::string& Address() const { return address; }

    void Show(float seconds = 0.4f);
    void Hide(float seconds = 0.4f);
    void Close();

    void SetTitle(const std::string& title);  // in place of the page's own
    const std::string& Title() const { return title; }
    void SetFontSize(float size);
    float FontSize() const { return fontSize; }
    void SetZoom(bool enabled);  // two buttons for smaller and larger words

    void OnFrame() override;
    void OnDestroy() override;

private:
    SC_PRIVATE;
    SceneObject& Panel();
    void TakePage(const WebPage& page);
    void ShowWords();
    void ScrollToStart();
    void Follow(const std::string& link);
    Task<> Fade(float to, float seconds);

    std::string address, title;
    float fontSize = 26;
    bool hasOwnTitle = false;
    Ref<SceneObject> panel, screen;  // `screen`: the canvas of its own, if it has one
    Ref<SceneObject> start;          // the paragraph that the address names, if any
    std::shared_ptr<WebPage> page;
    Shared<HttpRequest> request;
    TaskHandle fading;
};

}  // namespace engine
