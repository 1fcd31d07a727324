#include "base/deployment.h"
#include "standin/endpoint.h"
#include "standin/packs.h"
#include "standin/tables.h"

// What the maths course asks beside progress and packs: its levels and their themes, its tests, and its films.
namespace standin {
namespace {

Json Levels(Call&) {
    constexpr int kSigns = 30;  // of the first levels, which the program has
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

// The films of the levels can be chosen by themselves too. They lie beside the packs.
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
