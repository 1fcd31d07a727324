#include "base/deployment.h"
#include "engine/net/address.h"
#include "standin/endpoint.h"
#include "standin/packs.h"
#include "standin/tables.h"

// What the Pinyin course requests besides progress and packs: its levels, with pictures made by the build, and
// adverts, of which there are none.
namespace standin {
namespace {

constexpr char kPictures[] = "scene/";

Json Levels(Call&) {
    Json levels = Json::array();
    for (auto& row : ReadTable("pinyin/levels")) {
        Json level{{"scene_id", row["scene_id"]}, {"name", row["name"]}};
        auto picture = [&](const std::string& name) {
            return Deployment("host.packs") + kPictures + "level" + std::to_string(row["scene_id"].get<int>()) + "-" + name + ".png";
        };
        for (auto* number : {"1", "2", "3"}) {
            level["preview_image" + std::string(number)] = picture("preview" + std::string(number));
            level["preview_title" + std::string(number)] = row["title" + std::string(number)];
        }
        // The app caches a picture as long as its address stays the same. This one shows the letters, so they are part of the address.
        level["pinyin_image"] = picture("pinyin") + "?" + PercentEncode(row["items"].get<std::string>());
        levels.push_back(std::move(level));
    }
    return levels;
}

Json Picture(Call& call) {
    call.SendFile(PacksFolder() + "/pinyin/pictures", call.rest, "image/png");
    return {};
}

Json NoAdvert(Call&) { return nullptr; }
Json Counted(Call&) { return "success"; }

const Endpoint kEndpoints[] = {
    {"GET", "pinyin", "v1/scene", Levels},
    {"GET", "pinyin", "v1/ad", NoAdvert},
    {"GET", "pinyin", "v1/stats/active-user", Counted},
    {"GET", "packs", kPictures, Picture, Reply::Own, Check::None},
};
const EndpointTable table{kEndpoints};

}  // namespace
}  // namespace standin
