/*
 * Copies the attributes and then the child elements of an XML element into the fields of an
 * object, each in its own `Try`, so that a bad one doesn't stop the others.
 */
#include "engine/scene/field_writer.h"

namespace engine {
namespace {

// Goes from the class up through its bases. The spaces around a name make it match whole names
// only, so "size" isn't taken as listed because of "fontsize".
std::string SettableFields(const TypeInfo& type) {
    std::string names;
    for (auto* t = &type; t; t = t->base) {
        for (auto& field : t->fields) names.append(" ").append(field.name);
        for (auto& property : t->properties)
            if (property.setter && (names + " ").find(" " + std::string(property.name) + " ") == names.npos)
                names.append(" ").append(property.name);
    }
    return names;
}

// `Content` is the text of an attribute or the node of a child element; the reader turns either
// into the type of the field.
template <class Content>
void Set(Object& object, std::string_view name, Content content, const ValueReader& reader) {
    auto& type = object.Type();
    auto* field = type.FindField(name);
    if (!field) throw BadValue("no such field; has" + SettableFields(type));
    field->Write(&object, reader.Read(*field->type, content));
}

}  // namespace

void FieldWriter::SetAll(Object& object, pugi::xml_node element, const ValueReader& reader) {
    auto place = object.Type().name + ".";
    for (auto attribute : element.attributes())
        Try(element, attribute.name(), place + attribute.name(),
            [&] { Set(object, attribute.name(), std::string_view(attribute.value()), reader); });
    for (auto child : element.children())
        if (child.type() == pugi::node_element)
            Try(child, {}, place + child.name(), [&] { Set(object, child.name(), child, reader); });
}

}  // namespace engine
