#include "base/deployment.h"
#include "engine/io/files.h"
#include "engine/run/folders.h"
#include "standin/endpoint.h"
#include "standin/tables.h"

// The videos of the library, and their files: those that the program brings with it, and the pictures in content/videos.
namespace standin {
namespace {

constexpr char kFiles[] = "videos/";

// Columns that name a file are sent as its address.
Json WithAddresses(Json rows, std::initializer_list<const char*> columns) {
    for (auto& row : rows)
        for (auto* column : columns) row[column] = Deployment("host.packs") + kFiles + row[column].get<std::string>();
    return rows;
}

Json Categories(Call&) { return WithAddresses(ReadTable("literacy/video_categories"), {"normal_image", "active_image"}); }

Json Videos(Call& call) {
    auto wanted = Json::array();
    for (auto& video : ReadTable("literacy/videos"))
        if (video["category_id"] == call.Number("category_id")) wanted.push_back(video);
    return WithAddresses(wanted, {"image", "video"});
}

Json File(Call& call) {
    if (!IsPlainFileName(call.rest)) throw Refusal{"没有这个文件", 404};
    bool isVideo = call.rest.ends_with(".mp4");
    auto bytes = ReadFile(isVideo ? Folders::Packaged() + "/video/" + call.rest : Folders::Assets() + "/../content/videos/" + call.rest);
    if (!bytes) throw Refusal{"没有这个文件", 404};
    call.Send(std::move(*bytes), isVideo ? "video/mp4" : "image/jpeg");
    return {};
}

const Endpoint kEndpoints[] = {
    {"GET", "chinese", "v1/video/category", Categories},
    {"GET", "chinese", "v1/video/list", Videos},
    {"GET", "packs", kFiles, File, Reply::Own, Check::None},
};

}  // namespace

std::span<const Endpoint> VideoEndpoints() { return kEndpoints; }

}  // namespace standin
