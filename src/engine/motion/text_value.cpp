/*
 * Converts a text to a value, with the kind of the field's type choosing the rule. Text that
 * doesn't fit a number, bool, vector or colour throws `BadValue` with the text in the message,
 * instead of giving a default.
 */
#include "engine/motion/text_value.h"

#include "engine/base/text.h"
#include "engine/scene/resources.h"

namespace engine {
namespace {

double Number(std::string_view text) {
    double number = 0;
    if (!ParseNumber(Trim(text), number)) throw BadValue("no number: " + std::string(text));
    return number;
}

Vec3 Vector(std::string_view text) {
    float parts[3] = {};
    int count = 0;
    for (auto& part : Split(text, " ")) {
        // Several spaces in a row give empty parts, which don't count as numbers.
        if (part.empty()) continue;
        if (count == 3) throw BadValue("more than three numbers: " + std::string(text));
        parts[count++] = float(Number(part));
    }
    if (count < 2) throw BadValue("a vector needs two or three numbers: " + std::string(text));
    // A missing third number stays 0, so "3 4" becomes 3, 4, 0.
    return {parts[0], parts[1], parts[2]};
}

Color HexColor(std::string_view text) {
    // After this check `stoul` can't fail, and at most eight digits fit into 32 bits.
    if ((text.size() != 7 && text.size() != 9) || text[0] != '#' || text.find_first_not_of("0123456789abcdefABCDEF", 1) != text.npos)
        throw BadValue("a colour is #rrggbb or #rrggbbaa: " + std::string(text));
    auto digits = uint32_t(std::stoul(std::string(text.substr(1)), nullptr, 16));
    if (text.size() == 7) return Color::Hex(digits);
    // The last two digits are the alpha: #ff000080 gives the colour ff0000 with 128 / 255, about
    // 0.5.
    return Color::Hex(digits >> 8).WithAlpha(float(digits & 255) / 255);
}

}  // namespace

Value ValueFromText(const ValueType& type, std::string_view text) {
    switch (type.kind) {
        case Kind::Bool:
            if (text != "true" && text != "false") throw BadValue("neither true nor false: " + std::string(text));
            return text == "true";
        case Kind::Int: return ToInt(Number(text));
        case Kind::Float: return Number(text);
        case Kind::Enum: return ToEnum(Value(text), type.enums);
        case Kind::Vec2: return Vec2(Vector(text));
        case Kind::Vec3: return Vector(text);
        case Kind::Color: return HexColor(text);
        case Kind::Text:
        case Kind::Any: return text;
        // An empty text stands for no object and loads nothing.
        case Kind::Shared: return text.empty() ? Value() : Value(static_cast<Object*>(LoadAsset(text, *FindType(*type.cpp)).Get()));
        default: throw BadValue("a text can't say this kind of value: " + std::string(text));
    }
}

}  // namespace engine
