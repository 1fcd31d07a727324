#include "base/deployment.h"
#include "standin/endpoint.h"
#include "standin/packs.h"
#include "standin/tables.h"

// What the maths course requests besides progress and packs: its levels and their themes, its tests, and its films.
namespace standin {
namespace {

Json Levels(Call&) {
    constexpr int kSigns = 30;  // the app has the pictures of the first levels
    Json levels = Json::array();
    for (auto& level : ReadTable("math/levels")) {
        int id = level["scene_id"];
        auto image = id > kSigns ? Deployment("host.packs") + "packs/math/films/" + std::to_string(id) + ".svg" : "";
        levels.push_back({{"scene_id", id}, {"category_id", level["category_id"]}, {"name", level["name"]}, {"image", image}, {"scene_status", "prod"}});
    }
    return levels;
}
Json Tests(Call&) { return WithPictures(ReadTable("math/tests")); }
Json Categories(Call&) { return ReadTable("math/categories"); }

// The films of the levels, which can also be watched on their own. They are stored next to the packs.
Json Videos(Call&) {
    Json videos = Json::array();
    auto folder = Deployment("host.packs") + "packs/math/films/";
    for (auto& level : ReadTable("math/levels")) {
        auto film = folder + std::to_string(level["scene_id"].get<int>());
        videos.push_back({{"category_id", level["category_id"]}, {"name", level["name"]}, {"image", film + ".jpg"}, {"video", film + ".mp4"}});
    }
    return videos;
}

const Endpoint kEndpoints[] = {
    {"GET", "math", "v1/scene/list", Levels},
    {"GET", "math", "v1/scene/category", Categories},
    {"GET", "math", "v1/test/list", Tests},
    {"GET", "math", "v1/video/category", Categories},
    {"GET", "math", "v1/video/list", Videos},
};
const EndpointTable table{kEndpoints};

}  // namespace
}  // namespace standin
