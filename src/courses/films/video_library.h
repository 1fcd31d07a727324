#pragma once
#include "engine/io/json.h"
#include "engine/prelude.h"

// What the servers know of the video library. The names are those of the file "VideoClassList.txt"; replies differ.
struct VideoClassModel {
    std::string category_id, videoname, normal_image, active_image, rank;
    void JsonMap(const Json&);
};
struct VideoListModel {
    std::string image, videoname, category_id, video, play_num, size_byte, rank;
    void JsonMap(const Json&);
};
