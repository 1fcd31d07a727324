#pragma once
#include "net/api_reply.h"

struct TrophyListModel {
    std::string user_id;
    int medal_id = 0, status = 0;
    bool HaveGotTrophy() const { return status == 1; }
    int Id() const { return medal_id; }
    void JsonMap(const Json& reply);
};

// Eleven medals: ten for learned characters, and the last for coming back another day. This device remembers its
// child's medals; the servers keep them for other devices.
struct Trophies {
    static constexpr int kCount = 11, kNextDay = 11;

    // The highest medal for that many characters; 0: none yet.
    static int GetId(int characters);
    static int Threshold(int id);  // 0 for the last one

    static bool GetCache(int id);
    static void SetCache(int id);  // stores the medal, and reports it to the servers
    static void DeleteAllKey();    // forgets them on this device, for the next child
    static void DeleteCache();     // the course starts over: forgets them on the servers too

    // Before the first award on a device, medals that the child must already have are stored silently: `GetLocalData`
    // does this, and `CheckUpdateOrOldUser` says whether it was done.
    static bool CheckUpdateOrOldUser();
    static void GetLocalData(int characters);

    static Task<> IRequestServer();  // once per login: fetches the medals won on other devices
};
