#pragma once
#include "engine/scene/scene_document.h"
#include "engine/scene/value_reader.h"

namespace engine {

// Sets fields of components and data records from the attributes and child elements that a file gives them. What is
// wrong goes to the problems and is left out.
class FieldWriter {
public:
    FieldWriter(const SceneDocument& document, Problems& problems) : document(document), problems(problems) {}

    void SetAll(Object& object, pugi::xml_node element, const ValueReader& reader);

    // Runs `action`; what it throws becomes a problem of this place.
    template <class F> void Try(pugi::xml_node element, std::string_view attribute, const std::string& what, F action) {
        try {
            action();
        } catch (const std::exception& e) {
            problems.push_back(document.At(element, attribute) + what + ": " + e.what());
        }
    }

private:
    const SceneDocument& document;
    Problems& problems;
};

}  // namespace engine
