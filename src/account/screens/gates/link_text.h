#pragma once
#include "engine/ui/text.h"

// Text with links to pages for parents: 我已阅读<a href=https://…/xieyi.htm>《用户协议》</a>. A tap on a link opens its page over
// the whole canvas. An address that begins with "/" is on the server of these pages.
class HyperlinkText : public Text {
public:
    struct HyperlinkInfo {
        int startIndex = 0, endIndex = 0;  // range of the label in the drawn text
        std::string name;                  // the address
    };

    std::string linkColor = "#FFFFFF";
    Event<const std::string&> onHrefClick;

    const std::string& GetHyperlinkInfo() const { return text; }
    std::string GetOutputText(const std::string& outputText);  // with coloured labels in place of links

    void OnPointerClick(const PointerEvent&) override;

protected:
    SC_PRIVATE;
    std::string ToDrawnText() override { return GetOutputText(text); }
    virtual std::string Panel() const;
    void OnHyperlinkTextInfo(const std::string& info);

private:
    std::vector<HyperlinkInfo> m_HrefInfos;
};

class HyperlinkTextLogin : public HyperlinkText {};

// In the Pinyin course.
class HyperlinkTextSpell : public HyperlinkText {
public:
    HyperlinkTextSpell() { linkColor = "#65DAF7"; }

protected:
    std::string Panel() const override;
};
