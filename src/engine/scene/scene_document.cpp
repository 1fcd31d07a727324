/*
 * Parses the text of a scene file and keeps it beside the XML tree, because `At` finds line
 * numbers by counting line breaks in it. The size is checked before parsing, the number of nodes
 * and attributes after it.
 */
#include "engine/scene/scene_document.h"

#include "engine/io/outside_limits.h"

namespace engine {
namespace {

// An element with two attributes counts as three parts. The walk ends as soon as the limit is
// passed.
bool HasTooManyParts(const pugi::xml_document& xml) {
    struct Counter : pugi::xml_tree_walker {
        int parts = 0;
        bool for_each(pugi::xml_node& node) override {
            for (auto a = node.first_attribute(); a; a = a.next_attribute()) ++parts;
            return ++parts <= OutsideLimits::kSceneParts;
        }
    } counter;
    const_cast<pugi::xml_document&>(xml).traverse(counter);
    return counter.parts > OutsideLimits::kSceneParts;
}

}  // namespace

std::shared_ptr<const SceneDocument> SceneDocument::Parse(std::string file, std::string text, Problems& problems) {
    auto document = std::make_shared<SceneDocument>();
    document->file = std::move(file);
    document->text = std::move(text);
    if (document->text.size() > OutsideLimits::kSceneBytes) {
        problems.push_back(document->file + ": the file is too large");
        return nullptr;
    }
    // Naming UTF-8 keeps pugixml from converting the text, so its byte offsets fit `text`.
    auto result = document->xml.load_buffer(document->text.data(), document->text.size(), pugi::parse_default,
                                            pugi::encoding_utf8);
    if (result && HasTooManyParts(document->xml)) {
        problems.push_back(document->file + ": the file has too many parts");
        return nullptr;
    }
    if (result) return document;
    auto end = document->text.begin() + std::min(result.offset, std::ptrdiff_t(document->text.size()));
    auto line = 1 + std::count(document->text.begin(), end, '\n');
    problems.push_back(document->file + ":" + std::to_string(line) + ": " + result.description());
    return nullptr;
}

std::string SceneDocument::At(pugi::xml_node node, std::string_view attribute) const {
    size_t place = size_t(std::max<std::ptrdiff_t>(node.offset_debug(), 0));
    if (!attribute.empty()) {
        // The search starts behind the element's name. If the attribute isn't found before the
        // next '>', the element's own line is used.
        auto found = text.find(attribute, text.find_first_of(" \t\r\n", place));
        if (found < text.find('>', place)) place = found;
    }
    auto end = text.begin() + std::ptrdiff_t(std::min(place, text.size()));
    return file + ":" + std::to_string(1 + std::count(text.begin(), end, '\n')) + ": ";
}

}  // namespace engine
