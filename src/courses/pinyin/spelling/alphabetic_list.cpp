/*
 * Translates letters and finals into numbers and picture paths, and draws the pictures that such
 * paths name. The methods build names like "Sprites/Spells/spell_ang_1", and the asset provider
 * takes them apart again, so a change of naming must be made on both sides.
 */
#include "courses/pinyin/spelling/alphabetic_list.h"

#include "courses/letters/letter_picture.h"
#include "courses/pinyin/lesson_texts.h"
#include "engine/scene/resources.h"

SC_STATIC(AlphabeticList, getInstance)

namespace {

// The number of a key is its position plus one: "a" is 1, "z" is 26, "ai" is 27 and "sh" is 46. A
// key inserted in the middle shifts all later numbers, and the 26 letters must stay in front for
// `getImageContentByIndex`.
constexpr std::string_view kKeys[] = {"a",  "b",  "c",  "d",  "e",  "f",  "g",  "h",  "i",  "j",  "k",  "l",  "m",  "n",   "o",   "p",
                                      "q",  "r",  "s",  "t",  "u",  "v",  "w",  "x",  "y",  "z",  "ai", "ei", "ui", "ao",  "ou",  "iu",
                                      "ie", "ve", "er", "an", "en", "in", "un", "ang", "eng", "ing", "ong", "zh", "ch", "sh"};
constexpr int kLetters = 26;
constexpr Color kInk = Color::Hex(0x34315A), kRed = Color::Hex(0xF0503C);

std::string Picture(std::string_view name) { return "Sprites/Spells/spell_" + std::string(name); }
bool IsLetter(const std::string& key) { return key.size() == 1 && key[0] >= 'a' && key[0] <= 'z'; }

// For example, "spell_red_tone_2" is a red ˊ, and "spell_ang_1" the final ang on a button.
AssetProvider pictures(typeid(Sprite), [](std::string_view path) -> Shared<Asset> {
    auto name = ToLower(path);
    // Cuts the beginning off `name` if it is there. Each successful call shortens the name, so the
    // calls must follow the order of the parts: "red_tone_2" loses "red_" first and then "tone_".
    auto take = [&](std::string_view beginning) {
        bool has = name.starts_with(beginning);
        if (has) name.erase(0, beginning.size());
        return has;
    };
    if (take("sprites/read/read_") || take("sprites/read/pad/read_")) return PictureOfLetters(KeyToLetters(name), kInk);
    if (!take("sprites/spells/spell_")) return nullptr;
    Color color = take("red_") ? kRed : kInk;
    if (take("tone_")) name = name == "1" ? "ˉ" : name == "2" ? "ˊ" : name == "3" ? "ˇ" : "ˋ";
    if (name == "i_none") name = "ı";
    // Runs after the tones, whose digit has been replaced by then. So "red_i_1" becomes a red i
    // with its dot, while "i_none" has already become the dotless one.
    if (name.ends_with("_1")) name.resize(name.size() - 2);
    return PictureOfLetters(KeyToLetters(name), color);
});

}  // namespace

AlphabeticList& AlphabeticList::getInstance() {
    static AlphabeticList list;
    return list;
}

int AlphabeticList::changeAlphabeticList(const std::string& key) const {
    auto found = std::ranges::find(kKeys, key);
    // An unknown key can't be told from "a", as both give 1.
    return found == std::end(kKeys) ? 1 : int(found - kKeys) + 1;
}

std::string AlphabeticList::getChooseImageContentByIndex(int index) const {
    return index >= 1 && index <= int(std::size(kKeys)) ? Picture(std::string(kKeys[index - 1]) + "_1") : "";
}
std::string AlphabeticList::getChooseImageContentByName(const std::string& key) const {
    bool isKnown = IsLetter(key) || key == "sh" || key == "ao" || key == "iu" || key == "ou";
    return Picture((isKnown ? key : "a") + "_1");
}
std::string AlphabeticList::getImageContentByIndex(int index) const {
    return Picture(index >= 1 && index <= kLetters ? kKeys[index - 1] : "a");
}
std::string AlphabeticList::getImageContentByName(const std::string& letter) const { return Picture(IsLetter(letter) ? letter : "a"); }
std::string AlphabeticList::getRedImageByName(const std::string& letter) const {
    return Picture("red_" + (letter == "i" ? "i_1" : IsLetter(letter) ? letter : "a"));
}
