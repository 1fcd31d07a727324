#pragma once
#include "courses/knowledge/pages/records.h"
#include "engine/net/http_form.h"

// Requests of the knowledge pages to their servers. Nothing is cached: each page asks again. Unless noted, a failed
// request is repeated after growing pauses, until the caller is gone.
class RequestBase {
public:
    // Repeats a request until there is a reply. `Told`: people hear of the first failure.
    enum class Failure { Silent, Told };
    static Task<std::string> Ask(std::string path, HttpFields query, Failure failure);

    // These keep trying silently.
    static Task<ServerData> RequestSetting();
    static Task<std::vector<Level1Data>> RequestLevelList();
    // Not repeated: after a failure people are told, the scene is loaded again, and the call never returns.
    static Task<std::vector<Level2Data>> RequestLevel2List(int album_id);
    // People are told of the first failure. The result includes what only this device knows.
    static Task<std::vector<AlbumProgressData>> GetAlbumProgress(int album_id);
    static Task<ProgressData> GetProgress(int album_id, int item_id);
    static Task<std::string> RequestShare(int item_id);  // the whole reply, for the phone's host
    // Deletes all the child's progress. False if that failed; people have been told why.
    static Task<bool> CleanProgress();
};
