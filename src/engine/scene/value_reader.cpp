/*
 * Reads texts and XML elements into Values, guided by the ValueType of their target. The two
 * public Read overloads work together: the one for elements handles records, maps and lists of
 * elements, and passes the rest to the one for text. References walk the object tree through
 * Locate and Step. Event handlers are resolved while reading, into a receiver, a method name and
 * an argument, so the objects they name must exist by then.
 */
#include "engine/scene/value_reader.h"

namespace engine {
namespace {

std::string Quoted(std::string_view text) { return "'" + std::string(text) + "'"; }

// Splits at a separator that stands outside of quotes and brackets.
std::vector<std::string_view> SplitOutside(std::string_view text, char separator) {
    std::vector<std::string_view> parts;
    size_t start = 0;
    bool quoted = false;
    int depth = 0;
    // Goes one step past the end, where a separator is assumed, so the last part is stored too,
    // even if a quote or bracket is still open. "@A:Say('x;y'); @B:Go" split at ";" gives
    // "@A:Say('x;y')" and "@B:Go"; empty parts are dropped.
    for (size_t i = 0; i <= text.size(); ++i) {
        char c = i < text.size() ? text[i] : separator;
        bool atEnd = i == text.size();
        if (c == '\'') quoted = !quoted;
        // Brackets inside quotes are plain text and must not change the depth.
        if (!quoted) depth += c == '(' ? 1 : c == ')' ? -1 : 0;
        if (!atEnd && (c != separator || quoted || depth > 0)) continue;
        if (auto part = Trim(text.substr(start, i - start)); !part.empty()) parts.push_back(part);
        start = i + 1;
    }
    return parts;
}

Color ReadColor(std::string_view text) {
    Color color;
    if (!ParseColor(text, color)) throw BadValue(Quoted(text) + " isn't a colour; write #rrggbb or #rrggbbaa");
    return color;
}

bool ReadBool(std::string_view text) {
    if (text == "true") return true;
    if (text == "false") return false;
    throw BadValue(Quoted(text) + " is neither true nor false");
}

// By name, or by number, as some tools write it.
Value ReadEnum(std::span<const EnumItem> items, std::string_view text) {
    int64_t number = 0;
    // A number counts only if an item has that value; otherwise the text is tried as a name.
    if (ParseNumber(text, number) && std::ranges::find(items, number, &EnumItem::value) != items.end()) return number;
    return ToEnum(std::string(text), items);
}

}  // namespace

static double ReadNumber(std::string_view text) {
    double number = 0;
    // Checked as a float, since ReadNumbers narrows to it: 1e300 fits a double but not a float and
    // is refused, like infinity and NaN.
    if (!ParseNumber(text, number) || !std::isfinite(float(number))) throw BadValue(Quoted(text) + " isn't a number");
    return number;
}

std::vector<float> ReadNumbers(std::string_view text, size_t least, size_t most) {
    std::vector<float> numbers;
    for (size_t i = 0; i < text.size();) {
        // At the last number nothing is found and min turns npos into the end. In "1, 2" the blank
        // after the comma gives an empty piece, which the next line skips, so two numbers result.
        size_t end = std::min(text.find_first_of(" ,\t\n", i), text.size());
        if (end > i) numbers.push_back(float(ReadNumber(text.substr(i, end - i))));
        i = end + 1;
    }
    if (numbers.size() < least || numbers.size() > most) {
        auto wanted = least == most ? std::to_string(least) : std::to_string(least) + " to " + std::to_string(most);
        throw BadValue("expected " + wanted + " numbers, got " + Quoted(text));
    }
    return numbers;
}

Value ValueReader::Read(const ValueType& type, std::string_view text) const {
    auto trimmed = Trim(text);
    switch (type.kind) {
        case Kind::Bool: return ReadBool(trimmed);
        case Kind::Int: {
            int64_t number = 0;
            if (!ParseNumber(trimmed, number)) throw BadValue(Quoted(text) + " isn't a whole number");
            return number;
        }
        case Kind::Float: return ReadNumber(trimmed);
        // Keeps the blanks around the text, unlike the cases that use `trimmed`. Text from an
        // element has lost them already in the other overload.
        case Kind::Text: return text;
        case Kind::Vec2: {
            auto n = ReadNumbers(trimmed, 2, 2);
            return Vec2(n[0], n[1]);
        }
        case Kind::Vec3: {
            auto n = ReadNumbers(trimmed, 2, 3);
            // Two numbers are enough: "1 2" gives (1, 2, 0).
            return Vec3(n[0], n[1], n.size() > 2 ? n[2] : 0);
        }
        case Kind::Rect: {
            auto n = ReadNumbers(trimmed, 4, 4);
            return Rect{n[0], n[1], n[2], n[3]};
        }
        case Kind::Color: return ReadColor(trimmed);
        case Kind::Enum: return ReadEnum(type.enums, trimmed);
        case Kind::Ref:
        case Kind::Shared: return ReadReference(type, trimmed);
        case Kind::List: {
            auto list = std::make_shared<ValueList>();
            // Every comma ends an item, so the numbers within an item need blanks between them: "1
            // 2, 3 4" gives two Vec2. Empty pieces are skipped, so a comma at the end adds
            // nothing.
            for (auto& part : Split(text, ","))
                if (!Trim(part).empty()) list->push_back(Read(*type.element, Trim(part)));
            return list;
        }
        case Kind::Event: {
            auto handlers = std::make_shared<ValueList>();
            for (auto part : SplitOutside(text, ';')) handlers->push_back(ReadHandler(part));
            return handlers;
        }
        case Kind::Any: return ReadConstant(trimmed);
        default: throw BadValue("can't be set from text");
    }
}

Value ValueReader::Read(const ValueType& type, pugi::xml_node element) const {
    // Records can be read from elements only; as plain text they end in the default case above.
    if (type.kind == Kind::Record) return ReadRecord(*FindType(*type.cpp), element);
    // A list whose first child isn't an element is taken as text with commas, by the last line of
    // this method.
    if (type.kind == Kind::List && element.first_child().type() == pugi::node_element) {
        auto list = std::make_shared<ValueList>();
        for (auto item : element.children()) list->push_back(Read(*type.element, item));
        return list;
    }
    if (type.kind == Kind::Map) {
        auto map = std::make_shared<ValueMap>();
        // Attributes come before child elements in the map. Entries are appended without a look at
        // earlier ones, so a key written twice is there twice.
        for (auto attribute : element.attributes())
            map->emplace_back(attribute.name(), Read(*type.element, attribute.value()));
        for (auto item : element.children()) {
            auto key = item.attribute("key");
            // <item key="Red">1</item> and <Red>1</Red> both give the key "Red".
            map->emplace_back(key ? key.value() : item.name(), Read(*type.element, item));
        }
        return map;
    }
    return Read(type, Trim(element.text().get()));
}

Value ValueReader::ReadRecord(const TypeInfo& record, pugi::xml_node element) const {
    auto map = std::make_shared<ValueMap>();
    // Serves both forms of a field: an attribute passes a string_view and a child passes a node,
    // which selects the matching overload of Read. A name that the record lacks throws.
    auto read = [&](const char* name, auto content) {
        auto* field = record.FindField(name);
        if (!field) throw BadValue("no such field: " + record.name + "." + name);
        map->emplace_back(name, Read(*field->type, content));
    };
    for (auto attribute : element.attributes()) read(attribute.name(), std::string_view(attribute.value()));
    for (auto child : element.children())
        if (child.type() == pugi::node_element) read(child.name(), child);
    // Text directly inside a record belongs to no field and would otherwise be lost silently.
    // Blanks between the child elements are trimmed away and do no harm.
    if (auto text = Trim(element.text().get()); !text.empty()) throw BadValue(Quoted(text) + " isn't in a field of " + record.name);
    return map;
}

// ---------- References

SceneObject* ValueReader::Step(SceneObject* from, std::string_view name) const {
    if (name == "..") return from->Parent();
    if (!name.starts_with('^')) return from->Find(name);
    while (from && from->name != name.substr(1)) from = from->Parent();
    return from;
}

// Follows a path part by part and throws at the end if a step found nothing. Empty parts are
// skipped, so an empty path means `own` itself; where `own` is null, only paths from a root can
// succeed.
SceneObject& ValueReader::Locate(std::string_view path) const {
    auto parts = Split(path, "/");
    size_t next = 0;
    SceneObject* found = own;
    if (path.starts_with('/')) {
        // "/Menu/Title" splits into "", "Menu" and "Title": part 1 names the root, and the walk
        // goes on at part 2.
        next = 2;
        auto root = std::find_if(roots.begin(), roots.end(), [&](auto* o) { return o->name == parts[1]; });
        found = root == roots.end() ? nullptr : *root;
    }
    for (; found && next < parts.size(); ++next)
        if (!parts[next].empty()) found = Step(found, parts[next]);
    if (!found) throw BadValue("nothing at @" + std::string(path) + (own ? " seen from " + own->Path() : ""));
    return *found;
}

Value ValueReader::ReadReference(const ValueType& type, std::string_view text) const {
    // Empty text is an empty reference, not an error.
    if (text.empty()) return {};
    auto* wanted = FindType(*type.cpp);
    // Assets are found by their path without "@"; all other classes need an object in the tree.
    if (wanted && wanted->Is(typeid(Asset))) {
        if (auto asset = find(text, *wanted)) return asset.Get();
        throw BadValue("no " + wanted->name + " " + Quoted(text));
    }
    if (!text.starts_with('@')) throw BadValue(Quoted(text) + " isn't a reference; write @path");
    auto& object = Locate(text.substr(1));
    // The object itself is taken if it fits, or if the wanted class is unknown to FindType; only
    // then are its components asked.
    if (!wanted || object.Type().Is(*wanted)) return &object;
    if (auto* component = object.Get(*wanted)) return component;
    throw BadValue(object.Path() + " has no " + wanted->name);
}

// ---------- Handlers

// The component that has the method, else the object itself. "Image.SetEnabled" names the class where several have it.
static Object& Receiver(SceneObject& object, std::string& method) {
    // The last dot separates the two, because class names may contain dots themselves.
    if (auto dot = method.rfind('.'); dot != method.npos) {
        auto* type = FindType(std::string_view(method).substr(0, dot));
        auto* component = type ? object.Get(*type) : nullptr;
        if (!component) throw BadValue(object.Path() + " has no " + method.substr(0, dot));
        method = method.substr(dot + 1);
        if (component->Type().HasMethod(method)) return *component;
    } else {
        for (auto* component : object.Components())
            if (component->Type().HasMethod(method)) return *component;
        if (object.Type().HasMethod(method)) return object;
    }
    throw BadValue(object.Path() + " has no method " + method);
}

// Gives a list of four: receiver, method name, argument, and whether the argument was "*".
// "@Door:Open" becomes the object or component, "Open", an empty value and false.
Value ValueReader::ReadHandler(std::string_view text) const {
    // The first colon ends the path, so later ones may stand in the argument:
    // "@Title:SetText('a:b')".
    auto colon = text.find(':');
    if (!text.starts_with('@') || colon == text.npos)
        throw BadValue(Quoted(text) + " isn't a handler; write @path:Method");
    auto call = text.substr(colon + 1);
    auto open = call.find('(');
    if (open != call.npos && !call.ends_with(')')) throw BadValue("bracket missing in " + Quoted(text));
    std::string method(Trim(call.substr(0, open)));
    // The 2 stands for both brackets: in "Go(12)" the open one is at 2 and the size is 6, which
    // leaves 2 characters.
    auto argument = open == call.npos ? std::string_view() : Trim(call.substr(open + 1, call.size() - open - 2));
    // Must come before ReadArgument, which looks the method up by the name that this call
    // shortens.
    Object& receiver = Receiver(Locate(text.substr(1, colon - 1)), method);
    bool live = argument == "*";
    return std::make_shared<ValueList>(
        ValueList{&receiver, method, live ? Value() : ReadArgument(receiver, method, argument), live});
}

// Guesses the type from the text alone, so the order of the tests matters: quotes come first and
// keep '5' a text, and whole numbers come before fractions, so that 3 stays an integer. What fits
// nothing is returned as text.
Value ValueReader::ReadConstant(std::string_view text) const {
    int64_t whole = 0;
    double number = 0;
    if (text.size() > 1 && text.front() == '\'' && text.back() == '\'') return text.substr(1, text.size() - 2);
    if (text == "true" || text == "false") return text == "true";
    if (ParseNumber(text, whole)) return whole;
    if (ParseNumber(text, number)) return number;
    if (text.starts_with('@')) return &Locate(text.substr(1));
    return text;
}

Value ValueReader::ReadArgument(const Object& receiver, const std::string& method, std::string_view text) const {
    auto& type = receiver.Type();
    if (text.empty()) {
        // No argument is accepted only if the method can be called without one.
        if (type.FindMethod(method, {})) return {};
        throw BadValue(type.name + "." + method + " needs an argument");
    }
    auto constant = ReadConstant(text);
    if (type.FindMethod(method, {&constant, 1})) return constant;  // enum items stay names: a number might suit another overload
    // A component, an asset, a colour …: the method's type tells how to read it.
    for (auto* t = &type; t; t = t->base) {
        // Goes from the class up to its bases and takes the first method of this name with one
        // argument. If the text doesn't suit that one, Read throws and no further overload is
        // tried.
        for (auto& m : t->methods)
            if (m.name == method && m.signature->count == 1) return Read(*m.signature->arguments[0], text);
    }
    throw BadValue(type.name + "." + method + " doesn't take " + std::string(text));
}

}  // namespace engine
