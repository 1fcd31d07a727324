/*
 * Parses a tab-separated table of test questions on first use and serves it from one static list.
 * Each line becomes an item, and only when all are read does a second pass fill the gaps, since
 * what a row lacks may stand in a later one. A malformed number or a gap that can't be filled
 * throws, so no half-read list is ever served. The queries for a single lesson work on copies and
 * leave the list as it is.
 */
#include "base/english_tests.h"

#include <stdexcept>

#include "engine/base/text.h"
#include "engine/io/files.h"
#include "engine/run/folders.h"

namespace {

using Item = EnglishTestItem;

[[noreturn]] void Refuse(const std::string& what) { throw std::runtime_error("english/tests.tsv: " + what); }

int NumberIn(const std::string& text) {
    int64_t number = 0;
    if (!ParseNumber(text, number)) Refuse("no number: " + text);
    return int(number);
}

// "1 | 2* | 3=nose"
void ReadPictures(const std::string& text, Item& item) {
    for (auto& cell : Split(text, "|")) {
        std::string option(Trim(cell));
        if (option.ends_with('*')) {
            option.pop_back();
            // Counted before the option is added, hence the plus one: in "1 | 2* | 3=nose" this
            // gives 2. Without a star the default of 1 stays.
            item.right = int(item.pictures.size()) + 1;
        }
        auto parts = Split(option, "=");
        item.pictures.push_back({NumberIn(parts[0]), parts.size() > 1 ? parts[1] : ""});
    }
    // The right option shows the item's own text, whatever its cell says.
    item.pictures[size_t(item.right - 1)].text = item.text;
}

Item ReadItem(std::vector<std::string> cells) {
    // Rows may leave out cells at their end, which then count as empty.
    cells.resize(6);
    Item item{.lesson = NumberIn(cells[0]), .isHeard = cells[1] == "hear", .text = cells[2], .meaning = cells[3]};
    ReadPictures(cells[4], item);
    if (!cells[5].empty()) item.shows = Split(cells[5], " ");
    return item;
}

// Where a row leaves something out, takes it from other rows of its lesson.
void Complete(std::vector<Item>& items) {
    auto first = [&](const Item& of, auto fits) -> const Item& {
        for (auto& other : items)
            if (other.lesson == of.lesson && fits(other)) return other;
        Refuse("something is missing for " + of.text);
    };
    for (auto& item : items) {
        if (item.shows.empty()) item.shows = first(item, [&](auto& other) { return other.text == item.text && !other.shows.empty(); }).shows;
        // An unnamed option takes the text of a heard item in the same lesson whose right picture
        // has the same number.
        for (auto& picture : item.pictures)
            if (picture.text.empty())
                picture.text = first(item, [&](auto& other) { return other.isHeard && other.pictures[size_t(other.right - 1)].number == picture.number; }).text;
    }
}

std::vector<Item> ReadItems() {
    auto table = ReadFile(Folders::Assets() + "/english/tests.tsv");
    if (!table) throw std::runtime_error(table.Error().details);
    std::vector<Item> items;
    for (auto& line : Split(*table, "\n")) {
        if (line.empty() || line.starts_with('#') || line.starts_with("lesson\t")) continue;
        auto item = ReadItem(Split(line, "\t"));
        // Counts on from the row before, so a lesson's rows must stand together: lessons 1, 1, 2
        // get places 0, 1, 0.
        item.place = !items.empty() && items.back().lesson == item.lesson ? items.back().place + 1 : 0;
        items.push_back(std::move(item));
    }
    Complete(items);
    return items;
}

}  // namespace

bool EnglishTestItem::IsSentence() const {
    for (auto* end : {".", "!", "?", "？"})
        if (text.ends_with(end)) return true;
    return false;
}

const std::vector<Item>& EnglishTestItems() {
    static const auto items = ReadItems();
    return items;
}

std::vector<Item> EnglishTestOf(int lesson) {
    std::vector<Item> test;
    for (auto& item : EnglishTestItems())
        if (item.lesson == lesson) test.push_back(item);
    return test;
}

EnglishLessonTexts TaughtInLesson(int lesson) {
    constexpr size_t kSaid = 3, kMostCards = 5, kFirstCards = 4;  // the first lesson's tutorial needs a row of four
    auto items = EnglishTestOf(lesson);
    std::erase_if(items, &Item::isHeard);
    EnglishLessonTexts texts;
    // The said texts are taken off the end first, and cards get what remains. Of 10 texts, the
    // last 3 are said and the first 5 become cards; of 2, both are said and no card is left.
    auto last = items.end() - std::ptrdiff_t(std::min(kSaid, items.size()));
    texts.said.assign(last, items.end());
    items.erase(last, items.end());
    items.resize(std::min(items.size(), lesson == 1 ? kFirstCards : kMostCards));
    texts.cards = std::move(items);
    return texts;
}
