#include "base/deployment.h"
#include "engine/io/files.h"
#include "engine/run/folders.h"
#include "standin/endpoint.h"
#include "standin/packs.h"
#include "standin/tables.h"

// The videos of the library, the maker's other apps, and the files of both: videos that come with the app, pictures in
// content/videos, and files made with the packs, whose names include their folder.
namespace standin {
namespace {

constexpr char kFiles[] = "videos/";
std::string PictureFolder() { return ContentFolder() + "videos/"; }
bool IsMade(const std::string& file) { return file.find('/') != file.npos; }
std::string AddressOf(const std::string& file) { return Deployment("host.packs") + (IsMade(file) ? "packs/" : kFiles) + file; }
int64_t SizeOf(const std::string& video) { return FileSize((IsMade(video) ? PacksFolder() : Folders::Packaged() + "/video") + "/" + video).ValueOr(0); }

// Replaces the file names in these columns with their addresses.
Json WithAddresses(Json rows, std::initializer_list<const char*> columns) {
    for (auto& row : rows)
        for (auto* column : columns)
            if (auto file = row[column].get<std::string>(); !file.empty()) row[column] = AddressOf(file);
    return rows;
}

Json Categories(Call&) { return WithAddresses(ReadTable("literacy/video_categories"), {"normal_image", "active_image"}); }

Json Videos(Call& call) {
    auto wanted = Json::array();
    for (auto& video : ReadTable("literacy/videos")) {
        if (video["category_id"] != call.Number("category_id")) continue;
        video["size_byte"] = SizeOf(video["video"]);
        wanted.push_back(video);
    }
    return WithAddresses(wanted, {"image", "video"});
}

// Includes the screenshots, which differ by the shape of the screen.
Json Apps(Call&) {
    auto apps = ReadTable("apps");
    for (auto& app : apps) {
        auto name = app["image"].get<std::string>();
        name.resize(name.rfind('.'));
        for (auto& [member, shape] : {std::pair("images1", "_phone_"), {"images2", "_long_"}, {"images3", "_tablet_"}}) {
            auto pictures = Json::array();
            for (auto& file : ListFiles(PictureFolder(), name + shape + "*")) pictures.push_back(AddressOf(file));
            app[member] = std::move(pictures);
        }
    }
    return WithAddresses(apps, {"image", "video_url"});
}

// The apps recommended in the settings of the Pinyin course.
Json RecommendedApps(Call&) {
    auto apps = Json::array();
    for (auto& app : WithAddresses(ReadTable("apps"), {"image"}))
        if (app["status"] == 1)
            apps.push_back({{"name", app["name"]}, {"image", app["image"]}, {"description", app["intro"]}, {"size", app["size"]}, {"link", app["android_download_url"]}});
    return apps;
}

Json File(Call& call) {
    bool isVideo = call.rest.ends_with(".mp4");
    call.SendFile(isVideo ? Folders::Packaged() + "/video" : PictureFolder(), call.rest, isVideo ? "video/mp4" : "image/jpeg");
    return {};
}

const Endpoint kEndpoints[] = {
    {"GET", "chinese", "v1/video/category", Categories},
    {"GET", "chinese", "v1/video/list", Videos},
    {"GET", "chinese", "v1/app-family/list", Apps},
    {"GET", "pinyin", "v1/app", RecommendedApps},
    {"GET", "packs", kFiles, File, Reply::Own, Check::None},
};

const EndpointTable table{kEndpoints};

}  // namespace

}  // namespace standin
