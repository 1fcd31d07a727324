/*
 * Reduces a web page or a plain text to a title and a list of paragraphs with their links, ids and
 * heading marks. `WebPage::Read` settles the encoding and the kind of text, then a `PageReader`
 * walks through HTML once from front to back. Words gather until a tag ends the paragraph, which
 * takes the link, id and heading state of that moment. Broken markup is read as far as it goes,
 * and `OutsideLimits` bounds the number of paragraphs.
 */
#include "engine/system/web_page.h"

#include <algorithm>
#include <array>
#include <optional>
#include <utility>

#include "engine/base/text.h"
#include "engine/io/hashes.h"
#include "engine/io/outside_limits.h"
#include "engine/net/address.h"

namespace engine {
namespace {

template <size_t N> bool IsOneOf(std::string_view name, const std::array<std::string_view, N>& names) {
    return std::find(names.begin(), names.end(), name) != names.end();
}
// These tags don't end a paragraph, apart from "a", so "<b>bo</b>ld" stays one word. A tag that
// isn't listed ends it.
constexpr std::array<std::string_view, 17> kInline{"a",    "abbr", "b",    "big",   "code", "em",  "font", "i",     "img",
                                                   "mark", "s",    "small", "span", "strong", "sub", "sup", "u"};
constexpr std::array<std::string_view, 6> kUnread{"script", "style", "noscript", "template", "svg", "select"};
constexpr std::array<std::string_view, 4> kHeadings{"h1", "h2", "h3", "h4"};

struct Entity {
    std::string_view name, text;
};
constexpr Entity kEntities[] = {{"amp", "&"},   {"lt", "<"},    {"gt", ">"},     {"quot", "\""},  {"apos", "'"},
                                {"nbsp", " "},  {"copy", "©"},  {"middot", "·"}, {"hellip", "…"}, {"mdash", "—"},
                                {"ndash", "–"}, {"ldquo", "“"}, {"rdquo", "”"},  {"lsquo", "‘"},  {"rsquo", "’"},
                                {"times", "×"}, {"yen", "¥"},   {"bull", "•"}};

// Takes the name without "&" and ";". "#65" and "#x41" both give "A"; an unknown name or a number
// that can't be read gives nothing.
std::optional<std::string> EntityText(std::string_view name) {
    for (auto& entity : kEntities)
        if (entity.name == name) return std::string(entity.text);
    if (!name.starts_with('#')) return std::nullopt;
    name.remove_prefix(1);
    bool isHex = name.starts_with('x') || name.starts_with('X');
    try {
        auto code = std::stoul(std::string(name.substr(isHex)), nullptr, isHex ? 16 : 10);
        // Control characters, surrogates and numbers beyond Unicode have no text of their own and
        // become a space.
        bool isCharacter = code >= 32 && code < 0x110000 && (code < 0xD800 || code > 0xDFFF);
        return isCharacter ? Encode(char32_t(code)) : " ";
    } catch (const std::exception&) {
        return std::nullopt;
    }
}

std::string WithoutEntities(std::string_view text) {
    std::string result;
    for (size_t at = 0; at < text.size();) {
        // Looks for the ";" only within 12 bytes, so a lone "&" doesn't search the whole text. It
        // is then copied as it stands.
        auto end = text[at] == '&' ? text.substr(at, 12).find(';') : text.npos;
        auto entity = end == text.npos ? std::nullopt : EntityText(text.substr(at + 1, end - 1));
        result += entity ? *entity : std::string(1, text[at]);
        // Continues behind the entity, so nothing is decoded twice: "&amp;lt;" gives "&lt;".
        at += entity ? end + 1 : 1;
    }
    return result;
}

// The value of an attribute within a tag, or nothing.
std::string Attribute(std::string_view tag, std::string_view lowerTag, std::string_view name) {
    for (size_t at = 0; (at = lowerTag.find(name, at)) != lowerTag.npos; at += name.size()) {
        auto value = at + name.size();
        // Only a whole name counts: a blank before it and "=" right after it. Thus "data-id="
        // isn't taken for "id".
        if (at == 0 || uint8_t(tag[at - 1]) > ' ' || value >= tag.size() || tag[value] != '=') continue;
        auto rest = tag.substr(value + 1);
        bool isQuoted = rest.starts_with('"') || rest.starts_with('\'');
        auto end = isQuoted ? rest.find(rest[0], 1) : rest.find_first_of(" \t\r\n>");
        // The name was found in lower case, but the value comes from `tag` and keeps its case. For
        // id="top", `end` is 4 and the 3 characters after the quote are taken. Without a closing
        // quote, the rest of the tag is the value.
        return WithoutEntities(rest.substr(isQuoted, end == rest.npos ? end : end - isQuoted));
    }
    return {};
}

// Reads one page, once, since `Read` moves the result out. `lower` serves for searching and `html`
// for the text, with the same positions in both, so they must have equal lengths. The page and the
// address are not copied and must outlive the reader.
class PageReader {
public:
    PageReader(std::string_view html, const std::string& address) : html(html), lower(ToLower(html)), address(address) {}

    WebPage Read() {
        while (at < html.size() && page.paragraphs.size() < OutsideLimits::kParagraphs) {
            if (html[at] == '<') {
                ReadTag();
            } else {
                auto end = std::min(html.find('<', at), html.size());
                AddWords(html.substr(at, end - at));
                at = end;
            }
        }
        // Keeps the words after the last tag.
        EndParagraph();
        return std::move(page);
    }

private:
    void ReadTag() {
        // Comments come before `TagEnd`, because they may contain ">" themselves.
        if (lower.compare(at, 4, "<!--") == 0) {
            SkipTo("-->");
            at = std::min(at + 3, html.size());
            return;
        }
        auto end = TagEnd();
        auto tag = html.substr(at + 1, end - at - 1);
        std::string_view lowerTag = std::string_view(lower).substr(at + 1, end - at - 1);
        at = std::min(end + 1, html.size());
        bool closes = lowerTag.starts_with('/');
        std::string name(lowerTag.substr(closes, lowerTag.find_first_of(" \t\r\n/", closes) - closes));
        if (IsOneOf(name, kUnread)) {
            // Script code may contain "<", so its content is jumped over and not read as tags. The
            // closing tag is left for the next round, which ignores it.
            if (!closes) SkipTo("</" + name);
            return;
        }
        if (name == "title" && !closes) return ReadTitle();
        // Must come before the lines below, which change what a paragraph gets: at "</h2>" the
        // words still count as a heading. Links end paragraphs too, since a paragraph has a single
        // link: "See <a>this</a> now" gives three.
        if (!IsOneOf(name, kInline) || name == "a") EndParagraph();
        if (auto own = closes ? "" : Attribute(tag, lowerTag, "id"); !own.empty()) id = own;
        if (name == "a") link = closes ? "" : ResolveAddress(address, Attribute(tag, lowerTag, "href"));
        if (name == "li" && !closes) words = "· ";
        if (IsOneOf(name, kHeadings)) isHeading = !closes;
    }

    // The end of the tag: the first ">" outside quoted values.
    size_t TagEnd() const {
        char quote = 0;
        for (size_t i = at; i < html.size(); ++i) {
            // A quote counts only right after "=", so a stray apostrophe doesn't hide the end of
            // the tag.
            if (quote) quote = html[i] == quote ? 0 : quote;
            else if (html[i] == '>') return i;
            else if ((html[i] == '"' || html[i] == '\'') && html[i - 1] == '=') quote = html[i];
        }
        return html.size();
    }

    // Stops at the mark, or at the end of the page if there is none, as `npos` is the largest
    // number. The mark must be in lower case.
    void SkipTo(const std::string& mark) { at = std::min(lower.find(mark, at), html.size()); }

    void ReadTitle() {
        auto end = std::min(lower.find("</title", at), html.size());
        page.title = Trim(WithoutEntities(html.substr(at, end - at)));
        at = end;
    }

    void AddWords(std::string_view text) {
        for (char c : WithoutEntities(text)) {
            bool isBlank = c == ' ' || c == '\n' || c == '\t' || c == '\r';
            if (!isBlank) words += c;
            else if (!words.empty() && words.back() != ' ') words += ' ';
        }
        if (words.size() > OutsideLimits::kParagraphBytes) EndParagraph();
    }

    void EndParagraph() {
        auto text = Trim(words);
        // A list item's mark without words is no paragraph. The id is used up only when a
        // paragraph is added; until then it waits for the next one.
        if (!text.empty() && text != "·") page.paragraphs.push_back({std::string(text), isHeading, link, std::exchange(id, {})});
        words.clear();
    }

    std::string_view html;
    std::string lower;
    const std::string& address;
    size_t at = 0;
    std::string words, link, id;
    bool isHeading = false;
    WebPage page;
};

WebPage PlainText(std::string_view text) {
    WebPage page;
    for (auto& line : Split(text, "\n"))
        if (!Trim(line).empty() && page.paragraphs.size() < OutsideLimits::kParagraphs)
            page.paragraphs.push_back({std::string(Trim(line)).substr(0, OutsideLimits::kParagraphBytes)});
    return page;
}

}  // namespace

WebPage WebPage::Read(std::string_view text, const std::string& address) {
    // `converted` is declared out here because `text` may become a view of it and is still read
    // below.
    std::string head = ToLower(text.substr(0, 1024)), converted;
    // The start "gb" covers GB2312, GBK and GB18030 alike.
    if (head.find("charset=gb") != head.npos || head.find("charset=\"gb") != head.npos)
        text = converted = FromGb2312(text);
    bool isHtml = head.find("<html") != head.npos || head.find("<!doctype") != head.npos || head.find("</") != head.npos;
    return isHtml ? PageReader(text, address).Read() : PlainText(text);
}

}  // namespace engine
