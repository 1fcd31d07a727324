#include "standin/endpoint.h"
#include "standin/tables.h"

// Lists of what there is to learn, and when each has changed.
namespace standin {
namespace {

std::function<Json(Call&)> Table(const char* name) {
    return [=](Call&) { return ReadTable(name); };
}

// The name that each list has among the time stamps, and the table behind it.
Json ChangedLists(Call& call) {
    Json stamps = Json::object();
    for (auto& list : ReadTable("lists"))
        if (list["host"] == call.host) stamps[list["stamp"].get<std::string>()] = ChangedAt(list["table"]);
    return stamps;
}

const Endpoint kEndpoints[] = {
    {"GET", "courses", "v1/server/last-updated-at", ChangedLists},
    {"GET", "pinyin", "v1/service/last-updated-at", ChangedLists},
    {"GET", "chinese", "v1/scene-new/list", Table("literacy/levels")},
    {"GET", "chinese", "v1/scene-new/category", Table("literacy/categories")},
};

}  // namespace

std::span<const Endpoint> CatalogueEndpoints() { return kEndpoints; }

}  // namespace standin
