#pragma once
#include "net/api_reply.h"

struct TrophyListModel {
    std::string user_id;
    int medal_id = 0, status = 0;
    bool HaveGotTrophy() const { return status == 1; }
    int Id() const { return medal_id; }
    void JsonMap(const Json& reply);
};

// Eleven medals: ten for characters that were learned, and the last one for coming back another day. This device notes which
// ones its child has; the servers keep them for the next device.
struct Trophies {
    static constexpr int kCount = 11, kNextDay = 11;

    // The highest medal for so many characters; 0 for none.
    static int GetId(int characters);
    static int Threshold(int id);  // 0 for the last one

    static bool GetCache(int id);
    static void SetCache(int id);  // the child has it; told to the servers
    static void DeleteAllKey();    // forgets them here, for the next child
    static void DeleteCache();     // the course begins anew: there too

    // Before the first award on a device, what was reached before is noted without a word.
    static bool CheckUpdateOrOldUser();
    static void GetLocalData(int characters);

    static Task<> IRequestServer();  // once for each login: which ones the child has got elsewhere
};
