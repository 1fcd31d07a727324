#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// The readable part of a simple web page: its title, and its paragraphs, headings and links in order. No scripts are run.
struct WebPage {
    struct Paragraph {
        std::string text;
        bool isHeading = false;
        std::string link;  // where a tap leads, as a full address; empty for plain words
        std::string id;    // an address that ends with it, after "#", leads here
    };
    std::string title;
    std::vector<Paragraph> paragraphs;

    // HTML or plain text that came from `address`.
    static WebPage Read(std::string_view text, const std::string& address);
};

}  // namespace engine
