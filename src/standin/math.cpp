#include "engine/run/folders.h"
#include "standin/endpoint.h"
#include "standin/tables.h"

// What the maths course asks beside progress and packs: its levels and their themes, and its films.
namespace standin {
namespace {

Json Levels(Call&) {
    Json levels = Json::array();
    for (auto& level : ReadTable("math/levels"))
        levels.push_back({{"scene_id", level["scene_id"]}, {"category_id", level["category_id"]}, {"name", level["name"]}, {"image", ""}, {"scene_status", "prod"}});
    return levels;
}
Json Categories(Call&) { return ReadTable("math/categories"); }

const Endpoint kEndpoints[] = {
    {"GET", "math", "v1/scene/list", Levels},
    {"GET", "math", "v1/scene/category", Categories},
    {"GET", "math", "v1/video/category", Categories},
};
const EndpointTable table{kEndpoints};

}  // namespace
}  // namespace standin
