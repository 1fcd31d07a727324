/*
 * Keeps a record for each account and lesson with a day and the counts of its pages. Read and
 * Write both go through TodaysPages, which treats a record of another day as empty, so the counts
 * start afresh each day without a cleanup.
 */
#include "engine/prelude.h"
#include "standin/endpoint.h"
#include "standin/store.h"

// How often a child's sentences have been scored today, page by page, in the speaking games and in the tests.
namespace standin {
namespace {

struct Counts {
    const char* shelf;  // holds the day and the count of each page, by lesson

    Json Read(Call& call) const;
    Json Write(Call& call) const;
};

Json TodaysPages(Call& call, const std::string& kept) {
    auto record = RecordIn(kept);
    // A missing record has no day and reads as day 0, which gives an empty list too.
    return record.value("day", int64_t()) == DayOf(call.now) ? record["pages"] : Json::array();
}

Json Counts::Read(Call& call) const {
    auto counts = Json::array();
    for (auto& [lesson, kept] : call.store.AllKept(call.NamedAccount(), shelf)) {
        auto pages = TodaysPages(call, kept);
        // The app counts pages from 1, the record from 0.
        for (size_t page = 0; page < pages.size(); ++page)
            counts.push_back({{"scene_id", std::stoi(lesson)}, {"sn", page + 1}, {"number", pages[page]}});
    }
    return counts;
}

Json Counts::Write(Call& call) const {
    auto account = call.NeedAccount();
    // Going through a number gives each lesson one spelling, "7" for "07" too, and a key that Read
    // can turn back into a number.
    auto lesson = std::to_string(call.Number("scene_id"));
    call.store.Together([&] {
        auto pages = TodaysPages(call, call.store.Kept(account, shelf, lesson));
        size_t page = 0;
        // The fields have no page number, so their order in the form decides: the first is page 1.
        // A bad one throws before Keep, which leaves the record as it was.
        for (auto [field, end] = call.form.equal_range("data[]"); field != end; ++field, ++page) {
            int64_t count = 0;
            if (!ParseNumber(field->second, count)) throw Refusal{"参数格式错误：data[]", 400};
            if (page == pages.size()) pages.push_back(0);
            // A count never falls within a day, even if a device with older numbers reports late:
            // 3 and 1 kept, 2 and 4 sent, gives 3 and 4.
            pages[page] = std::max(pages[page].get<int64_t>(), count);
        }
        call.store.Keep(account, shelf, lesson, Json{{"day", DayOf(call.now)}, {"pages", pages}}.dump());
    });
    return "success";
}

// Separate shelves, as a game and a test may have the same lesson number.
constexpr Counts kGames{"english/scored sentences"}, kTests{"english/scored tests"};

const Endpoint kEndpoints[] = {
    {"GET", "english", "v1/game/api-count", [](Call& call) { return kGames.Read(call); }},
    {"POST", "english", "v1/game/sync-api-count", [](Call& call) { return kGames.Write(call); }},
    {"GET", "english", "v1/test/api-count", [](Call& call) { return kTests.Read(call); }},
    {"POST", "english", "v1/test/sync-api-count", [](Call& call) { return kTests.Write(call); }},
};
const EndpointTable table{kEndpoints};

}  // namespace
}  // namespace standin
