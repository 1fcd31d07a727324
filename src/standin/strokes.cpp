/*
 * Answers requests for radicals, strokes and example characters from two content tables, which are
 * read again for each request. Pictures are only named here, by a scheme of kind and number that
 * the files in the pack must follow.
 */
#include "base/deployment.h"
#include "standin/endpoint.h"
#include "standin/tables.h"

// Radicals, strokes, and the characters that contain a stroke. The build draws their pictures.
namespace standin {
namespace {

// Nothing is put between host and path, so the setting must end with a slash. "stroke_3" ends up
// as ".../strokes/stroke_3.png".
std::string Picture(const std::string& name) { return Deployment("host.packs") + "packs/literacy/pictures/strokes/" + name + ".png"; }

Json Listed(const char* table, const char* id, const std::string& kind) {
    auto list = Json::array();
    for (auto& row : ReadTable(table)) {
        auto number = row[id].get<int64_t>();
        // `id` is both the column read and the key sent. The rank is computed before the entry is
        // added, so the first one gets 1 and the order of the table decides.
        list.push_back({{id, number}, {"name", row["name"]}, {"image", Picture(kind + std::to_string(number))}, {"rank", list.size() + 1}});
    }
    return list;
}

Json Radicals(Call&) { return Listed("literacy/radicals", "radical_id", "radical_"); }
Json Strokes(Call&) { return Listed("literacy/strokes", "category_id", "stroke_"); }

Json Examples(Call&) {
    auto list = Json::array();
    for (auto& row : ReadTable("literacy/strokes")) {
        auto pictures = Json::array();
        auto examples = row["examples"].get<std::string>();
        // The examples are separated by single spaces, so their number is the spaces plus one: "a
        // b c" in category 3 gives example_3_1 to example_3_3. An extra space would name one
        // picture too many.
        for (auto count = std::ranges::count(examples, ' ') + 1; std::ssize(pictures) < count;)
            pictures.push_back(Picture("example_" + std::to_string(row["category_id"].get<int64_t>()) + "_" + std::to_string(pictures.size() + 1)));
        list.push_back({{"category_id", row["category_id"]}, {"name", row["name"]}, {"rank", list.size() + 1}, {"images1", pictures}});
    }
    return list;
}

// Reads nothing from the call, so posted results aren't stored.
Json Taken(Call&) { return "success"; }

const Endpoint kEndpoints[] = {
    {"GET", "chinese", "v1/stroke/list", Radicals},
    {"GET", "chinese", "v1/stroke/category", Strokes},
    {"GET", "chinese", "v1/stroke/example", Examples},
    {"POST", "chinese", "v1/test/sync-api-count", Taken},
    {"POST", "chinese", "v1/test/save-result", Taken},
};

const EndpointTable table{kEndpoints};

}  // namespace
}  // namespace standin
