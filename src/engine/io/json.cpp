/*
 * Turns JSON text into trees of `Value` or into described C++ data, and back. For reading, the
 * parser of nlohmann reports each piece to `TreeBuilder`, which puts it straight into the tree;
 * `ReadJson` then loads the finished tree into the data, while `ReadJsonItems` passes on the items
 * of a list during parsing. For writing, `Writer` walks trees and described data with two
 * overloads that call each other. Faulty text comes back as a `Failure`, but nesting that is too
 * deep for writing throws `BadValue`.
 */
#include "engine/io/json.h"

#include <cmath>
#include <limits>
#include <nlohmann/json.hpp>

#include "engine/base/text.h"

namespace engine {
namespace {

// Deeper texts are refused: no real data is that deep, and most functions that walk a tree are recursive.
constexpr size_t kDeepest = 200;

Failure Broken(std::string reason) { return {"数据格式不正确。", "JSON: " + std::move(reason)}; }

// Builds the tree while the text is read.
class TreeBuilder : public nlohmann::json::json_sax_t {
public:
    Value root;
    std::string problem;
    std::function<void(Value&)> takeItem;  // gets each object in the outermost list, which then stays empty

    bool null() override { return Put({}); }
    bool boolean(bool b) override { return Put(b); }
    bool number_integer(number_integer_t i) override { return Put(int64_t(i)); }
    bool number_unsigned(number_unsigned_t i) override {
        // Numbers above the range of int64_t, from 9223372036854775808 on, become doubles and may
        // lose their last digits.
        return i <= uint64_t(std::numeric_limits<int64_t>::max()) ? Put(int64_t(i)) : Put(double(i));
    }
    bool number_float(number_float_t f, const string_t&) override { return Put(double(f)); }
    bool string(string_t& text) override { return Put(std::move(text)); }
    bool binary(binary_t&) override { return false; }

    bool start_object(size_t) override {
        auto map = std::make_shared<ValueMap>();
        map->reserve(16);
        // The map is put into its parent first and then becomes the place for what follows. `open`
        // can hold plain pointers because the tree owns the containers by shared pointers: they
        // stay where they are when a parent's list grows.
        return Put(map) && Open({nullptr, map.get()});
    }
    bool start_array(size_t) override {
        auto list = std::make_shared<ValueList>();
        return Put(list) && Open({list.get(), nullptr});
    }
    bool key(string_t& name) override {
        // The member gets an empty value for now, which the next `Put` replaces.
        open.back().map->emplace_back(std::move(name), Value());
        return true;
    }
    bool end_object() override { return Close(); }
    bool end_array() override { return Close(); }

    bool parse_error(size_t, const std::string&, const nlohmann::json::exception& e) override {
        problem = e.what();
        return false;
    }

private:
    struct Level {
        ValueList* list;
        ValueMap* map;
    };

    // The value becomes the root, the next item of the innermost list, or the value of the member
    // that `key` has just added.
    bool Put(Value value) {
        if (open.empty()) root = std::move(value);
        else if (open.back().list) open.back().list->push_back(std::move(value));
        else open.back().map->back().second = std::move(value);
        return true;
    }
    bool Open(Level level) {
        // 200 levels are accepted, the next one is refused. Returning false stops the parser
        // without a call of `parse_error`, so the reason has to be set here.
        if (open.size() == kDeepest) problem = "nested too deeply";
        open.push_back(level);
        return problem.empty();
    }
    bool Close() {
        open.pop_back();
        // One level left means that an item of the outermost list has just been completed. In
        // [{"a":[1]},{"b":2}], closing the inner list leaves two levels and does nothing, closing
        // its object hands the object over. Clearing the list afterwards keeps only one item in
        // memory at a time.
        if (takeItem && open.size() == 1 && open[0].list) {
            takeItem(open[0].list->back());
            open[0].list->clear();
        }
        return true;
    }

    std::vector<Level> open;
};

class Writer {
public:
    std::string text;

    // Records, lists and maps are walked in place, without a tree in between; other kinds are
    // saved into a `Value` first. A float is an exception, since a `Value` would hold it as a
    // double, and 0.1 would turn into 0.10000000149011612.
    void Write(const void* data, const ValueType& type) {
        auto* container = type.container;
        if (type.kind == Kind::Record) return WriteRecord(data, type);
        if (type.kind == Kind::List && container) return WriteList(data, type);
        if (type.kind == Kind::Map && container) return WriteMap(data, type);
        if (type.kind == Kind::Float && *type.cpp == typeid(float)) return WriteNumber(*static_cast<const float*>(data));
        Value value;
        type.save(data, value);
        Write(value);
    }

    // A `Live` value refers to described data, so it leads back to the other overload. An empty
    // value is written as null.
    void Write(const Value& value) {
        if (auto* b = value.As<bool>()) text += *b ? "true" : "false";
        else if (auto* i = value.As<int64_t>()) text += std::to_string(*i);
        else if (auto* d = value.As<double>()) WriteNumber(*d);
        else if (auto* s = value.As<std::string>()) WriteText(*s);
        else if (auto* list = value.As<std::shared_ptr<ValueList>>())
            WriteAll('[', ']', **list, [&](auto& item) { Write(item); });
        else if (auto* map = value.As<std::shared_ptr<ValueMap>>()) WriteAll('{', '}', **map, [&](auto& member) {
            WriteMember(member.first);
            Write(member.second);
        });
        else if (auto* live = value.As<Live>()) Write(live->data, *live->type);
        else text += "null";
    }

private:
    template <class List, class F> void WriteAll(char first, char last, const List& list, F&& write) {
        // The limit is the same as for reading, so that the depth of a written text never keeps it
        // from being read again. It also ends the recursion if a container holds itself. `depth`
        // isn't restored after the throw, so the writer can't be used any more.
        if (++depth > kDeepest) throw BadValue("nested too deeply for JSON");
        text += first;
        for (auto& item : list) {
            if (text.back() != first || &item != &*std::begin(list)) text += ',';
            write(item);
        }
        text += last;
        --depth;
    }
    void WriteRecord(const void* data, const ValueType& type) {
        auto* record = FindType(*type.cpp);
        // This is a mistake in the program and not in the data, hence no `BadValue`.
        if (!record) throw std::logic_error(std::string("record not described: ") + type.cpp->name());
        WriteAll('{', '}', record->AllFields(), [&](const Field* field) {
            WriteMember(field->name);
            Write(field->In(const_cast<void*>(data)), *field->type);
        });
    }
    void WriteList(const void* data, const ValueType& type) {
        std::vector<const void*> items(type.container->size(data));
        for (size_t i = 0; i < items.size(); ++i) items[i] = type.container->at(const_cast<void*>(data), i);
        WriteAll('[', ']', items, [&](const void* item) { Write(item, *type.element); });
    }
    void WriteMap(const void* data, const ValueType& type) {
        ValueList keys;
        type.container->keys(data, keys);
        WriteAll('{', '}', keys, [&](const Value& key) {
            // Names in JSON are always texts, so the key 7 is written as "7".
            auto* number = key.As<int64_t>();
            WriteMember(number ? std::to_string(*number) : ToText(key));
            Write(type.container->find(const_cast<void*>(data), key), *type.element);
        });
    }
    void WriteMember(std::string_view name) {
        WriteText(name);
        text += ':';
    }
    // JSON has no infinity and no NaN; they become null.
    template <class T> void WriteNumber(T number) { text += std::isfinite(number) ? NumberText(number) : "null"; }

    void WriteText(std::string_view s) {
        // As a signed char, every byte of a non-ASCII character is negative and fails the first
        // comparison, so only plain ASCII takes the short way.
        auto isPlain = [](signed char c) { return c >= 32 && c != '"' && c != '\\'; };
        if (std::all_of(s.begin(), s.end(), isPlain)) {
            text.append("\"").append(s).append("\"");
            return;
        }
        std::string mended;
        // `mended` is declared outside the condition because `s` points into it from here on.
        if (std::any_of(s.begin(), s.end(), [](signed char c) { return c < 0; })) s = mended = Encode(Decode(s));
        text += '"';
        for (char c : s) {
            constexpr std::string_view kSpecial = "\"\\\b\f\n\r\t", kShort = "\"\\bfnrt";
            auto special = kSpecial.find(c);
            if (special != kSpecial.npos) text.append({'\\', kShort[special]});
            else if (uint8_t(c) < 32) text.append("\\u00").append({"01"[c >> 4], "0123456789abcdef"[c & 15]});
            else text += c;
        }
        text += '"';
    }

    size_t depth = 0;
};

}  // namespace

Result<Json> Json::Parse(std::string_view text) {
    TreeBuilder builder;
    if (nlohmann::json::sax_parse(text.begin(), text.end(), &builder)) return Json(std::move(builder.root));
    return Broken(builder.problem);
}

// Items are passed on before the rest of the text has been checked, so `take` may have been called
// even if a failure is returned. A `BadValue` that it throws ends the reading and becomes the
// failure. If the outermost value is an object, nothing is passed on and the result is "no list".
Result<> ReadJsonItems(std::string_view text, const std::function<void(const Value&)>& take) {
    TreeBuilder builder;
    builder.takeItem = take;
    try {
        if (!nlohmann::json::sax_parse(text.begin(), text.end(), &builder)) return Broken(builder.problem);
    } catch (const BadValue& e) {
        return Broken(e.what());
    }
    if (!builder.root.As<std::shared_ptr<ValueList>>()) return Broken("no list");
    return {};
}

Json::Kind Json::GetKind() const {
    if (missing) return Kind::Missing;
    if (value.IsEmpty()) return Kind::Null;
    if (value.As<bool>()) return Kind::Bool;
    // 2147483647 is an `Int`, 2147483648 an `Int64`.
    if (auto* i = value.As<int64_t>()) return *i == int32_t(*i) ? Kind::Int : Kind::Int64;
    if (value.As<double>()) return Kind::Real;
    if (value.As<std::string>()) return Kind::Text;
    return value.As<std::shared_ptr<ValueList>>() ? Kind::List : Kind::Object;
}

size_t Json::Count() const {
    if (auto* list = value.As<std::shared_ptr<ValueList>>()) return (*list)->size();
    if (auto* map = value.As<std::shared_ptr<ValueMap>>()) return (*map)->size();
    return 0;
}

Json Json::operator[](size_t index) const {
    // `Count` is 0 for everything but lists and maps, so whatever gets past this line and isn't a
    // list must be a map. The index of a map counts its members in their stored order.
    if (index >= Count()) return {};
    if (auto* list = value.As<std::shared_ptr<ValueList>>()) return Json((**list)[index]);
    return Json((**value.As<std::shared_ptr<ValueMap>>())[index].second);
}

Json Json::operator[](std::string_view member) const {
    auto* map = value.As<std::shared_ptr<ValueMap>>();
    if (!map) return {};
    auto found = std::find_if((*map)->rbegin(), (*map)->rend(),
                              [&](auto& m) { return m.first == member; });  // of two with one name, the last counts
    return found == (*map)->rend() ? Json() : Json(found->second);
}

const std::string& Json::MemberName(size_t index) const {
    auto* map = value.As<std::shared_ptr<ValueMap>>();
    // Unlike the operators, which can answer with a missing value, this returns a reference and
    // has to throw.
    if (!map || index >= (*map)->size()) throw std::out_of_range("no such JSON member");
    return (**map)[index].first;
}

std::string WriteJson(const Value& value) {
    Writer writer;
    writer.Write(value);
    // Without the move the text would be copied, since it is a member of the local variable and
    // not the variable itself.
    return std::move(writer.text);
}
std::string WriteJson(const void* data, const ValueType& type) {
    Writer writer;
    writer.Write(data, type);
    return std::move(writer.text);
}

Result<> ReadJson(std::string_view text, void* data, const ValueType& type) {
    auto tree = Json::Parse(text);
    if (!tree) return tree.Error();
    try {
        // Loading starts only after the whole text has been parsed, so faulty JSON leaves `data`
        // untouched. A value that doesn't fit is noticed during loading, when some parts may
        // already have been set.
        type.load(data, tree->Get());
    } catch (const BadValue& e) {
        return Broken(e.what());
    }
    return {};
}

}  // namespace engine
