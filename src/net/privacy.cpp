/*
 * Replaces private values with asterisks before texts are logged or sent. Blanked handles JSON as
 * a tree and other text as name=value pairs; both ways judge fields by IsPrivate and search the
 * remaining text for long numbers.
 */
#include "net/privacy.h"

#include "engine/io/json.h"
#include "engine/net/address.h"

namespace {

constexpr char kBlank[] = "***";

bool IsPrivate(std::string_view field) {
    constexpr std::string_view kPublic[] = {"err_code", "business_code", "package_name", "app_name"};
    constexpr std::string_view kPrivate[] = {"token", "mobile", "phone",  "code",    "captcha", "name",    "card", "ident",
                                             "pass",  "secret", "openid", "unionid", "birth",   "address", "email"};
    // Parts of names count, in either case, and a public word wins: "err_code" stays although it
    // contains "code", while "userName" is blanked.
    auto name = ToLower(field);
    auto isPart = [&](std::string_view word) { return name.find(word) != name.npos; };
    return std::none_of(std::begin(kPublic), std::end(kPublic), isPart) &&
           std::any_of(std::begin(kPrivate), std::end(kPrivate), isPart);
}

// Removes phone and identity numbers anywhere in the text.
std::string WithoutLongNumbers(const std::string& text) {
    constexpr char kDigits[] = "0123456789";
    std::string result;
    for (size_t at = 0; at < text.size();) {
        auto end = std::min(text.find_first_not_of(kDigits, at), text.size());
        // Runs of 11 or more digits go, shorter ones stay: "no 12345678901, 42" becomes "no ***,
        // 42".
        if (end - at >= 11) {
            result += kBlank;
            if (end < text.size() && (text[end] | 32) == 'x') ++end;  // the last character of some identity numbers
        } else {
            result.append(text, at, end - at);
        }
        at = std::min(text.find_first_of(kDigits, end), text.size());
        result.append(text, end, at - end);
    }
    return result;
}

Value BlankedTree(const Value& value) {
    if (auto* text = value.As<std::string>()) return Blanked(*text);
    // The limit is the smallest number with 11 digits, to match WithoutLongNumbers.
    if (auto* number = value.As<int64_t>(); number && std::abs(*number) >= 10'000'000'000) return kBlank;
    if (auto* list = value.As<std::shared_ptr<ValueList>>())
        for (auto& item : **list) item = BlankedTree(item);
    // Lists and maps are shared and changed in place, so pass only a tree that nobody else needs.
    // A private member is replaced whole, even if it is an object.
    if (auto* map = value.As<std::shared_ptr<ValueMap>>())
        for (auto& [name, member] : **map) member = IsPrivate(name) ? Value(kBlank) : BlankedTree(member);
    return value;
}

template <class F> std::string WithBlankedFields(const std::string& text, F&& read) {
    auto pairs = Split(text, "&");
    for (auto& pair : pairs) {
        auto equals = pair.find('=');
        auto value = equals == pair.npos ? "" : pair.substr(equals + 1);
        auto name = pair.substr(0, equals);
        pair = equals == pair.npos ? read(pair) : read(name) + "=" + (IsPrivate(name) ? kBlank : read(value));
    }
    return Join(pairs, "&");
}

}  // namespace

std::string Blanked(const std::string& text) {
    auto tree = Json::Parse(text);
    // A bare number or quoted text also parses as JSON, but is treated as plain text.
    if (tree && (tree->IsObject() || tree->IsList())) return WriteJson(BlankedTree(tree->Get()));
    return WithBlankedFields(text, WithoutLongNumbers);
}

std::string BlankedForm(const std::string& encodedForm) {
    // Pairs are split before decoding, so an encoded "&" stays inside its value. The result is
    // decoded text for reading, not a form to post again.
    return WithBlankedFields(encodedForm, [](const std::string& value) { return Blanked(FormDecode(value)); });
}
