#pragma once
#include "engine/io/json.h"
#include "net/api_reply.h"

// Replies of the knowledge servers. Members are named like the fields.

struct Level1Data {  // an album
    int album_id = 0;
    std::string name, name_image, name_mp3, image;
};

struct Level2Data {  // an item of an album
    int item_id = 0, album_id = 0;
    std::string name, name_image, name_mp3;
    std::string normal_image, finish_image;  // its cover before and after the item is finished
    std::string zhishi_image;                // what it is about
    std::string video, question_mp3;
};

struct ServerData {
    std::string h5_url, h5_course_report_url;
};

struct ProgressData {  // of one item; not 0 for a finished part
    int video = 0, question = 0, summary = 0;
};

struct AlbumProgressData {
    int item_id = 0, finish = 0;
};

// Reads the `data` of a reply, whatever its `err_code` says. Missing or invalid data leaves the defaults.
template <class T> T ReadData(const std::string& reply) {
    auto envelope = Json::Parse(reply);
    try {
        if (envelope && envelope->IsObject() && (*envelope)["data"].Count() > 0) return JsonDataConverter::To<T>((*envelope)["data"]);
    } catch (const BadValue& error) {
        LogWarning(std::string("can't read a reply of the knowledge servers: ") + error.what());
    }
    return {};
}
