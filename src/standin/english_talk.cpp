#include "engine/prelude.h"
#include "standin/endpoint.h"
#include "standin/store.h"

// How often a child's sentences were scored today, lesson by lesson.
namespace standin {
namespace {

constexpr char kShelf[] = "english/scored sentences";  // by lesson: the day, and the count of each page

Json TodaysPages(Call& call, const std::string& kept) {
    auto record = kept.empty() ? Json::object() : Json::parse(kept);
    return record.value("day", int64_t()) == DayOf(call.now) ? record["pages"] : Json::array();
}

Json ReadCounts(Call& call) {
    auto counts = Json::array();
    for (auto& [lesson, kept] : call.store.AllKept(call.NamedAccount(), kShelf)) {
        auto pages = TodaysPages(call, kept);
        for (size_t page = 0; page < pages.size(); ++page)
            counts.push_back({{"scene_id", std::stoi(lesson)}, {"sn", page + 1}, {"number", pages[page]}});
    }
    return counts;
}

Json WriteCounts(Call& call) {
    auto account = call.NeedAccount();
    auto lesson = std::to_string(call.Number("scene_id"));
    call.store.Together([&] {
        auto pages = TodaysPages(call, call.store.Kept(account, kShelf, lesson));
        size_t page = 0;
        for (auto [field, end] = call.form.equal_range("data[]"); field != end; ++field, ++page) {
            int64_t count = 0;
            if (!ParseNumber(field->second, count)) throw Refusal{"参数格式错误：data[]", 400};
            if (page == pages.size()) pages.push_back(0);
            pages[page] = std::max(pages[page].get<int64_t>(), count);
        }
        call.store.Keep(account, kShelf, lesson, Json{{"day", DayOf(call.now)}, {"pages", pages}}.dump());
    });
    return "success";
}

const Endpoint kEndpoints[] = {
    {"GET", "english", "v1/game/api-count", ReadCounts},
    {"POST", "english", "v1/game/sync-api-count", WriteCounts},
};
const EndpointTable table{kEndpoints};

}  // namespace
}  // namespace standin
