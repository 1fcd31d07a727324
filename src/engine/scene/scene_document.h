#pragma once
#include <memory>
#include <pugixml.hpp>
#include <string>
#include <vector>

namespace engine {

// Problems in a file, one line each: "assets/ui/box.xml:12: Text.colour: no such field; has …".
using Problems = std::vector<std::string>;

// A parsed scene or template file. Any thread.
struct SceneDocument {
    std::string file;  // as messages name it
    std::string text;
    pugi::xml_document xml;

    // Null if the text can't be parsed; the reason is then among the problems.
    static std::shared_ptr<const SceneDocument> Parse(std::string file, std::string text, Problems& problems);

    // "assets/ui/box.xml:12: ", with the line of the attribute where one is named.
    std::string At(pugi::xml_node node, std::string_view attribute = {}) const;
    pugi::xml_node Top() const { return xml.document_element(); }
};

}  // namespace engine
