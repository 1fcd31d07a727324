#pragma once
#include "engine/scene/scene_document.h"
#include "engine/scene/value_reader.h"

namespace engine {

// Sets the fields of components and data records from the attributes and child elements in a file. Anything wrong is
// added to the problems and left out.
class FieldWriter {
public:
    FieldWriter(const SceneDocument& document, Problems& problems) : document(document), problems(problems) {}

    void SetAll(Object& object, pugi::xml_node element, const ValueReader& reader);

    // Runs `action`; an exception becomes a problem at this place in the file.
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
