/*
 * Keeps what a child has achieved as small JSON texts in the store, each found by account, shelf
 * and name, and answers the courses' requests from them. Levels and maths scenes pass through
 * Merge, which holds on to the higher number, while characters, counters and medals simply replace
 * what was kept. Coins are a single balance that Earn raises. The table of endpoints ties these
 * functions to addresses, and AtOnce wraps those that read before they write without opening a
 * transaction themselves. JoinProgress applies the same merging to the shelves of two accounts.
 */
#include "standin/progress.h"

#include "engine/prelude.h"
#include "standin/endpoint.h"
#include "standin/profile.h"
#include "standin/store.h"
#include "standin/tables.h"

// A child's progress: levels, characters, coins, medals. Numbers only grow, so that two devices never undo each other's
// progress; a reset is the only way back.
namespace standin {
namespace {

// Returns all records of a shelf. Each is stored under what identifies it.
Json AllOf(Call& call, const std::string& shelf) {
    auto account = call.NamedAccount();
    auto records = Json::array();
    // Records that are empty after reading are left out, so callers can rely on getting only
    // records with content.
    for (auto& [name, json] : call.store.AllKept(account, shelf))
        if (auto record = RecordIn(json); !record.empty()) records.push_back(std::move(record));
    // What is put into `beside` ends up next to the data in the answer. Without records there is
    // no user_id.
    if (!records.empty()) call.beside["user_id"] = account;
    return records;
}

// Takes a field that holds a JSON list and refuses anything but a list of objects, since callers
// look up members in each item. An empty list passes.
Json ListIn(const Call& call, const char* field) {
    auto list = Json::parse(call.Need(field), nullptr, false);
    bool isGood = list.is_array() && std::all_of(list.begin(), list.end(), [](auto& item) { return item.is_object(); });
    if (!isGood) throw Refusal{std::string("参数格式错误：") + field, 400};
    return list;
}

// A missing member and one that isn't a number both count as 0, so a record without an id is
// handled as number 0.
int64_t NumberIn(const Json& record, const char* name) {
    auto found = record.find(name);
    return found != record.end() && found->is_number() ? found->get<int64_t>() : 0;
}

// Lays the news over the record. If 3 stars are kept, 2 are ignored and 5 replace them. The
// comparison only holds between two numbers: text, for instance, is always replaced, and members
// that the news doesn't mention stay.
Json Merged(Json record, const Json& news) {
    for (auto& [name, value] : news.items()) {
        bool isLess = value.is_number() && record.contains(name) && record[name].is_number() && value < record[name];
        if (!isLess) record[name] = value;
    }
    return record;
}

// Reads, merges and writes back, so it has to run within a transaction, or a record written in
// between would be lost. Its callers see to that with Together or AtOnce.
Json Merge(Call& call, int64_t account, const std::string& shelf, const std::string& name, const Json& news) {
    auto kept = RecordIn(call.store.Kept(account, shelf, name));
    // Only the first report of a record gets the current time; later ones start from the kept
    // record and so retain it.
    auto record = Merged(kept.empty() ? Json{{"created_at", call.now}} : kept, news);
    call.store.Keep(account, shelf, name, record.dump());
    return record;
}

// ---------- Levels

struct Levels {
    const char* shelf;  // separate for each course

    // In the English course, "levels" becomes "english/levels". Reset builds the same names, so
    // both have to change together.
    std::string Shelf(const Call& call) const { return call.host + "/" + shelf; }

    Json Read(Call& call) const { return AllOf(call, Shelf(call)); }
    // Stores one level from the form, with whatever other fields the course sends. The user_id
    // comes from the account and not from the form.
    Json Write(Call& call) const {
        auto account = call.NeedAccount();
        Json news{{"user_id", account}, {"scene_id", call.Number("scene_id")}};
        // Numbers arrive as text and are turned into JSON numbers, because Merged only protects
        // numbers: as text, a later "2" would replace a "3".
        for (auto& [name, text] : call.form)
            if (double number; name != "user_id" && name != "scene_id") news[name] = ParseNumber(text, number) ? Json::parse(NumberText(number)) : Json(text);
        return Merge(call, account, Shelf(call), call.Need("scene_id"), news);
    }
    // Stores many levels in one transaction and answers with the length of the list. If a level
    // occurs twice in the list, the second is merged into the first.
    Json WriteAll(Call& call) const {
        auto account = call.NeedAccount();
        auto list = ListIn(call, "data");
        call.store.Together([&] {
            for (auto& level : list) {
                level["user_id"] = account;
                Merge(call, account, Shelf(call), std::to_string(NumberIn(level, "scene_id")), level);
            }
        });
        return list.size();
    }
};

// The older addresses of the Chinese course have a shelf of their own, so the two sets of levels
// don't mix. Both objects need static storage to serve as template arguments of Of.
constexpr Levels kLevels{"levels"}, kOldLevels{"old levels"};

// The Pinyin course writes "pin1" but reads "pin1_progress".
Json ReadPinyin(Call& call) {
    auto levels = kLevels.Read(call);
    for (auto& level : levels) {
        // The loop walks over a copy, because adding members to the level itself would disturb the
        // iteration. A level with "pin1": 80 also gets "pin1_progress": 80 and keeps the original.
        const Json told = level;
        for (auto& [name, value] : told.items())
            if (value.is_number() && name != "scene_id" && name != "created_at") level[name + "_progress"] = value;
    }
    return levels;
}

// The cups of the Pinyin course, one for each finished level.
Json Cups(Call& call) {
    // The date of a cup is that of the level's record, which begins with the first report, even if
    // the star came later.
    auto cups = Json::array();
    for (auto& level : kLevels.Read(call))
        if (NumberIn(level, "star") > 0) cups.push_back({{"medal_id", level["scene_id"]}, {"created_at", level["created_at"]}});
    return cups;
}

// Maths levels have several scenes, each with its own name.
Json ReadScenes(Call& call) { return AllOf(call, "math/scenes"); }
Json WriteScenes(Call& call) {
    auto account = call.NeedAccount();
    auto list = ListIn(call, "data");
    call.store.Together([&] {
        // The number of the day is the name, so saving several times a day still leaves one entry.
        // MathStatistics counts these entries.
        call.store.Keep(account, "math/days", std::to_string(DayOf(call.now)), "1");
        for (auto& scene : list) {
            scene["user_id"] = account;
            // Scene 3 named "a" is stored under 3"a". Both parts are needed, since the scenes of a
            // level share its scene_id and would otherwise be merged into one record.
            Merge(call, account, "math/scenes", scene.value("scene_id", Json()).dump() + scene.value("name", Json()).dump(), scene);
        }
    });
    return true;
}

// Returns the number of rounds in all games of each level.
std::map<int64_t, int64_t> MathQuestions() {
    // Rounds are separated by semicolons, so "a;b;c" has two of them and counts as 3. Empty cells
    // are skipped, as they would count as one round. The games of a level add up.
    std::map<int64_t, int64_t> questions;
    for (auto& level : ReadTable("math/levels"))
        for (auto& [column, game] : level.items())
            if (column.starts_with("scene_") && game.is_string() && game != "")
                questions[NumberIn(level, "scene_id")] += std::ranges::count(game.get_ref<const std::string&>(), ';') + 1;
    return questions;
}

// How many questions of each maths level the child has finished, and on how many days it has studied. Scenes only report in
// once they have been played, so the total also comes from the table of levels.
Json MathStatistics(Call& call) {
    auto questions = MathQuestions();
    std::map<int64_t, std::pair<int64_t, int64_t>> levels;
    for (auto& scene : ReadScenes(call)) {
        // A level seen for the first time starts with zeros, and its scenes are then added up.
        auto& [finished, total] = levels[NumberIn(scene, "scene_id")];
        finished += NumberIn(scene, "finish_num");
        total += NumberIn(scene, "total_num");
    }
    auto account = call.NamedAccount();
    call.beside["register_time"] = call.store.KeptNumber(account, "account", "since");
    call.beside["days"] = call.store.AllKept(account, "math/days").size();
    auto statistics = Json::array();
    for (auto& [level, count] : levels) {
        auto [finished, played] = count;
        // With 3 questions finished, 4 reported and 10 in the table, the total is 10 and the share
        // 0.3. A level that the table lacks falls back on what was reported, and a total of 0
        // gives 0 instead of a division by zero.
        auto total = std::max(played, questions[level]);
        statistics.push_back({{"user_id", account}, {"scene_id", level}, {"finish_num", finished}, {"total_num", total},
                              {"finish_percent", total > 0 ? double(finished) / double(total) : 0}});
    }
    return statistics;
}

// ---------- Characters

Json ReadWords(Call& call) { return AllOf(call, "words"); }
Json ReadOldWords(Call& call) { return AllOf(call, "old words"); }
// Older records of characters, kept apart from the new ones. Each replaces the one with the same
// word_id.
Json WriteOldWords(Call& call) {
    auto account = call.NeedAccount();
    for (auto& word : ListIn(call, "data")) call.store.Keep(account, "old words", std::to_string(NumberIn(word, "word_id")), word.dump());
    return true;
}
// A character can be forgotten again, so the latest record counts.
Json WriteWords(Call& call) {
    auto account = call.NeedAccount();
    auto list = ListIn(call, "data");
    // Merging would be wrong here, because Merged would hold on to the higher number. If a
    // character occurs twice in the list, the last one stays.
    call.store.Together([&] {
        for (auto& word : list) call.store.Keep(account, "words", std::to_string(NumberIn(word, "word_id")), word.dump());
    });
    return true;
}
// Every level teaches a character, except the tests, which don't count here.
Json WordsLearned(Call& call) {
    // With levels 1 to 7 on the shelf, level 6 is passed over and 6 characters are counted. A
    // record without a scene_id counts as 0 and is passed over too.
    constexpr int kLevelsOfBlock = 6;  // five characters and a test
    int today = 0, total = 0;
    for (auto& level : kLevels.Read(call)) {
        if (NumberIn(level, "scene_id") % kLevelsOfBlock == 0) continue;
        ++total;
        // The day of the first report decides, so repeating an old level today doesn't count as
        // learning.
        today += DayOf(NumberIn(level, "created_at")) == DayOf(call.now);
    }
    return {{"learn_today", today}, {"learn_total", total}};
}

// Characters that the child already knew, stored as "3,17,20".
Json ReadSkipped(Call& call) {
    auto account = call.NamedAccount();
    auto skipped = Json::array();
    // Parts that aren't numbers are dropped, so "3,x,20" gives the characters 3 and 20.
    for (auto& word : Split(call.store.Kept(account, "skipped", "words"), ","))
        if (int64_t id; ParseNumber(Trim(word), id)) skipped.push_back({{"user_id", account}, {"word_id", id}});
    return skipped;
}
// The text is stored unparsed and replaces the whole list, so characters missing from the new text
// are no longer skipped.
Json WriteSkipped(Call& call) {
    call.store.Keep(call.NeedAccount(), "skipped", "words", call["word_id"]);
    return 1;
}

// Two counters that determine when the child is invited to a test.
Json ReadCounters(Call& call) {
    Json counters = Json::object();
    for (auto* name : {"word_progress", "word_progress_temp"}) counters[name] = call.store.KeptNumber(call.NamedAccount(), "counters", name);
    return counters;
}
Json WriteCounters(Call& call) {
    auto account = call.NeedAccount();
    // These are set rather than merged, so they can also go down.
    for (auto* name : {"word_progress", "word_progress_temp"}) call.store.Keep(account, "counters", name, std::to_string(call.Number(name)));
    return 1;
}

// Resets the course, but not coins and medals. The Pinyin course can only be reset a few times, and the answer says how many are left.
Json Reset(Call& call) {
    auto account = call.NeedAccount();
    bool isPinyin = call.host == "pinyin";
    // This comes before anything is cleared, so a refusal changes nothing. After two resets the
    // third still passes and answers 0; the next is refused.
    if (isPinyin && PinyinResets(call, account) == 0) throw Refusal{"重置次数已用完", 400};
    call.store.Together([&] {
        // Counted in the same transaction as the clearing, so neither happens alone.
        if (isPinyin) call.store.Keep(account, "pinyin/resets", "done", std::to_string(call.store.KeptNumber(account, "pinyin/resets", "done") + 1));
        for (auto* shelf : {"levels", "old levels", "scenes"}) call.store.Clear(account, call.host + "/" + shelf);
        // Only leaves the lambda. The shelves below have no course in their name, so the reset of
        // another course must not reach them.
        if (call.host != "chinese") return;
        for (auto* shelf : {"words", "skipped", "counters"}) call.store.Clear(account, shelf);
    });
    return isPinyin ? PinyinResets(call, account) : 1;
}

// ---------- Coins and medals

Json Earn(Call& call, int64_t coins, int64_t answer) {
    // Negative amounts add nothing, so the balance can't shrink. The number in the answer is
    // passed separately, because it can differ from the coins. The balance is read and then
    // written, which is why both callers run under AtOnce.
    auto account = call.NeedAccount();
    auto balance = call.store.KeptNumber(account, "gold", "balance") + std::max<int64_t>(coins, 0);
    call.store.Keep(account, "gold", "balance", std::to_string(balance));
    return {{"num", answer}, {"balance", balance}};
}

Json EarnBatch(Call& call) {
    int64_t coins = 0;
    auto records = ListIn(call, "data");
    // Each record is limited by itself: 5, -3 and 2000 give 5 + 0 + 1000 = 1005.
    for (auto& record : records) coins += std::clamp<int64_t>(NumberIn(record, "num"), 0, 1000);
    // 0 would mean that nothing was accepted, but records without coins have arrived too.
    return Earn(call, coins, coins > 0 ? coins : int64_t(records.size()));
}

// Each reward is only given once per level.
Json EarnReward(Call& call) {
    auto account = call.NeedAccount();
    auto claim = call.Need("type") + " " + call.Need("sn");
    // A second claim for the same type and sn answers 0 and the unchanged balance.
    if (!call.store.Kept(account, "rewards", claim).empty()) return Earn(call, 0, 0);
    call.store.Keep(account, "rewards", claim, "1");
    // Without a number in the request, the amount comes from the settings, under "credit_" and the
    // type.
    auto coins = call["number"].empty() ? NumberIn(ReadRecord("settings/english"), ("credit_" + call["type"]).c_str()) : call.Number("number");
    return Earn(call, std::clamp<int64_t>(coins, 0, 1000), std::clamp<int64_t>(coins, 0, 1000));
}

Json ReadMedals(Call& call) { return AllOf(call, "medals"); }
Json WriteMedal(Call& call) {
    auto account = call.NeedAccount();
    // The user_id is text here, unlike in the levels. JoinProgress preserves that difference.
    Json medal{{"user_id", std::to_string(account)}, {"medal_id", call.Number("medal_id")}, {"status", call.Number("status")}};
    call.store.Keep(account, "medals", call.Need("medal_id"), medal.dump());
    return medal;
}

// Turns a method of one of the constant Levels into a plain function, which is what the table of
// endpoints holds.
template <auto operation, const Levels& levels> Json Of(Call& call) { return (levels.*operation)(call); }

// Runs the operation in a transaction: two requests that read before they write must not overwrite each other.
template <Json (*operation)(Call&)> Json AtOnce(Call& call) {
    Json answer;
    call.store.Together([&] { answer = operation(call); });
    return answer;
}

// Entries that write without AtOnce either open a transaction themselves or write without reading
// first. A new one that reads before it writes needs one of the two.
const Endpoint kEndpoints[] = {
    {"GET", "chinese", "v1/progress/user-progress-new", Of<&Levels::Read, kLevels>},
    {"POST", "chinese", "v1/progress/progress-new", AtOnce<Of<&Levels::Write, kLevels>>},
    {"POST", "chinese", "v1/progress/batch-progress", Of<&Levels::WriteAll, kLevels>},
    {"GET", "chinese", "v1/progress/reset-new", Reset},
    {"GET", "chinese", "v1/progress/user-progress", Of<&Levels::Read, kOldLevels>},
    {"POST", "chinese", "v1/progress/progress", AtOnce<Of<&Levels::Write, kOldLevels>>},
    {"GET", "chinese", "v1/progress/reset", Reset},
    {"GET", "english math", "v1/progress/user-progress", Of<&Levels::Read, kLevels>},
    {"GET", "pinyin", "v1/progress/user-progress", ReadPinyin},
    {"POST", "english math pinyin", "v1/progress/progress", AtOnce<Of<&Levels::Write, kLevels>>},
    {"GET", "english math pinyin", "v1/progress/reset", Reset},
    {"GET", "pinyin", "v1/user/medal", Cups},
    {"GET", "math", "v1/progress/user-progress-detail", ReadScenes},
    {"POST", "math", "v1/progress/progress-detail", WriteScenes},
    {"GET", "math", "v1/progress/progress-statistics", MathStatistics},
    {"GET", "chinese", "v1/progress/word-new", ReadWords},
    {"POST", "chinese", "v1/progress/save-word-new", WriteWords},
    {"GET", "chinese", "v1/progress/word-new-progress", WordsLearned},
    {"GET", "chinese", "v1/progress/word", ReadOldWords},
    {"POST", "chinese", "v1/progress/save-word", WriteOldWords},
    {"GET", "chinese", "v1/skip-word/list", ReadSkipped},
    {"POST", "chinese", "v1/skip-word/save", WriteSkipped},
    {"GET", "chinese", "v1/user/get-word-progress", ReadCounters},
    {"GET", "chinese", "v1/user/save-word-progress", WriteCounters},
    {"POST", "chinese", "v1/credit/batch", AtOnce<EarnBatch>},
    {"GET", "chinese", "v1/credit/add", AtOnce<EarnReward>},
    {"GET", "chinese", "v1/credit/add-number", AtOnce<EarnReward>},
    {"GET", "chinese", "v1/medal-status/list", ReadMedals},
    {"GET", "chinese", "v1/medal-status/save", WriteMedal},
};

const EndpointTable table{kEndpoints};

// Merges two texts that were stored under the same name.
std::string Joined(const std::string& shelf, const std::string& own, const std::string& other) {
    // Balances of 30 and 12 become 42. Two objects are merged, with the higher number winning and
    // other values coming from the second account. Anything else, such as a counter or a nickname,
    // stays as the receiving account has it.
    auto mine = Json::parse(own, nullptr, false), theirs = Json::parse(other, nullptr, false);
    if (shelf == "gold") return std::to_string(mine.get<int64_t>() + theirs.get<int64_t>());
    return mine.is_object() && theirs.is_object() ? Merged(mine, theirs).dump() : own;
}

}  // namespace

// Copies every shelf of the first account, profile included, and leaves that account's rows as
// they are. Calling it again would therefore add the coins a second time.
void JoinProgress(Store& store, int64_t from, int64_t to) {
    for (auto& row : store.Run("SELECT shelf, name, json FROM kept WHERE account = ?", {from})) {
        auto shelf = engine::TextIn(row[0]), name = engine::TextIn(row[1]), text = engine::TextIn(row[2]);
        if (auto own = store.Kept(to, shelf, name); !own.empty()) text = Joined(shelf, own, text);
        auto record = Json::parse(text, nullptr, false);
        // A copied or merged record can still bear the other account's id. It is replaced in the
        // type it had, text or number.
        if (record.is_object() && record.contains("user_id")) {
            record["user_id"] = record["user_id"].is_string() ? Json(std::to_string(to)) : Json(to);
            text = record.dump();
        }
        store.Keep(to, shelf, name, text);
    }
}

}  // namespace standin
