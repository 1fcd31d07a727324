/*
 * Turns link tags into coloured labels and opens the page of a tapped label. Drawing the text
 * rebuilds the list of label ranges, and a tap compares its point with the areas of these ranges.
 * The address found goes to the listeners first and then to the web panel.
 */
#include "account/screens/gates/link_text.h"

#include "account/screens/gates/parent_pages.h"
#include "engine/input/pointer.h"

SC_CLASS(HyperlinkText, Text, linkColor, onHrefClick, GetHyperlinkInfo, GetOutputText, OnHyperlinkTextInfo)
SC_CLASS(HyperlinkTextLogin, HyperlinkText)
SC_CLASS(HyperlinkTextSpell, HyperlinkText)

namespace {

struct Link {
    size_t begin, end;  // with its tags
    std::string_view address, label;
};

// Finds the next complete link at or after `from`. In "<a href=/x>B</a>" the address starts at 8,
// its ">" is at 10 and the closing tag at 12, which gives "/x", "B" and the range 0 to 16.
std::optional<Link> NextLink(std::string_view text, size_t from) {
    constexpr std::string_view kOpen = "<a href=", kClose = "</a>";
    for (size_t begin; (begin = text.find(kOpen, from)) != text.npos; from = begin + 1) {
        size_t address = begin + kOpen.size(), end = text.find_first_of("> \t\r\n", address);
        // An empty address, or one broken by white space, is no link: the search goes on behind it
        // and the text stays as it is.
        if (end == text.npos || end == address || text[end] != '>') continue;
        size_t close = text.find(kClose, end);
        // Without a closing tag after this link, no later one can have one either.
        if (close == text.npos) return {};
        return Link{begin, close + kClose.size(), text.substr(address, end - address), text.substr(end + 1, close - end - 1)};
    }
    return {};
}

}  // namespace

std::string HyperlinkText::GetOutputText(const std::string& text) {
    m_HrefInfos.clear();
    std::string output;
    size_t at = 0;
    while (auto link = NextLink(text, at)) {
        output += text.substr(at, link->begin - at) + "<color=" + linkColor + ">";
        // Both ends are counted on the output, not on the source, whose link tags are left out.
        int start = int(CharacterCount(output));
        output += link->label;
        m_HrefInfos.push_back({start, int(CharacterCount(output)), std::string(link->address)});
        output += "</color>";
        at = link->end;
    }
    return output + text.substr(at);
}

void HyperlinkText::OnPointerClick(const PointerEvent& event) {
    Vec2 point = object->ToLocal(WorldPoint(event));
    Layout();  // finds the links of the current text
    for (auto& link : m_HrefInfos)
        for (auto& box : RangeAreas(link.startIndex, link.endIndex))
            if (box.Contains(point)) {
                // Server() ends in "/", so the address drops its own.
                auto address = link.name.starts_with('/') ? ParentPage::Server() + link.name.substr(1) : link.name;
                onHrefClick(address);
                return OnHyperlinkTextInfo(address);
            }
}

void HyperlinkText::OnHyperlinkTextInfo(const std::string& address) {
    auto* canvas = Canvas::Of(*object);
    if (!canvas) return;
    // An unknown address gives an empty title, which keeps the template's.
    auto* page = ParentPage::At(address);
    ProtocolWebView::Open(canvas->Root().object, address, page ? page->title : "", Panel());
}

std::string HyperlinkText::Panel() const { return ProtocolWebView::kPanel; }
std::string HyperlinkTextSpell::Panel() const { return ProtocolWebView::SpellPanel(); }
