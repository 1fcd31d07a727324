#pragma once
#include <memory>
#include <pugixml.hpp>
#include <string>
#include <vector>

namespace engine {

// What is wrong with a file, one line each: "assets/ui/box.xml:12: Text.colour: no such field; has …".
using Problems = std::vector<std::string>;

// The text of a scene or template file, taken apart. Any thread.
struct SceneDocument {
    std::string file;  // as messages name it
    std::string text;
    pugi::xml_document xml;

    // None when the text is no XML; the reason is among the problems then.
    static std::shared_ptr<const SceneDocument> Parse(std::string file, std::string text, Problems& problems);

    // "assets/ui/box.xml:12: ", with the line of the attribute where one is named.
    std::string At(pugi::xml_node node, std::string_view attribute = {}) const;
    pugi::xml_node Top() const { return xml.document_element(); }
};

}  // namespace engine
