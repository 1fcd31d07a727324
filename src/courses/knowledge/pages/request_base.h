#pragma once
#include "courses/knowledge/pages/records.h"
#include "engine/net/http_form.h"

// The questions of the knowledge pages to their servers. Nothing of it is kept: each page asks anew. An answer that doesn't
// come is asked for again, after a pause that grows, until whoever asked is gone.
class RequestBase {
public:
    // What all of it goes through: comes back with an answer. People are told of the first failure only.
    enum class Failure { Silent, Told };
    static Task<std::string> Ask(std::string path, HttpFields query, Failure failure);

    // These wait without a word.
    static Task<ServerData> RequestSetting();
    static Task<std::vector<Level1Data>> RequestLevelList();
    // People are told, and the pages begin anew then: no list ever comes.
    static Task<std::vector<Level2Data>> RequestLevel2List(int album_id);
    // People are told once that there is no connection. What only this device knows counts.
    static Task<std::vector<AlbumProgressData>> GetAlbumProgress(int album_id);
    static Task<ProgressData> GetProgress(int album_id, int item_id);
    static Task<std::string> RequestShare(int item_id);  // the whole reply, for the phone's host
    // All that the child has finished is forgotten. False: it isn't, and people know why.
    static Task<bool> CleanProgress();
};
