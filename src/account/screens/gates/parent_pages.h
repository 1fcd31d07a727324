#pragma once
#include "base/application_util.h"
#include "engine/system/web_view.h"
#include "engine/ui/canvas.h"
#include "engine/ui/text.h"

// Agreements and policies are on one server, in a folder for each course ("siwei", "abc", "pinyin").
struct ParentPage {
    const char *file, *title;
    std::string Address(const std::string& folder) const;
    static const ParentPage* At(const std::string& address);  // null when it is none of these
    static std::string Server();                              // ends in "/"
};
inline constexpr ParentPage kPrivacyPolicy{"zhengce.htm", "隐私政策"}, kUserAgreement{"xieyi.htm", "用户协议"},
    kChildrensGuide{"zhiyin.htm", "儿童隐私保护指引"}, kCollectors{"xinxi.htm", "第三方收集个人信息的情况"};

// A page for parents, in front of the screen, with a title and a button to close it:
//
//   ProtocolWebView::Open(canvas, kPrivacyPolicy.Address("siwei"), kPrivacyPolicy.title);
class ProtocolWebView : public Component {
public:
    static constexpr char kPanel[] = "Prefabs/Login/ProtocolWebView";
    static std::string SpellPanel(bool isPad = ApplicationUtilSpell::IsPad());  // the Pinyin course's

    // Covers `parent` with the page. Null when the device's browser shows it, or when a page is open there already. An
    // empty title keeps the template's own.
    static ProtocolWebView* Open(SceneObject* parent, const std::string& address, const std::string& title = {},
                                 const std::string& panel = kPanel);
    // Opens the link of a login screen. 2: privacy policy, 3: the carrier's agreement, else the user agreement.
    static void OpenAgreement(SceneObject* parent, int index, const std::string& folder);

    std::string protocolURL;
    Ref<Text> titleText;
    Ref<WebView> webView;
    Action ActionClose;  // after a tap on the close button, not after the back key
    bool isPad = false;  // true on tablets in the Pinyin course, where the canvas is higher than the page is drawn for

    void StartLoadWebView();
    void ClickClose();

    void OnStart() override;
};
using ProtocolWebViewPinYin = ProtocolWebView;

// Closes when a finger is lifted from an object named "BtnBack" in the scene.
class ProtocolNewWebView : public ProtocolWebView {
public:
    void OnFrame() override;
};
