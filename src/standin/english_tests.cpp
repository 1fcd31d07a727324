#include <set>

#include "base/english_tests.h"
#include "engine/prelude.h"
#include "standin/endpoint.h"
#include "standin/store.h"
#include "standin/tables.h"

// A child's results in the tests of the English lessons, for the report to its parents, with links to exercises.
namespace standin {
namespace {

using Item = EnglishTestItem;

constexpr char kShelf[] = "english/tests";  // by lesson, for each item: "last" is the latest result, "ever" whether it was ever right

// A unique number for each item.
int IdOf(const Item& item) { return item.lesson * 100 + item.place; }

Json SaveResult(Call& call) {
    auto account = call.NeedAccount();
    auto lesson = call.Need("scene_id");
    auto items = EnglishTestOf(int(call.Number("scene_id")));
    if (items.empty()) throw Refusal{"参数格式错误：scene_id", 400};
    call.store.Together([&] {
        auto before = RecordIn(call.store.Kept(account, kShelf, lesson))["ever"], last = Json::array(), ever = Json::array();
        for (auto& item : items) {
            auto result = call.Need(("data[" + std::to_string(item.place) + "][result]").c_str());
            if (result != "0" && result != "1") throw Refusal{"参数格式错误：data", 400};
            last.push_back(result == "1");
            ever.push_back(result == "1" || (item.place < int(before.size()) && before[size_t(item.place)]));
        }
        call.store.Keep(account, kShelf, lesson, Json{{"last", last}, {"ever", ever}}.dump());
    });
    return "success";
}

// Calls `tell` for every item that has been tested, in the order of the lessons.
void ForEachTested(Call& call, const std::function<void(const Item&, bool wasRight, bool wasEverRight)>& tell) {
    std::map<int, Json> records;
    for (auto& [lesson, json] : call.store.AllKept(call.NamedAccount(), kShelf)) records[std::stoi(lesson)] = RecordIn(json);
    for (auto& item : EnglishTestItems()) {
        auto record = records.find(item.lesson);
        if (record == records.end() || item.place >= int(record->second["last"].size())) continue;
        tell(item, record->second["last"][size_t(item.place)], record->second["ever"][size_t(item.place)]);
    }
}

const char* TestType(const Item& item) { return item.isHeard ? "listen" : "read"; }
const char* ContentType(const Item& item) { return item.IsSentence() ? "sentence" : "word"; }

Json Stats(Call& call) {
    std::map<std::string, std::set<std::string>> learned;  // a word that was both heard and said counts once
    Json stats{{"word", 0}, {"sentence", 0}};
    for (auto* test : {"listen", "read"})
        for (auto* content : {"word", "sentence"}) stats[test][content] = {{"total", 0}, {"good", 0}, {"bad", 0}};
    ForEachTested(call, [&](const Item& item, bool wasRight, bool wasEverRight) {
        auto& group = stats[TestType(item)][ContentType(item)];
        for (auto* count : {"total", wasRight ? "good" : "bad"}) group[count] = group[count].get<int>() + 1;
        if (wasEverRight) learned[ContentType(item)].insert(item.text);
    });
    for (auto& [content, texts] : learned) stats[content] = texts.size();
    return stats;
}

Json Detail(Call& call) {
    auto details = Json::array();
    ForEachTested(call, [&](const Item& item, bool wasRight, bool) {
        if (call["test_type"] != TestType(item) || call["content_type"] != ContentType(item)) return;
        details.push_back({{"content", item.text}, {"result", wasRight ? 0 : 1}, {"scene_id", item.lesson}, {"content_id", IdOf(item)}});
    });
    return details;
}

bool Has(const std::vector<Item>& items, const std::string& text) { return std::ranges::count(items, text, &Item::text) > 0; }

// Returns the lesson that teaches the item: usually that of the test, otherwise one that uses the word
// for its letter. 0 if there is none.
int LessonWith(const Item& item) {
    auto texts = TaughtInLesson(item.lesson);
    if (Has(texts.cards, item.text) || Has(texts.said, item.text)) return item.lesson;
    for (auto& lesson : ReadTable("english/lessons"))
        for (auto& word : Split(lesson["words"].get<std::string>(), ", "))
            if (word.substr(0, word.find('=')) == item.text) return lesson["lesson"];
    return 0;
}

// Returns the first picture book that contains the item, or 0.
int BookWith(const Item& item) {
    auto plain = [](std::string text) {
        for (auto* sign : {".", "!", "?", "？", ",", "，"}) text = Replace(text, sign, "");
        return " " + ToLower(text) + " ";
    };
    for (auto& page : ReadTable("english/book_pages"))
        if (plain(page["sentence"]).find(plain(item.text)) != std::string::npos) return page["book"];
    return 0;
}

Json Link(Call& call) {
    auto& items = EnglishTestItems();
    auto item = std::ranges::find(items, int(call.Number("content_id")), IdOf);
    if (item == items.end()) throw Refusal{"没有这个词", 404};
    auto links = Json::array();
    if (int lesson = LessonWith(*item)) links.push_back({{"module", "game"}, {"scene_id", lesson}});
    if (int book = BookWith(*item)) links.push_back({{"module", "book"}, {"scene_id", book}});
    links.push_back({{"module", "test"}, {"scene_id", item->lesson}});
    return links;
}

const Endpoint kEndpoints[] = {
    {"POST", "english", "v1/test/save-result", SaveResult},
    {"GET", "english", "v1/achievement/stats", Stats},
    {"GET", "english", "v1/test/detail", Detail},
    {"GET", "english", "v1/test/link", Link},
};
const EndpointTable table{kEndpoints};

}  // namespace
}  // namespace standin
