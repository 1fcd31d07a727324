#include "base/deployment.h"
#include "standin/endpoint.h"
#include "standin/tables.h"

// The picture books of the home course. Their covers are drawn by the build.
namespace standin {
namespace {

std::string Picture(const char* kind, const Json& id) {
    return Deployment("host.packs") + "packs/books/pictures/" + kind + std::to_string(id.get<int64_t>()) + ".png";
}

Json Categories(Call&) {
    auto list = Json::array();
    for (auto& row : ReadTable("books/categories"))
        list.push_back({{"category_id", row["category_id"]}, {"name", row["name"]}, {"image", Picture("header_", row["category_id"])}, {"rank", list.size() + 1}});
    return list;
}

// Returns the books of a category, or all books.
Json Books(Call& call) {
    auto list = Json::array();
    for (auto& row : ReadTable("books/books")) {
        if (!call["category_id"].empty() && row["category_id"] != call.Number("category_id")) continue;
        bool isElite = row["rank"].is_number();
        list.push_back({{"huiben_id", row["huiben_id"]}, {"name", row["name"]}, {"image", Picture("cover_", row["huiben_id"])},
                        {"rank", isElite ? row["rank"] : Json(0)}, {"elite", int(isElite)}, {"category_id", row["category_id"]}});
    }
    return list;
}

const Endpoint kEndpoints[] = {
    {"GET", "chinese", "v1/huiben/category", Categories},
    {"GET", "chinese", "v1/huiben/list", Books},
};

const EndpointTable table{kEndpoints};

}  // namespace
}  // namespace standin
