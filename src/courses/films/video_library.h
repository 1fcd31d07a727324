#pragma once
#include "engine/io/json.h"
#include "engine/prelude.h"

// Entries of the video library. Members are named like the fields of "VideoClassList.txt"; the servers' replies use other names.
struct VideoClassModel {
    std::string category_id, videoname, normal_image, active_image, rank;
    void JsonMap(const Json&);
};
struct VideoListModel {
    std::string image, videoname, category_id, video, play_num, size_byte, rank;
    void JsonMap(const Json&);
};
