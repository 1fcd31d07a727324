/*
 * Reads chosen members of a JSON object into typed maps and makes the fields of listed objects
 * available as columns. The constructor does all the parsing: single values go into the map of
 * their type, and lists go through `TakeApart`, which appends their members to one shared
 * `list_value`. `Column` later picks values from it by field name alone, which is why a name may
 * belong to only one list.
 */
#pragma once
#include <set>

#include "engine/io/json.h"
#include "engine/prelude.h"

struct JsonDeserializeType {
    enum class Type { String, Integer, Float, Bool, List };
};

// Reads the given members of a JSON object, each as the given type. A list of objects is split into columns:
//
//   JsonDeserialize<PixelDatas> mask(text, {"matrix"}, {JsonDeserializeType::Type::List});   {"matrix": [{"x": 3, "y": 4}, …]}
//   mask.GetListToInt("x")
//
// Throws if a member is missing or of another type.
template <class T> class JsonDeserialize {
public:
    using Type = JsonDeserializeType::Type;

    JsonDeserialize(std::string_view text, const std::vector<std::string>& keys, const std::vector<Type>& kinds) {
        auto data = Json::Parse(text);
        if (!data) throw BadValue(data.Error().details);
        for (size_t i = 0; i < keys.size(); ++i) {
            auto value = (*data)[keys[i]];
            if (value.IsMissing() || !known.insert(keys[i]).second) throw BadValue(keys[i] + " is missing, or asked for twice");
            // `at` throws if there are fewer kinds than keys.
            switch (kinds.at(i)) {
                case Type::String: Str[keys[i]] = TextOf(value); break;
                case Type::Integer: Integer[keys[i]] = value.template To<int64_t>(); break;
                case Type::Float: Float[keys[i]] = value.template To<double>(); break;
                case Type::Bool: Bool[keys[i]] = value.template To<bool>(); break;
                case Type::List: TakeApart(keys[i], value);
            }
        }
    }

    std::map<std::string, std::string> Str;
    std::map<std::string, int64_t> Integer;
    std::map<std::string, double> Float;
    std::map<std::string, bool> Bool;

    // Counts members, not objects: three points with x and y give 6, and so 3. A list without any
    // members has no entry, and `at` throws for it as for an unknown key.
    int Count(const std::string& key) const { return pairs.at(key) / 2; }  // number of points: each has two members
    std::string GetString(const std::string& key) const { return Str.at(key); }
    std::vector<std::string> GetListToString(const std::string& field) const { return Column<std::string>(field, TextOf); }
    std::vector<int> GetListToInt(const std::string& field) const {
        return Column<int>(field, [](const Json& value) {
            int64_t number = 0;
            // Narrowing changes a number that doesn't fit into 32 bits: 3000000000 would become
            // negative, no longer equals itself and is refused.
            if (!ParseNumber(TextOf(value), number) || number != int32_t(number)) throw BadValue("not a whole number: " + TextOf(value));
            return int(number);
        });
    }
    void DebugAll() const {
        for (auto& [field, value] : list_value) Log("*+-" + field + "-+*----*+-" + TextOf(value) + "-+*");
    }

private:
    // Text comes without its quotes, other values as JSON writes them, so the number 3 becomes
    // "3". A String member therefore accepts a value of any kind, and `GetListToInt` reads numbers
    // that are written as text.
    static std::string TextOf(const Json& value) { return value.GetKind() == Json::Kind::Text ? value.To<std::string>() : WriteJson(value.Get()); }

    void TakeApart(const std::string& key, const Json& list) {
        if (!list.IsList()) throw BadValue(key + " is not a list");
        // A name recurs in each object of the same list, so the names are gathered here first and
        // compared with those of other lists only after the loop.
        std::set<std::string> own;
        for (size_t i = 0; i < list.Count(); ++i) {
            auto item = list[i];
            if (!item.IsObject()) throw BadValue(key + " has an item that is not an object");
            for (size_t k = 0; k < item.Count(); ++k) {
                list_value.emplace_back(item.MemberName(k), item[k]);
                own.insert(item.MemberName(k));
                ++pairs[key];
            }
        }
        for (auto& field : own)
            if (!fields.insert(field).second) throw BadValue(field + " is in more than one list");
    }

    // Keeps the order of the objects, so the values at one index of "x" and "y" belong together as
    // long as every object has both. An unknown field gives an empty column.
    template <class R, class F> std::vector<R> Column(const std::string& field, F read) const {
        std::vector<R> column;
        for (auto& [name, value] : list_value)
            if (name == field) column.push_back(read(value));
        return column;
    }

    std::set<std::string> known, fields;
    std::vector<std::pair<std::string, Json>> list_value;  // the members of all objects, in their order
    std::map<std::string, int> pairs;
};
