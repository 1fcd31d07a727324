/*
 * Turns server replies for the video library into records, and lists the members of both records
 * for storing them. Each reply is read by the servers' keys.
 */
#include "courses/films/video_library.h"

#include "base/json_data_converter.h"

SC_RECORD(VideoClassModel, category_id, videoname, normal_image, active_image, rank)
SC_RECORD(VideoListModel, image, videoname, category_id, video, play_num, size_byte, rank)

void VideoClassModel::JsonMap(const Json& reply) {
    // The braces fill the members in the order of their declaration, so "name" must stay second to
    // land in `videoname`.
    auto text = [&](const char* key) { return JsonDataConverter::GetString(reply, key); };
    *this = {text("category_id"), text("name"), text("normal_image"), text("active_image"), text("rank")};
}

void VideoListModel::JsonMap(const Json& reply) {
    auto text = [&](const char* key) { return JsonDataConverter::GetString(reply, key); };
    *this = {text("image"), text("name"), text("category_id"), text("video"), text("play_num"), text("size_byte"), text("rank")};
    Log("video->" + video);
}
