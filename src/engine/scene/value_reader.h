#pragma once
#include <pugixml.hpp>

#include "engine/core/scene_object.h"
#include "engine/scene/resources.h"

namespace engine {

// Turns the texts of scene files into values of a field's type: "1 2" into a vector, "@Panel/Title" into the object or
// component there, "ui/star" into a picture. Throws `BadValue` if a text can't be read.
class ValueReader {
public:
    // References start at `own`; "/Name" starts at the roots. For data outside of scenes there are neither.
    ValueReader(const AssetFinder& find, SceneObject* own, const std::vector<SceneObject*>& roots)
        : find(find), own(own), roots(roots) {}

    Value Read(const ValueType& type, std::string_view text) const;
    Value Read(const ValueType& type, pugi::xml_node element) const;

private:
    SceneObject& Locate(std::string_view path) const;
    SceneObject* Step(SceneObject* from, std::string_view name) const;
    Value ReadReference(const ValueType& type, std::string_view text) const;
    Value ReadRecord(const TypeInfo& record, pugi::xml_node element) const;
    Value ReadConstant(std::string_view text) const;
    Value ReadHandler(std::string_view text) const;
    Value ReadArgument(const Object& receiver, const std::string& method, std::string_view text) const;

    const AssetFinder& find;
    SceneObject* own;
    const std::vector<SceneObject*>& roots;
};

// Numbers separated by blanks or commas; throws `BadValue` unless there are `least` to `most` of them.
std::vector<float> ReadNumbers(std::string_view text, size_t least, size_t most);

}  // namespace engine
